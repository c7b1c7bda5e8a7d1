#pragma once

#include "core/Singleton.h"
#include "data/BonusItem.h"
#include "data/PlayerData.h"
#include "engine/async/Task.h"

#include <functional>
#include <vector>

namespace vistoro {

class FireStorePlayerData;

/// Owns the player's progress and wallet for the whole run. The wallet changes only
/// here: each change is saved, mirrored in the preferences, told to analytics and sent
/// to the cloud copy. No count ever falls below 0.
class PlayerDataMgr : public Singleton<PlayerDataMgr> {
public:
    /// How a prop was got. The member names go to analytics.
    enum class GetItemType { coin_buy = 0, reward_get = 1, iap_buy = 2 };

    const PlayerData* const playerData = &player; ///< never null; `ChangeTogether` lets others change it

    /// The stored data is in place when this returns. A new player's first map is
    /// opened as soon as the level lists are loaded.
    void InitData();
    void SaveOrCreatPlayerData();
    /// Makes changes that the disk gets all at once or not at all: a price and what is paid with it, a reward
    /// and the note that it was taken. False when the changes failed: then there are none.
    bool ChangeTogether(const std::function<void(PlayerData&)>& changes);
    /// The same, and waits for the disk. False also when it can't be written now.
    bool SaveTogether(const std::function<void(PlayerData&)>& changes);
    /// Its presence at the start tells an old player from a new one.
    static std::string JsonPath();

    // Coins. The category says what they came from or went to.

    int Coin() const { return player.Coin; }
    void SetCoin(int value);
    void CheatSetCoin(int value) { SetCoin(value); }
    void AddCoin_NotAnalytics(int addCount);
    void AddCoin(const std::string& category, int count, bool isIapCoin = false);
    void CostCoin(const std::string& category, int count);
    void CostCoin(const std::string& category, int count, const std::string& itemName, int treasureFindCount);

    // What a screen hands over is owed from the moment on at which it was won. It stands beside the
    // coins in one file: a game that ends in between neither loses nor doubles it.

    void Owe(const std::string& category, int count); ///< the caller saves, with what has won it
    /// What is being won piece by piece, up to now. Saves.
    void OweSoFar(const std::string& category, int count);
    int Owed(const std::string& category) const; ///< the oldest such reward; 0: none
    /// Pays so many coins for it; they may be a multiple of its own. False when it was paid before.
    bool CollectOwed(const std::string& category, int count);
    /// Pays what no screen has handed over, once the player is at home again.
    void CollectForgotten();

    // Props. The plain setters tell analytics the new count only.

    int MagnifierCount() const { return player.MagnifierCount; }
    void SetMagnifierCount(int value);
    void AddMagnifier_NotAnalytics(int addCount);
    void AddMagnifier(int addCount, GetItemType getItemType);
    void SetMagnifier(int setCount, GetItemType getItemType);
    void CostMagnifier(int count);

    int TimerCount() const { return player.TimerCount; } ///< hourglasses
    void SetTimerCount(int value);
    void AddTimer_NotAnalytics(int addCount);
    void AddTimers(int addCount, GetItemType getItemType);
    void SetTimer(int setCount, GetItemType getItemType);
    void CostTimer(int count);

    int BatteryCount() const { return player.BatteryCount; }
    void SetBatteryCount(int value);
    void AddBattery_NotAnalytics(int addCount);
    void AddBattery(int addCount, GetItemType getItemType);
    void SetBattery(int setCount, GetItemType getItemType);
    void CostBattery(int count, bool isActivation);

    int CompassCount() const { return player.CompassCount; }
    void SetCompassCount(int value);
    void AddCompass_NotAnalytics(int addCount);
    void AddCompass(int addCount, GetItemType getItemType);
    void AddCompassNotIapBuy(const std::string& item_category, int addCount);
    void SetCompass(int setCount, GetItemType getItemType);
    void CostCompass(int count);

    // Props by id.

    int GetItemCount(PropsType id) const; ///< -1 for what is no prop, coins included
    void SetItemCount(PropsType id, int setCount, GetItemType getItemType);
    /// Adds rewards; what is no prop is left out. The category goes nowhere.
    void GetBonus(
        const std::vector<BonusItem>& bonusItems, const std::string& category, GetItemType getItemType, bool sendEvent);
    void GetBonus(const BonusItem& bonusItem, GetItemType getItemType, const std::string& category, bool sendEvent);

    // Purchases.

    bool IsNoAD() const { return player.IsNoAd; }
    void SetIsNoAD(bool value);
    void SetPlayerIsPayer(bool isPayer);
    void AddPlayerPayMoney(double payMoney);
    bool HasTryFreeTrial() const { return player.HasTryFreeTrial; }
    void SetHasTryFreeTrial(bool value); ///< the caller saves, also after the next one
    std::string Subscription() const { return player.Subscription.value_or(""); }
    void SetSubscription(const std::string& value);
    void OnBuySubscription(const std::string& subscriptionID, bool isRestored = false);
    void AddAdvancedMap(const std::string& mapID);
    void AddGrantedPurchase(const std::string& transactionId); ///< beside what it has given
    std::string UUID() const { return player.UUID.value_or(""); }
    void SetUUID(const std::string& value);

    // Progress.

    static constexpr const char* Settlement = "settlement"; ///< what is owed for a passed level
    /// A Find-it or Match level was passed: counts it, owes its coins, opens the next map, and
    /// saves and uploads whatever happens on the way.
    void CompleteLevel(ELevelType levelType, EMainType eMainType, const std::string& mapID);
    void AddPlayerLevelCount(bool save);
    int GetMainLevel() const { return player.GetMainLevel() + 1; } ///< the free map that is next, from 1
    int GetFindItPlayLevelCount() const { return player.GetStartedMapCount(); }
    void UnlockNewMap(); ///< the next free map

    /// Brings back what the cloud copy has. Nobody gets poorer: of everything that
    /// both sides know, the better one stays.
    void RestorePlayerProgress(const FireStorePlayerData& fireStorePlayerData);

    // The highlighted maps of the two lists; empty: none yet.

    std::string GetLastSelectedFreeMapId() const;
    void SetLastSelectedFreeMapId(const std::string& mapId);
    std::string GetLastSelectedVIPMapId() const;
    void SetLastSelectedVIPMapId(const std::string& mapId);

private:
    struct Prop;
    static const Prop& PropOf(PropsType id);
    void SetProp(const Prop& prop, int value);
    void AddProp(const Prop& prop, int addCount, GetItemType getItemType);
    void SetPropWithAnalytics(const Prop& prop, int setCount, GetItemType getItemType);
    void CostProp(const Prop& prop, int count, const std::string& category = {});

    void ReadPlayerData();
    void TryGetPlayerDataFromPrefs();
    engine::Task<> OpenFirstMap();

    PlayerData player;
};

} // namespace vistoro
