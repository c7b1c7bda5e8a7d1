#include "hud/MatchSelectPoint.h"

#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

void MatchSelectOnePoint::Describe(engine::Type<MatchSelectOnePoint>& type)
{
    type.Base<engine::Component>();
    type.Field("pointImage", &MatchSelectOnePoint::pointImage);
    type.Field("selectImage", &MatchSelectOnePoint::selectImage);
    type.Field("notSelectSprite", &MatchSelectOnePoint::notSelectSprite);
}

void MatchSelectOnePoint::SetSelect(bool isSelected)
{
    pointImage->SetSprite(isSelected ? selectImage : notSelectSprite);
}

void MatchSelectPoint::Describe(engine::Type<MatchSelectPoint>& type)
{
    type.Base<engine::Component>();
    type.Field("matchSelectOnePoint", &MatchSelectPoint::matchSelectOnePoint);
}

void MatchSelectPoint::Show(int places)
{
    for (int i = static_cast<int>(showPoint.size()); i < places; ++i) {
        showPoint.push_back(engine::Instantiate(matchSelectOnePoint, engine::Ref<engine::Object>(&GetObject()))
                                ->GetComponent<MatchSelectOnePoint>());
    }
    SetSelectCount(0);
}

void MatchSelectPoint::SetSelectCount(int count)
{
    for (const engine::Ref<MatchSelectOnePoint>& point : showPoint) {
        point->SetSelect(count-- > 0);
    }
}

} // namespace vistoro
