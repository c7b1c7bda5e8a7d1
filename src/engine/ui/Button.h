#pragma once

#include "engine/types/Actions.h"
#include "engine/ui/Selectable.h"

namespace engine {

/// Does something when it is tapped.
class Button : public Selectable, public PointerClickHandler {
public:
    static void Describe(Type<Button>& type);

    /// What a tap does, if the button is interactable.
    void Press();

    Actions onClick;

    void OnPointerClick(const PointerEvent&) override { Press(); }
};

} // namespace engine
