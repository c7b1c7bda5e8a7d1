#include "data/PlayerData_Prefs.h"

#include "core/SerializeTools.h"
#include "engine/storage/Preferences.h"

#include <algorithm>

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* IsNoAD = "PlayerData_IsNoAD";
constexpr const char* IsPayer = "PlayerData_IsPayer";
constexpr const char* HasTryFreeTrial = "PlayerData_HasTryFreeTrial";
constexpr const char* HasGetMonthSubReward = "PlayerData_HasGetMonthSubReward";
constexpr const char* Subscription = "PlayerData_Subscription";
constexpr const char* PayMoney = "PlayerData_PayMoney";
constexpr const char* PlayedLevelCount = "PlayerData_PlayedLevelCount";
constexpr const char* GrantedPurchases = "PlayerData_GrantedPurchases";
constexpr const char* AdvancedMap = "PlayerData_AdvancedMap";
constexpr const char* PlayerMapInfos = "PlayerData_PlayerMapInfos";

int Count(const char* key, int missing = 0)
{
    return std::max(0, Preferences::GetInt(key, missing));
}

/// A damaged value costs its own part only.
template <class T> T Read(const char* key)
{
    try {
        return Preferences::Has(key) ? SerializeTools::JsonStringToObj<T>(Preferences::GetText(key)) : T {};
    } catch (const engine::Failure& failure) {
        engine::Log::Error(std::string(key) + ": " + failure.what());
        return {};
    }
}

} // namespace

void PlayerData_Prefs::SetIsNoAD(bool value)
{
    Preferences::SetBool(IsNoAD, value);
}
void PlayerData_Prefs::SetIsPayer(bool value)
{
    Preferences::SetBool(IsPayer, value);
}
void PlayerData_Prefs::SetHasTryFreeTrial(bool value)
{
    Preferences::SetBool(HasTryFreeTrial, value);
}
void PlayerData_Prefs::SetHasGetMonthSubReward(bool value)
{
    Preferences::SetBool(HasGetMonthSubReward, value);
}
void PlayerData_Prefs::SetSubscription(const std::string& value)
{
    Preferences::SetText(Subscription, value);
}
void PlayerData_Prefs::SetPayMoney(double value)
{
    Preferences::SetDouble(PayMoney, value);
}
void PlayerData_Prefs::SetPlayedLevelCount(int value)
{
    Preferences::SetInt(PlayedLevelCount, value);
}
void PlayerData_Prefs::SetCoin(int value)
{
    Preferences::SetInt(Coin, value);
}
void PlayerData_Prefs::SetGrantedPurchases(const engine::OrderedSet<std::string>& transactionIds)
{
    Preferences::SetText(GrantedPurchases, SerializeTools::JsonObjToString(transactionIds, false));
}
void PlayerData_Prefs::SetAdvancedMap(const engine::OrderedSet<std::string>& maps)
{
    Preferences::SetText(AdvancedMap, SerializeTools::JsonObjToString(maps, false));
}
void PlayerData_Prefs::SetPlayerMapInfos(const engine::OrderedMap<std::string, PlayerMapInfo>& infos)
{
    Preferences::SetText(PlayerMapInfos, SerializeTools::JsonObjToString(infos, false));
}

bool PlayerData_Prefs::Exists()
{
    return Preferences::Has(Coin);
}

bool PlayerData_Prefs::IsWhole()
{
    return Exists() && Preferences::Has(GrantedPurchases);
}

void PlayerData_Prefs::WriteAll(const PlayerData& player)
{
    const Preferences::Together together; // a part would count as the whole
    SetIsNoAD(player.IsNoAd);
    SetIsPayer(player.IsPayer);
    SetHasTryFreeTrial(player.HasTryFreeTrial);
    SetHasGetMonthSubReward(player.HasGetMonthSubReward);
    SetSubscription(player.Subscription.value_or(""));
    SetPayMoney(player.PayMoney);
    SetPlayedLevelCount(player.PlayedLevelCount);
    SetCoin(player.Coin);
    Preferences::SetInt(Magnifier, player.MagnifierCount);
    Preferences::SetInt(Hourglass, player.TimerCount);
    Preferences::SetInt(Battery, player.BatteryCount);
    Preferences::SetInt(Compass, player.CompassCount);
    SetGrantedPurchases(player.GrantedPurchases);
    SetAdvancedMap(player.AdvancedMap);
    SetPlayerMapInfos(player.PlayerMapInfos);
}

void PlayerData_Prefs::ReadAll(PlayerData& player)
{
    player.IsNoAd = Preferences::GetBool(IsNoAD);
    player.IsPayer = Preferences::GetBool(IsPayer);
    player.HasTryFreeTrial = Preferences::GetBool(HasTryFreeTrial);
    player.HasGetMonthSubReward = Preferences::GetBool(HasGetMonthSubReward);
    player.Subscription = Preferences::GetText(Subscription);
    player.PayMoney = std::max(0.0, Preferences::GetDouble(PayMoney));
    player.PlayedLevelCount = Count(PlayedLevelCount);
    player.Coin = Count(Coin);
    player.MagnifierCount = Count(Magnifier, 3);
    player.TimerCount = Count(Hourglass);
    player.BatteryCount = Count(Battery);
    player.CompassCount = Count(Compass);
    player.GrantedPurchases = Read<engine::OrderedSet<std::string>>(GrantedPurchases);
    player.AdvancedMap = Read<engine::OrderedSet<std::string>>(AdvancedMap);
    player.PlayerMapInfos = Read<engine::OrderedMap<std::string, PlayerMapInfo>>(PlayerMapInfos);
}

} // namespace vistoro
