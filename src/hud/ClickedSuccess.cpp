#include "hud/ClickedSuccess.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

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
    EngineExtensions::UpdateActive(_tailing, false);
    PopUp(sprite, start, startScale, { 1, 1, 1 });
}

void ClickedSuccess::ShowSuccessBezier(engine::Vector2 end)
{
    Fly(end, { this, &ClickedSuccess::OnArrived });
}

void ClickedSuccess::OnArrived()
{
    EngineExtensions::UpdateActive(effect, true);
    EngineExtensions::UpdateActive(_image, false);
    EngineExtensions::StartDelayed(*this, BurstSeconds, std::exchange(despawnAction, {}));
    std::exchange(endAction, {})();
}

} // namespace vistoro
