#include "hud/EventsProgressCircle.h"

#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

void EventsProgressCircle::Describe(engine::Type<EventsProgressCircle>& type)
{
    type.Base<engine::Component>();
    type.Field("circle", &EventsProgressCircle::circle);
    type.Field("line", &EventsProgressCircle::line);
}

void EventsProgressCircle::SetCircleImage(const engine::Ref<engine::Sprite>& sprite)
{
    circle->SetSprite(sprite);
}

void EventsProgressCircle::SetIsShowLine(bool isShown)
{
    line->SetActive(isShown);
}

} // namespace vistoro
