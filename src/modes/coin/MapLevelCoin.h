#pragma once

#include "content/MapAsset.h"
#include "level/OneGoMapLevel.h"
#include "modes/coin/CoinLevelMapData.h"

#include <map>
#include <optional>

namespace vistoro {

/// The bonus level of a map: coins lie all over its picture, and what the player taps in
/// time goes into the wallet at the end.
class MapLevelCoin : public OneGoMapLevel {
public:
    MapLevelCoin(const engine::Ref<CoinLevel>& files, ::vistoro::EMainType eMainType);

    ELevelType LevelType() const override { return ELevelType::Coin; }
    ::vistoro::GameType GameType() const override { return ::vistoro::GameType::Coin; }
    std::string GetItemName(const std::string& name) const override;
    void FindItem(const engine::Ref<engine::Object>& item) override;

    int AllCoinAmount() const { return allCoinAmount; } ///< what all coins are worth
    int FindCoinAmount() const { return findCoinAmount; } ///< and those found so far

    struct Payment {
        int before = 0, won = 0; ///< the wallet, and what came into it
    };
    /// Ends the play: pays what was found. None from the second call on, since a level may
    /// end in several ways at once: with its last coin, its last second and the player's exit.
    std::optional<Payment> Settle();

protected:
    void OnSceneLoaded() override;
    bool HasAds() const override { return false; }
    int CountPlay() override;
    ESoundType FindSound() const override { return ESoundType::audio_click_coin; }
    const char* ThumbnailAtlas() const override { return "CoinSpriteAtlas"; }

private:
    void LoadCoinTreasures();
    void PlaceCoin(const CoinData& data, const engine::Ref<engine::Object>& parent);
    engine::Ref<engine::Object> ParentOf(const CoinData& data) const;

    engine::Ref<CoinLevel> coinLevel;
    CoinLevelMapData coinLevelMapData;
    std::map<const engine::Object*, int> worths; // of all coins
    int allCoinAmount = 0, findCoinAmount = 0;
    bool isSettled = false;
};

} // namespace vistoro
