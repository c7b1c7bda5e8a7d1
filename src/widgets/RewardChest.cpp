#include "widgets/RewardChest.h"

#include "core/EngineExtensions.h"
#include "core/MusicManager.h"
#include "engine/anim/Animator.h"
#include "engine/anim/Tween.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "widgets/CoinBar.h"

namespace vistoro {

namespace {

// Seconds.
constexpr double UntilCountUp = 0.35; // the dark around the film has lifted
constexpr float CountUpTime = 0.8f;
constexpr double UntilCoinsFly = 0.3; // from then on: the sum is to be read
constexpr double CountShownTime = 0.35; // after the coins have left

} // namespace

void RewardChest::LookSprites::Describe(engine::Type<LookSprites>& type)
{
    type.Field("body", &LookSprites::body);
    type.Field("lid", &LookSprites::lid);
    type.Field("openLid", &LookSprites::openLid);
}

void RewardChest::Describe(engine::Type<RewardChest>& type)
{
    type.Base<Component>();
    type.Field("looks", &RewardChest::looks);
    type.Field("body", &RewardChest::body);
    type.Field("lid", &RewardChest::lid);
    type.Field("openLid", &RewardChest::openLid);
    type.Field("coins", &RewardChest::coins);
    type.Field("count", &RewardChest::count);
}

void RewardChest::Close(Look look)
{
    const LookSprites& sprites = looks.at(static_cast<std::size_t>(look));
    body->SetSprite(sprites.body);
    lid->SetSprite(sprites.lid);
    openLid->SetSprite(sprites.openLid);
    EngineExtensions::UpdateActive(coins, true);
    EngineExtensions::UpdateActive(count, true);
    GetComponent<engine::Animator>()->Play("Closed");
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
