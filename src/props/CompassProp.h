#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
class Template;
} // namespace engine

namespace vistoro {

class CompassUIView;
struct CompassCountChangedEvent;
struct CompassDoScaleEvent;
struct CompassDoScaleSetCountTextEvent;

enum class CompassPropState {
    FreeState = 0, ///< the next use costs none
    CountState = 1,
    TimerState = 2, ///< a compass is in use
    AddState = 3, ///< the player has none
};

/// The compass's button. While a compass points at things the button counts down with it.
class CompassProp : public engine::Component {
public:
    static void Describe(engine::Type<CompassProp>& type);

    CompassPropState GetCompassPropState() const;
    void Use(); ///< nothing while one is in use
    void UseForFree();

    void OnCreate() override;
    void OnUpdate() override;

private:
    void Begin();
    void RefreshProp();
    void DoScale(const CompassDoScaleEvent&);
    void SetCountText(const CompassDoScaleSetCountTextEvent& event);
    void OnCountChanged(const CompassCountChangedEvent&) { RefreshProp(); }
    void OnCompassClosed();

    engine::Ref<engine::Object> bg; // shakes while a compass is in use
    engine::Ref<engine::Object> freeFace, countFace, addFace, timerFace; // one for each state
    engine::Ref<engine::Label> countText, timerText;
    engine::Ref<engine::Template> compassUI;

    engine::Ref<CompassUIView> compass; // in use
    int shownSeconds = -1;
};

} // namespace vistoro
