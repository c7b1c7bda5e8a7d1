#pragma once

#include "data/PlayerData.h"

namespace vistoro {

/// A second copy of what the player owns, in the preferences: a damaged file is
/// rebuilt from it. It follows every change; who changes several things at once
/// writes all of it.
class PlayerData_Prefs {
public:
    static void SetIsNoAD(bool value);
    static void SetIsPayer(bool value);
    static void SetHasTryFreeTrial(bool value);
    static void SetHasGetMonthSubReward(bool value);
    static void SetSubscription(const std::string& value);
    static void SetPayMoney(double value);
    static void SetPlayedLevelCount(int value);
    static void SetCoin(int value);
    static void SetGrantedPurchases(const engine::OrderedSet<std::string>& transactionIds);
    static void SetAdvancedMap(const engine::OrderedSet<std::string>& maps);
    static void SetPlayerMapInfos(const engine::OrderedMap<std::string, PlayerMapInfo>& infos);

    static constexpr const char* Coin = "PlayerData_Coin";
    static constexpr const char* Magnifier = "PlayerData_Magnifier";
    static constexpr const char* Hourglass = "PlayerData_Hourglass";
    static constexpr const char* Battery = "PlayerData_Battery";
    static constexpr const char* Compass = "PlayerData_Compass";

    static bool Exists();
    static bool IsWhole(); ///< it knows all that this version keeps
    static void WriteAll(const PlayerData& player);
    /// What it knows, in place of what the player data holds.
    static void ReadAll(PlayerData& player);
};

} // namespace vistoro
