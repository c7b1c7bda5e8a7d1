#include "widgets/MulSliderWidget.h"

#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Selectable.h"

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

void MulSliderWidget::InitWidget(Listener onUpdate, engine::Ref<engine::Selectable> button)
{
    onUpdateAction = std::move(onUpdate);
    stopButton = std::move(button);
    sweep = 0;
    isMoving = true;
    MovePoint();
}

void MulSliderWidget::OnUpdate()
{
    if (isMoving && !(stopButton && stopButton->IsPressed())) {
        sweep = std::fmod(sweep + engine::Clock::Step() / duration, 2.0f);
        MovePoint();
        UpdateSliderMul();
    }
}

void MulSliderWidget::MovePoint()
{
    const float end = RectTransform::Of(&GetObject())->Size().x / 2 - EndInset;
    const float way = curve.At(sweep <= 1 ? sweep : 2 - sweep);
    rectPoint->SetAnchoredPosition({ end * (2 * way - 1), rectPoint->AnchoredPosition().y });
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

} // namespace vistoro
