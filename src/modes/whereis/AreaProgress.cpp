#include "modes/whereis/AreaProgress.h"

#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "hud/EventsProgressCircle.h"

namespace vistoro {

using engine::Object;
using engine::Ref;

void AreaProgress::Describe(engine::Type<AreaProgress>& type)
{
    type.Base<engine::Component>();
    type.Field("orPoint", &AreaProgress::orPoint);
    type.Field("passSprite", &AreaProgress::passSprite);
    type.Field("currentSprite", &AreaProgress::currentSprite);
}

void AreaProgress::Show(int count)
{
    Close();
    for (int i = 0; i < count; ++i) {
        all.push_back(engine::Instantiate(orPoint, Ref<Object>(&GetObject()))->GetComponent<EventsProgressCircle>());
    }
    Step(0)->SetCircleImage(currentSprite);
    Step(count - 1)->SetIsShowLine(false);
}

void AreaProgress::SetPass(int index)
{
    Step(index)->SetCircleImage(passSprite);
    if (index + 1 < static_cast<int>(all.size())) {
        Step(index + 1)->SetCircleImage(currentSprite);
    }
}

void AreaProgress::Close()
{
    for (const Ref<EventsProgressCircle>& step : std::exchange(all, {})) {
        engine::DestroyNow(Ref<Object>(&step->GetObject()));
    }
}

engine::Vector3 AreaProgress::PlaceOf(int index) const
{
    return Step(index)->GetTransform().Position();
}

} // namespace vistoro
