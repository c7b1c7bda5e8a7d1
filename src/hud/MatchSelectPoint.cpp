#include "hud/MatchSelectPoint.h"

#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float FrameEdges = 60; // on both sides of the places together

} // namespace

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
    const auto frame = engine::RectTransform::Of(&GetObject());
    frame->SetWidth(std::max(frame->Size().x, engine::Layout::PreferredWidth(GetObject()) + FrameEdges));
    SetSelectCount(0);
}

void MatchSelectPoint::SetSelectCount(int count)
{
    for (const engine::Ref<MatchSelectOnePoint>& point : showPoint) {
        point->SetSelect(count-- > 0);
    }
}

} // namespace vistoro
