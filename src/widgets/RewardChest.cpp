#include "widgets/RewardChest.h"

#include "core/EngineExtensions.h"
#include "core/MusicManager.h"
#include "engine/anim/Animator.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "widgets/CoinBar.h"

namespace vistoro {

namespace {

// Seconds.
constexpr double UntilCountUp = 0.35; // the dark around the film has lifted
constexpr float CountUpTime = 0.8f;
constexpr double UntilCoinsFly = 0.3; // from then on: the sum is to be read
constexpr double CountShownTime = 0.35; // after the coins have left

} // namespace

void RewardChest::Describe(engine::Type<RewardChest>& type)
{
    type.Base<Component>();
    type.Field("picture", &RewardChest::picture);
    type.Field("coins", &RewardChest::coins);
    type.Field("count", &RewardChest::count);
}

void RewardChest::Close(ChestPicture::Look look)
{
    picture->Show(look, false);
    EngineExtensions::UpdateActive(coins, true);
    EngineExtensions::UpdateActive(count, true);
    GetComponent<engine::Animator>()->Play("Closed");
}

void RewardChest::StandAt(const ChestPicture& place)
{
    const auto there = engine::RectTransform::Of(&place.GetObject());
    const float width = engine::RectTransform::Of(&picture->GetObject())->Size().x;
    GetTransform().SetPosition(there->Position());
    GetTransform().SetLocalScale(engine::Vector3(1, 1, 1) * (there->Size().x / width));
}

void RewardChest::Shake()
{
    GetComponent<engine::Animator>()->Play("Shake");
}

void RewardChest::Open(int number)
{
    SetCount(number);
    GetComponent<engine::Animator>()->Play("Open");
    MusicManager::Instance()->PlayEffectMusic(ESoundType::ChestOpen);
}

void RewardChest::SetCount(int number)
{
    shownCoins = number;
    count->SetText("+" + std::to_string(number));
}

void RewardChest::Empty(int paid, const engine::Ref<CoinCounter>& counter, int before, engine::Action landed)
{
    StartRoutine(SendCoins(paid, counter, before, std::move(landed)));
}

engine::Task<> RewardChest::SendCoins(int paid, engine::Ref<CoinCounter> counter, int before, engine::Action landed)
{
    if (paid != shownCoins) {
        co_await engine::Seconds(UntilCountUp);
        const engine::Tween countUp = engine::Animate(
            engine::Ref<RewardChest>(this), &RewardChest::Count, &RewardChest::SetCount, paid, CountUpTime);
        co_await countUp;
        co_await engine::Seconds(UntilCoinsFly);
    }
    counter->ShowAnimation(coins->GetTransform().Position(), before, paid, std::move(landed));
    EngineExtensions::UpdateActive(coins, false);
    co_await engine::Seconds(CountShownTime);
    EngineExtensions::UpdateActive(count, false);
}

} // namespace vistoro
