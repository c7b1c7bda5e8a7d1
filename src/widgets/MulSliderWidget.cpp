#include "widgets/MulSliderWidget.h"

#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

using engine::RectTransform;

namespace {

constexpr float EndInset = 30; // canvas units from the bar's ends, where the pointer turns

} // namespace

void MulSliderWidget::MulSliderData::Describe(engine::Type<MulSliderData>& type)
{
    type.Field("offset", &MulSliderData::offset);
    type.Field("mul", &MulSliderData::mul);
}

void MulSliderWidget::Describe(engine::Type<MulSliderWidget>& type)
{
    type.Base<Component>();
    type.Field("mulSliderDatas", &MulSliderWidget::mulSliderDatas);
    type.Field("rectPoint", &MulSliderWidget::rectPoint);
    type.Field("curve", &MulSliderWidget::curve);
    type.Field("duration", &MulSliderWidget::duration);
}

void MulSliderWidget::InitWidget(Listener onUpdate)
{
    onUpdateAction = std::move(onUpdate);
    const float end = RectTransform::Of(&GetObject())->Size().x / 2 - EndInset;
    StopPoint();
    rectPoint->SetAnchoredPosition({ -end, rectPoint->AnchoredPosition().y });
    engine::MoveAnchoredX(rectPoint, end, duration)
        .SetEase(curve)
        .SetLoops(-1, engine::Loop::BackAndForth)
        .OnUpdate({ this, &MulSliderWidget::UpdateSliderMul });
}

void MulSliderWidget::UpdateSliderMul()
{
    const float distance = std::abs(rectPoint->AnchoredPosition().x);
    const auto zone =
        std::ranges::find_if(mulSliderDatas, [&](const MulSliderData& data) { return distance <= data.offset; });
    if (zone != mulSliderDatas.end()) {
        onUpdateAction(zone->mul);
    }
}

void MulSliderWidget::StopPoint()
{
    engine::KillTweens(rectPoint);
}

} // namespace vistoro
