#include "progression/vitality/VitalityGetTipView.h"

#include "core/ViewAttribute.h"
#include "engine/app/Random.h"
#include "engine/types/Type.h"
#include "progression/vitality/VitalityCountItem.h"
#include "widgets/CurveUtil.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

using engine::Ref;
using engine::Vector3;

namespace {

// Seconds.
constexpr float LongestDelay = 0.6f, SunGrows = 0.5f, SunFlies = 0.5f;
constexpr float CounterStays = 5; // in sight, until all are in
constexpr double UntilSuns = 0.2, UntilClose = 1.1;

constexpr float RiseSpeed = 3; // world units a second

} // namespace

void VitalityGetTipView::Describe(engine::Type<VitalityGetTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/Vitality/VitalityGetTipView"));
    type.Field("suns", &VitalityGetTipView::suns);
    type.Field("sunEnd", &VitalityGetTipView::sunEnd);
}

void VitalityGetTipView::OnShow(const ViewDatas& datas)
{
    for (const Ref<engine::Object>& sun : suns) {
        sun->SetActive(false);
    }
    if (const Ref<VitalityCountItem> counter = VitalityCountItem::OfLevel()) {
        StartRoutine(Present(counter, datas.Get<int>(0)));
    } else {
        CloseSelf();
    }
}

engine::Task<> VitalityGetTipView::Present(Ref<VitalityCountItem> counter, int amount)
{
    counter->ComeIntoSight(CounterStays);
    co_await engine::Seconds(UntilSuns);
    float longest = 0;
    for (const Ref<engine::Object>& sun : suns) {
        longest = std::max(longest, MoveSun(sun, counter));
    }
    co_await engine::Seconds(longest);
    if (counter) {
        counter->ShowGain(amount);
        co_await engine::Seconds(UntilClose);
    }
    CloseSelf();
}

/// Returns the seconds until it has arrived.
float VitalityGetTipView::MoveSun(const Ref<engine::Object>& sun, const Ref<VitalityCountItem>& counter) const
{
    const float delay = engine::Random::Decimal(0, LongestDelay);
    Vector3 top = sun->GetTransform().Position();
    const float rise = std::abs(sunEnd->GetTransform().Position().y - top.y) / RiseSpeed;
    top.y = sunEnd->GetTransform().Position().y;
    const auto way = CurveUtil::GetBezierPointsRandom(top, counter->PlaceInSight());

    sun->SetActive(true);
    sun->GetTransform().SetLocalScale({ 0, 0, 1 });
    engine::ScaleTo(sun, 1, SunGrows).SetDelay(delay);
    const auto land = [sun, counter] {
        sun->SetActive(false);
        if (counter) {
            counter->FlashAnimation();
        }
    };
    engine::Sequence()
        .Pause(delay)
        .Then(engine::MoveWorld(sun, top, rise))
        .Then(engine::MoveWorldPath(sun, way, SunFlies, engine::PathKind::Straight).SetEase(engine::Ease::InQuad))
        .OnComplete({ this, land });
    return delay + rise + SunFlies;
}

} // namespace vistoro
