#pragma once

#include "data/GameTypes.h"
#include "engine/types/OrderedMap.h"

#include <optional>
#include <string>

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
};

/// The player's progress and wallet. `PlayerDataMgr` holds the one object and is the
/// only way to change the wallet.
class PlayerData {
public:
    static void Describe(engine::Type<PlayerData>& type);

    std::optional<std::string> UUID; ///< of the cloud copy; none until there is one
    bool IsNoAd = false, IsPayer = false, HasTryFreeTrial = false;
    std::optional<std::string> Subscription; ///< product id
    double PayMoney = 0;
    int PlayedLevelCount = 0;
    int MainLevel = 0; ///< only of old files; see `GetMainLevel`
    int Coin = 0;
    int MagnifierCount = 3, TimerCount = 0, BatteryCount = 0, CompassCount = 0;
    bool HasGetMonthSubReward = false;
    engine::OrderedSet<std::string> AdvancedMap; ///< premium maps that the player owns
    engine::OrderedMap<std::string, PlayerMapInfo> PlayerMapInfos; ///< every map reached so far

    int GetMainLevel() const; ///< free maps passed
    bool IsMapPassed(ELevelType levelType, const std::string& mapID) const;
    /// The reference holds until another map is added.
    PlayerMapInfo& GetOrAddPlayerMapInfo(const std::string& mapID);
    void Save() const;
};

} // namespace vistoro
