#include "hud/ClickedSuccess.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr double BurstSeconds = 0.7;

} // namespace

void ClickedSuccess::Describe(engine::Type<ClickedSuccess>& type)
{
    type.Base<FoundItemFlight>();
}

void ClickedSuccess::ShowSuccessScale(
    const engine::Ref<engine::Sprite>& sprite, engine::Vector2 start, engine::Action arrived, engine::Action despawn)
{
    endAction = std::move(arrived);
    despawnAction = std::move(despawn);
    goal = {};
    EngineExtensions::UpdateActive(_tailing, false);
    PopUp(sprite, start, startScale, { 1, 1, 1 });
}

void ClickedSuccess::ShowSuccessBezier(const engine::Ref<engine::RectTransform>& end)
{
    goal = end;
    goalAtStart = goal->Position();
    onCurve = GetTransform().Position();
    way = (goalAtStart - onCurve).Length();
    const engine::Action onStep { this, [this] {
                                     onCurve = GetTransform().Position();
                                     TurnToGoal(); // the trail begins where the picture is
                                 } };
    Fly(goalAtStart.XY(), { this, &ClickedSuccess::OnArrived }).OnUpdate(onStep);
}

void ClickedSuccess::TurnToGoal()
{
    if (goal) {
        const float left = way > 0 ? std::min((goalAtStart - onCurve).Length() / way, 1.0f) : 0;
        GetTransform().SetPosition(onCurve + (goal->Position() - goalAtStart) * (1 - left)); // it turns in by and by
    }
}

void ClickedSuccess::OnArrived()
{
    EngineExtensions::UpdateActive(effect, true);
    EngineExtensions::UpdateActive(_image, false);
    EngineExtensions::StartDelayed(*this, BurstSeconds, std::exchange(despawnAction, {}));
    std::exchange(endAction, {})();
}

} // namespace vistoro
