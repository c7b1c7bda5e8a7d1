#include "content/WhereIsAssetAndCard.h"

#include "content/ResourceSubstitutionManager.h"
#include "data/NativeDataManager.h"
#include "data/SROptions.h"
#include "data/WhereIsItemViewData.h"
#include "engine/app/App.h"

#include <algorithm>
#include <array>

namespace vistoro {

namespace {

struct Prepared {
    std::array<std::shared_ptr<WhereIsAssetAndCard>, 2> showWhereIsAssetAndCard; // next, and the one after
};

} // namespace

std::shared_ptr<WhereIsAssetAndCard> WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard()
{
    auto& [next, afterNext] = engine::PerRun<Prepared>().showWhereIsAssetAndCard;
    for (auto* slot : { &next, &afterNext }) {
        if (*slot == nullptr) {
            *slot = GetWhereIsAssetAndCard();
        }
    }
    const auto result = std::exchange(next, std::exchange(afterNext, nullptr));
    for (const auto& level : { result, next }) {
        if (level != nullptr) {
            level->TryDownLoad();
        }
    }
    return result;
}

std::shared_ptr<WhereIsAssetAndCard> WhereIsAssetAndCard::GetWhereIsAssetAndCard()
{
    ResourceSubstitutionManager& registry = ResourceSubstitutionManager::Instance();
    const std::string chosen = SROptions::IsOpenCheat() ? SROptions::Current().WhereIsShowMapId() : std::string();
    if (chosen.empty()) {
        registry.RandomWhereIsAsset();
    }
    const auto level = chosen.empty() ? registry.GetWhereIsAsset() : registry.GetWhereIsAsset(chosen);
    if (level == nullptr) {
        return nullptr;
    }
    Cards cards;
    for (const std::string& name : NativeDataManager::GetNativeData<WhereIsItemViewData>()->showCollectionCard) {
        if (const auto card = registry.GetCardAssets(name)) {
            cards.push_back(card);
        }
    }
    return std::make_shared<WhereIsAssetAndCard>(level, std::move(cards));
}

void WhereIsAssetAndCard::TryDownLoad()
{
    WhereIsAsset->TryDownLoad();
    for (const auto& card : allCardAssets) {
        card->TryDownLoad();
    }
}

void WhereIsAssetAndCard::TryMoveFirst()
{
    WhereIsAsset->TryMoveFirst();
    for (const auto& card : allCardAssets) {
        card->TryMoveFirst();
    }
}

bool WhereIsAssetAndCard::CardsIsAvailable() const
{
    return std::all_of(
        allCardAssets.begin(), allCardAssets.end(), [](const auto& card) { return card->IsAvailable(); });
}

float WhereIsAssetAndCard::CardsDownLoadProgress() const
{
    float sum = 0;
    for (const auto& card : allCardAssets) {
        sum += card->DownLoadProgress();
    }
    return allCardAssets.empty() ? 1 : sum / static_cast<float>(allCardAssets.size());
}

} // namespace vistoro
