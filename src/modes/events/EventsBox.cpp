#include "modes/events/EventsBox.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"
#include "progression/chest/ChestLook.h"

namespace vistoro {

void EventsBox::Describe(engine::Type<EventsBox>& type)
{
    type.Base<Component>();
    type.Field("picture", &EventsBox::picture);
    type.Field("grade", &EventsBox::grade);
}

void EventsBox::SetBoxState(int chests)
{
    picture->Show(LookOfChest(grade), grade <= chests);
    EngineExtensions::UpdateActive(picture, true);
}

void EventsBox::HideImage()
{
    EngineExtensions::UpdateActive(picture, false);
}

} // namespace vistoro
