#include "widgets/RewardChest.h"

#include "core/EngineExtensions.h"
#include "core/MusicManager.h"
#include "engine/anim/Animator.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

namespace {

constexpr double CountShownTime = 0.35; // seconds, after the coins have left

std::string Gain(int coins)
{
    return "+" + std::to_string(coins);
}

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
    ShowCoins(true);
    GetComponent<engine::Animator>()->Play("Closed");
}

void RewardChest::Open(int number)
{
    count->SetText(Gain(number));
    GetComponent<engine::Animator>()->Play("Open");
    MusicManager::Instance()->PlayEffectMusic(ESoundType::ChestOpen);
}

void RewardChest::Empty(int number)
{
    count->SetText(Gain(number));
    EngineExtensions::UpdateActive(coins, false);
    EngineExtensions::StartDelayed(*this, CountShownTime, { this, [this] { ShowCoins(false); } });
}

void RewardChest::ShowCoins(bool isThere)
{
    EngineExtensions::UpdateActive(coins, isThere);
    EngineExtensions::UpdateActive(count, isThere);
}

engine::Vector3 RewardChest::CoinsPosition() const
{
    return coins->GetTransform().Position();
}

} // namespace vistoro
