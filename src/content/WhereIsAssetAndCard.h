#pragma once

#include "content/WhereIsAsset.h"

#include <memory>

namespace vistoro {

/// A Where-is level with the cards of the season. Two are always prepared: the one that
/// the player gets next, and the one after it, which downloads meanwhile.
class WhereIsAssetAndCard {
public:
    using Cards = std::vector<engine::Ref<WhereIsCardAsset>>;
    WhereIsAssetAndCard(std::shared_ptr<::vistoro::WhereIsAsset> level, Cards cards)
        : WhereIsAsset(std::move(level)),
          allCardAssets(std::move(cards))
    {
    }

    const std::shared_ptr<::vistoro::WhereIsAsset> WhereIsAsset;
    const Cards allCardAssets; ///< in the order in which they are won

    /// The next level in turn. Null when there is none that could be played.
    static std::shared_ptr<WhereIsAssetAndCard> GetRandomWhereIsAssetAndCard();

    bool IsAvailable() const { return WhereIsAsset->IsAvailable() && CardsIsAvailable(); }
    float DownLoadProgress() const { return (WhereIsAsset->DownLoadProgress() + CardsDownLoadProgress()) / 2; }
    void TryDownLoad();
    void TryMoveFirst();

private:
    static std::shared_ptr<WhereIsAssetAndCard> GetWhereIsAssetAndCard();
    bool CardsIsAvailable() const;
    float CardsDownLoadProgress() const;
};

} // namespace vistoro
