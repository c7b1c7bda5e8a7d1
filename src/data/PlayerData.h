#pragma once

#include "core/GameTypes.h"
#include "engine/types/DateTime.h"
#include "engine/types/OrderedMap.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// How far the player is with one map.
struct PlayerMapInfo {
    static void Describe(engine::Type<PlayerMapInfo>& type);

    int mainPass = 0; ///< times its Find-it level was passed
    int matchPass = 0;
    int coinLevelUsedCount = 0;
    bool isOpened = false;
    int paidQuests = 0; ///< perfect quests, ever; beside the coins, so that each is paid once
    int mainPlays = 0, matchPlays = 0; ///< that ended with a pass on this device; see `PlayRecord`
};

/// Coins that were won and wait until the player takes them.
struct OwedCoins {
    static void Describe(engine::Type<OwedCoins>& type);

    std::string category; ///< what they come from, as analytics call it
    int count = 0;
};

/// The player's progress and wallet. `PlayerDataMgr` holds the one object and is the
/// only way to change the wallet.
///
/// A map counts as reached as soon as it has an entry, and entries are never removed.
class PlayerData {
public:
    static void Describe(engine::Type<PlayerData>& type);

    std::optional<std::string> UUID; ///< of the cloud copy; none until this install knows it
    bool IsNoAd = false, IsPayer = false, HasTryFreeTrial = false;
    std::optional<std::string> Subscription; ///< product id
    double PayMoney = 0;
    int PlayedLevelCount = 0;
    int MainLevel = 0; ///< only of old files, until `AdjustingData`; see `GetMainLevel`
    int Coin = 0;
    int MagnifierCount = 3, TimerCount = 0, BatteryCount = 0, CompassCount = 0;
    bool HasGetMonthSubReward = false;
    bool IsMonthGiftOwed = false; ///< from the purchase of the first month until it is taken
    int PaidChests = 0; ///< ever; it stands beside the coins, so that no chest is paid twice
    engine::DateTime DailyCoinsTime; ///< when a subscriber last took them; beside the coins for the same reason
    /// Daily events of which chests were won, and the best of these; beside the coins for the same reason.
    std::int64_t EventsDrawn = 0;
    int EventsChests = 0;
    /// Ids of purchases whose goods are in here, so that none is given twice.
    engine::OrderedSet<std::string> GrantedPurchases;
    std::vector<OwedCoins> Owed; ///< see `PlayerDataMgr::Owe`
    engine::OrderedSet<std::string> AdvancedMap; ///< premium maps that the player owns
    engine::OrderedMap<std::string, PlayerMapInfo> PlayerMapInfos;

    // Progress. The level type is `Find_It` or `Match`: an `ArgumentFailure` for any other.

    int GetMainLevel() const; ///< free maps passed; 0 until the level lists are loaded
    /// The same with those that the publisher has taken back or sells now: what they opened stays open.
    int GetPlayerUnlockLevel() const;
    int GetVipLevel() const; ///< premium maps passed
    int GetBLevel() const; ///< both together
    int GetMapPassCount(ELevelType levelType, const std::string& mapID) const;
    bool IsMapPassed(ELevelType levelType, const std::string& mapID) const;
    bool IsMapUnlocked(ELevelType levelType, const std::string& mapID) const;
    bool IsMapOpened(const std::string& mapID) const;
    /// Bought, or begun: it stays the player's when the publisher moves it, or asks money for it.
    bool IsMapOwned(const std::string& mapID) const;
    int GetUnlockedMapCount() const { return static_cast<int>(PlayerMapInfos.size()); }
    int GetStartedMapCount() const; ///< maps that were opened or passed

    // A map's coin level opens after some passes of its other levels: how often it still
    // may be played for them. One visit uses up passes of both kinds.

    int GetCoinLevelUsedCount(const std::string& mapID) const;
    int MainAvailableCount(const std::string& mapID) const;
    int GetMainAvailableCount(const std::string& mapID, int mainPassCount) const;
    int MatchAvailableCount(const std::string& mapID) const;
    int GetMatchAvailableCount(const std::string& mapID, int matchPassCount) const;

    /// A new entry is saved. The reference holds until another map is added.
    PlayerMapInfo& GetOrAddPlayerMapInfo(const std::string& mapID);
    void UnlockNewMap(const std::string& mapID) { GetOrAddPlayerMapInfo(mapID); }
    void SetMapIsOpen(const std::string& mapID);
    void PassMap(ELevelType levelType, const std::string& mapID); ///< the caller saves
    int GetEndedPlays(ELevelType levelType, const std::string& mapID) const;
    void EndPlay(ELevelType levelType, const std::string& mapID); ///< its record is over; the caller saves
    void AddCoinLevelUseCount(const std::string& mapID);
    void GetMonthSubscriptionReward();

    void AnalyticsMainAndVipBLevelEvent() const;
    void AdjustingData(); ///< turns the `MainLevel` of old files into passed maps
    void LogPlayerMapInfo() const;

    /// On its way to the disk when this returns; see `FileTools::WriteTextFileLater`.
    void Save() const;

private:
    friend class PlayerDataMgr;
    bool isHeld = false; // changes that belong together are on their way: nothing is saved
    const PlayerMapInfo* Find(const std::string& mapID) const { return PlayerMapInfos.Find(mapID); }
};

} // namespace vistoro
