#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Vector.h"
#include "engine/ui/PointerEvents.h"

namespace vistoro {

/// A small button over every screen that opens the options console. It can be dragged out of
/// the way. Players never see it: only the developer switch brings it.
class DebugEntry : public engine::Component, public engine::DragHandler, public engine::PointerClickHandler {
public:
    static void Describe(engine::Type<DebugEntry>& type);

    void OnCreate() override;
    void OnPress(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent&) override;

private:
    void OnConsole(bool isVisible);
    engine::Vector2 InParent(const engine::PointerEvent& event) const;

    // When the press began, both in the parent's space.
    engine::Vector2 localMousePos;
    engine::Vector3 planeLocalPos; ///< of the button
};

} // namespace vistoro
