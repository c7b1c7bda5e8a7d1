#pragma once

#include "content/MapAsset.h"
#include "level/MapLevelBase.h"
#include "modes/coin/CoinLevelMapData.h"

#include <optional>

namespace vistoro {

/// The bonus level of a map: coins lie all over its picture, and what the player taps in
/// time goes into the wallet at the end. Nothing of it is stored: each play is a new one.
class MapLevelCoin : public MapLevelBase {
public:
    MapLevelCoin(const engine::Ref<CoinLevel>& files, ::vistoro::EMainType eMainType);

    ELevelType LevelType() const override { return ELevelType::Coin; }
    ::vistoro::GameType GameType() const override { return ::vistoro::GameType::Coin; }
    int TreasureFindCount() const override { return findCoinCount; }
    int ResidueTreasureCount() const override { return static_cast<int>(coins.size()); }
    std::vector<engine::Ref<engine::Object>> ItemsInReach() const override;
    engine::Ref<engine::Object> HintTarget() const override { return coins.empty() ? nullptr : coins.front().object; }
    bool IsContinue() const override { return false; }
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
    void OnUnLoadLevelBefore() override;
    const char* ThumbnailAtlas() const override { return "CoinSpriteAtlas"; }

private:
    struct Coin {
        engine::Ref<engine::Object> object;
        int value = 0;
    };

    void LoadCoinTreasures();
    void PlaceCoin(const CoinData& data, const engine::Ref<engine::Object>& parent);
    engine::Ref<engine::Object> ParentOf(const CoinData& data) const;

    engine::Ref<CoinLevel> coinLevel;
    CoinLevelMapData coinLevelMapData;
    std::vector<Coin> coins; // not found yet
    std::vector<engine::Ref<engine::Object>> layers; // what the level has added to the scene
    int allCoinCount = 0, findCoinCount = 0;
    int allCoinAmount = 0, findCoinAmount = 0;
    bool isSettled = false;
};

} // namespace vistoro
