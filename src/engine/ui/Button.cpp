#include "engine/ui/Button.h"

#include "engine/types/Type.h"

namespace engine {

void Button::Describe(Type<Button>& type)
{
    type.Base<Selectable>();
    type.Field("onClick", &Button::onClick);
    type.Operation("Press", &Button::Press);
}

void Button::Press()
{
    if (IsInteractable()) {
        ShowTrueSize();
        onClick();
    }
}

} // namespace engine
