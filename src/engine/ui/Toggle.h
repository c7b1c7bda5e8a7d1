#pragma once

#include "engine/types/Callback.h"
#include "engine/ui/Selectable.h"

#include <vector>

namespace engine {

class Toggle;

/// Toggles of which one is on. Turning one on turns the others off, and a tap on the
/// one that is on leaves it on.
class ToggleGroup : public Component {
public:
    static void Describe(Type<ToggleGroup>& type);

    /// The toggle that is on, or none.
    Ref<Toggle> On() const;
    /// Whether all may be off at the same time.
    bool AllowsNone() const { return allowsNone; }

private:
    friend class Toggle;
    std::vector<Ref<Toggle>> toggles;
    bool allowsNone = false;
};

/// A switch: each tap changes it.
class Toggle : public Selectable, public PointerClickHandler {
public:
    static void Describe(Type<Toggle>& type);

    bool IsOn() const { return on; }
    /// In a group that wants one to be on, the one that is on can't be turned off.
    void SetOn(bool value);
    const Ref<ToggleGroup>& Group() const { return group; }
    void SetGroup(const Ref<ToggleGroup>& value);

    Event<bool> onChanged; ///< after every change, by finger or by code

    void OnPointerClick(const PointerEvent& event) override;
    void OnCreate() override;

private:
    void Turn(bool value);
    void ShowMark();

    Ref<Object> mark, offMark; ///< active while the toggle is on, and while it is off
    Ref<ToggleGroup> group;
    bool on = false;
};

} // namespace engine
