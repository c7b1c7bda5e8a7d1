#include "widgets/FlyCoinControl.h"

#include "engine/app/Random.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "widgets/CurveUtil.h"
#include "widgets/FlyCoin.h"

namespace vistoro {

using engine::Ref;

void Paths::Describe(engine::Type<Paths>& type)
{
    type.Field("path", &Paths::path);
}

void FlyCoinControl::Describe(engine::Type<FlyCoinControl>& type)
{
    type.Base<Component>();
    type.Field("path", &FlyCoinControl::path);
    type.Field("preformed", &FlyCoinControl::preformed);
    type.Field("preformedFather", &FlyCoinControl::preformedFather);
    type.Field("flyInterval", &FlyCoinControl::flyInterval);
    type.Field("flyTime", &FlyCoinControl::flyTime);
    type.Field("scaleTime", &FlyCoinControl::scaleTime);
    type.Field("moveAnimationCurve", &FlyCoinControl::moveAnimationCurve);
}

float FlyCoinControl::StartAnimation(int count, const engine::Vector3& starPos, const Ref<engine::Object>& endPos,
    engine::Action onEndAction, NumberAction onNumEndAction)
{
    StartRoutine(Launch({ count, starPos, endPos, std::move(onEndAction), std::move(onNumEndAction) }));
    return flyTime + scaleTime + flyInterval * static_cast<float>(count - 1);
}

engine::Task<> FlyCoinControl::Launch(Flight flight)
{
    for (int i = 0; i < flight.count; ++i) {
        Creat(flight, i + 1);
        co_await engine::Seconds(flyInterval);
    }
}

void FlyCoinControl::Creat(const Flight& flight, int number)
{
    const std::vector<engine::Vector3> way = MakeWay(flight);
    const Ref<engine::Object> coin = engine::Instantiate(preformed, preformedFather);
    coin->GetTransform().SetPosition(way.front());
    coin->GetTransform().SetLocalScale({});
    const engine::Action land { this, [coin, number, flight] {
                                   flight.onNumEndAction(number);
                                   if (number == flight.count) {
                                       flight.onEndAction();
                                   }
                                   coin->GetComponent<FlyCoin>()->Hide();
                               } };
    engine::Sequence()
        .Then(engine::ScaleTo(coin, 1, scaleTime))
        .Then(engine::MoveWorldPath(coin, way, flyTime, engine::PathKind::Straight).SetEase(moveAnimationCurve))
        .OnComplete(land);
}

std::vector<engine::Vector3> FlyCoinControl::MakeWay(const Flight& flight) const
{
    const int route = engine::Random::Whole(0, static_cast<int>(path.size()));
    CurveUtil::Points controlPoints { flight.starPos };
    for (const Ref<engine::Object>& mark : path.at(static_cast<std::size_t>(route)).path) {
        controlPoints.push_back(mark->GetTransform().Position());
    }
    controlPoints.push_back(flight.endPos->GetTransform().Position());
    return CurveUtil::GetBezierPoints(controlPoints);
}

} // namespace vistoro
