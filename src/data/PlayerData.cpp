#include "data/PlayerData.h"

#include "core/FileTools.h"
#include "core/GameLog.h"
#include "core/SerializeTools.h"
#include "data/AllConfigManager.h"
#include "data/CoinRemoteConfig.h"
#include "data/FireStorePlayerData.h"
#include "data/FirstPassTimeSaveData.h"
#include "data/GameConfig.h"
#include "data/MainMapListViewManager.h"
#include "data/MapMainLevelData.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataExceptions.h"
#include "data/PlayerDataMgr.h"
#include "data/PlayerData_Prefs.h"
#include "data/SROptions.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"

#include <algorithm>

namespace vistoro {

namespace {

/// Which of the two counters a level type has.
int PlayerMapInfo::*CounterOf(ELevelType levelType, const char* operation)
{
    switch (levelType) {
    case ELevelType::Find_It:
        return &PlayerMapInfo::mainPass;
    case ELevelType::Match:
        return &PlayerMapInfo::matchPass;
    default:
        throw engine::ArgumentFailure(
            std::string(operation) + " " + engine::EnumName(levelType) + " is not Find_It or Match", "levelType");
    }
}

int PlayerMapInfo::*PlaysOf(ELevelType levelType)
{
    return levelType == ELevelType::Match ? &PlayerMapInfo::matchPlays : &PlayerMapInfo::mainPlays;
}

const std::vector<std::string>& FreeMaps()
{
    return MainMapListViewManager::Instance().GetShowMapList(EMainType::Free);
}

bool IsCoinLevelAlwaysOpen()
{
    return SROptions::IsOpenCheat() && SROptions::Current().IsShowCoinLevel;
}

/// Passes that are left when each visit has used up `passesForOne`.
int PassesLeft(int passes, int visits, int passesForOne)
{
    return static_cast<int>(std::max<std::int64_t>(0, passes - std::int64_t { visits } * passesForOne));
}

void ReportFailedSave(const std::exception_ptr& failure)
{
    FirebaseUtil::LogException(std::make_exception_ptr(PlayerDataSaveException(engine::DescribeFailure(failure))));
}

} // namespace

void PlayerMapInfo::Describe(engine::Type<PlayerMapInfo>& type)
{
    type.Field("mainPass", &PlayerMapInfo::mainPass);
    type.Field("matchPass", &PlayerMapInfo::matchPass);
    type.Field("coinLevelUsedCount", &PlayerMapInfo::coinLevelUsedCount);
    type.Field("isOpened", &PlayerMapInfo::isOpened);
    type.Field("paidQuests", &PlayerMapInfo::paidQuests);
    type.Field("mainPlays", &PlayerMapInfo::mainPlays);
    type.Field("matchPlays", &PlayerMapInfo::matchPlays);
}

void OwedCoins::Describe(engine::Type<OwedCoins>& type)
{
    type.Field("category", &OwedCoins::category);
    type.Field("count", &OwedCoins::count);
}

void PlayerData::Describe(engine::Type<PlayerData>& type)
{
    // In the order of the file.
    type.Field("UUID", &PlayerData::UUID);
    type.Field("IsNoAd", &PlayerData::IsNoAd);
    type.Field("IsPayer", &PlayerData::IsPayer);
    type.Field("HasTryFreeTrial", &PlayerData::HasTryFreeTrial);
    type.Field("Subscription", &PlayerData::Subscription);
    type.Field("PayMoney", &PlayerData::PayMoney);
    type.Field("PlayedLevelCount", &PlayerData::PlayedLevelCount);
    type.Field("MainLevel", &PlayerData::MainLevel);
    type.Field("Coin", &PlayerData::Coin);
    type.Field("MagnifierCount", &PlayerData::MagnifierCount);
    type.Field("TimerCount", &PlayerData::TimerCount);
    type.Field("BatteryCount", &PlayerData::BatteryCount);
    type.Field("CompassCount", &PlayerData::CompassCount);
    type.Field("HasGetMonthSubReward", &PlayerData::HasGetMonthSubReward);
    type.Field("AdvancedMap", &PlayerData::AdvancedMap);
    type.Field("PlayerMapInfos", &PlayerData::PlayerMapInfos);
    type.Field("PaidChests", &PlayerData::PaidChests);
    type.Field("DailyCoinsTime", &PlayerData::DailyCoinsTime);
    type.Field("EventsDrawn", &PlayerData::EventsDrawn);
    type.Field("EventsChests", &PlayerData::EventsChests);
    type.Field("GrantedPurchases", &PlayerData::GrantedPurchases);
    type.Field("Owed", &PlayerData::Owed);
    type.Field("IsMonthGiftOwed", &PlayerData::IsMonthGiftOwed);
}

int PlayerData::GetMainLevel() const
{
    if (AllConfigManager::NormalConfige() == nullptr) {
        return 0;
    }
    return static_cast<int>(std::count_if(FreeMaps().begin(), FreeMaps().end(), [this](const std::string& map) {
        const PlayerMapInfo* info = Find(map);
        return info != nullptr && info->mainPass != 0;
    }));
}

int PlayerData::GetPlayerUnlockLevel() const
{
    if (AllConfigManager::NormalConfige() == nullptr) {
        return 0;
    }
    return static_cast<int>(std::ranges::count_if(PlayerMapInfos, [this](const auto& entry) {
        const auto& [map, info] = entry;
        const bool isPremium = AdvancedMap.Contains(map) && std::ranges::find(FreeMaps(), map) == FreeMaps().end();
        return info.mainPass > 0 && !isPremium;
    }));
}

int PlayerData::GetVipLevel() const
{
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetShowMapList(EMainType::Advanced);
    return static_cast<int>(std::count_if(
        maps.begin(), maps.end(), [this](const std::string& map) { return IsMapPassed(ELevelType::Find_It, map); }));
}

int PlayerData::GetBLevel() const
{
    try {
        return GetMainLevel() + GetVipLevel();
    } catch (...) {
        engine::Log::Exception(std::current_exception());
        return 0;
    }
}

int PlayerData::GetMapPassCount(ELevelType levelType, const std::string& mapID) const
{
    const auto counter = CounterOf(levelType, "GetLevelPassCount");
    const PlayerMapInfo* info = Find(mapID);
    return info == nullptr ? 0 : info->*counter;
}

bool PlayerData::IsMapPassed(ELevelType levelType, const std::string& mapID) const
{
    const auto counter = CounterOf(levelType, "IsMapPlayed");
    const PlayerMapInfo* info = Find(mapID);
    return info != nullptr && info->*counter > 0;
}

bool PlayerData::IsMapUnlocked(ELevelType levelType, const std::string& mapID) const
{
    CounterOf(levelType, "IsMapUnlocked");
    const PlayerMapInfo* info = Find(mapID);
    if (info == nullptr) {
        return false;
    }
    return info->mainPass > 0
        || (levelType == ELevelType::Find_It && (info->isOpened || MapMainLevelData::Of(mapID)->FindAllCount() > 0));
}

bool PlayerData::IsMapOpened(const std::string& mapID) const
{
    const PlayerMapInfo* info = Find(mapID);
    return info != nullptr && info->isOpened;
}

bool PlayerData::IsMapOwned(const std::string& mapID) const
{
    const PlayerMapInfo* info = Find(mapID);
    const bool isBegun = info != nullptr && (info->mainPass > 0 || MapMainLevelData::Of(mapID)->FindAllCount() > 0);
    return isBegun || AdvancedMap.Contains(mapID);
}

int PlayerData::GetStartedMapCount() const
{
    return static_cast<int>(std::ranges::count_if(PlayerMapInfos, [](const auto& entry) {
        const PlayerMapInfo& info = entry.second;
        return info.isOpened || info.mainPass > 0 || info.matchPass > 0;
    }));
}

int PlayerData::GetCoinLevelUsedCount(const std::string& mapID) const
{
    const PlayerMapInfo* info = Find(mapID);
    return info == nullptr ? 0 : info->coinLevelUsedCount;
}

int PlayerData::MainAvailableCount(const std::string& mapID) const
{
    return GetMainAvailableCount(
        mapID, PlayerDataMgr::Instance().playerData->GetMapPassCount(ELevelType::Find_It, mapID));
}

int PlayerData::GetMainAvailableCount(const std::string& mapID, int mainPassCount) const
{
    const int passesForOne = GameConfig::GetConfig<CoinRemoteConfig>()->findit_pass_count;
    return IsCoinLevelAlwaysOpen() ? passesForOne
                                   : PassesLeft(mainPassCount, GetCoinLevelUsedCount(mapID), passesForOne);
}

int PlayerData::MatchAvailableCount(const std::string& mapID) const
{
    return GetMatchAvailableCount(
        mapID, PlayerDataMgr::Instance().playerData->GetMapPassCount(ELevelType::Match, mapID));
}

int PlayerData::GetMatchAvailableCount(const std::string& mapID, int matchPassCount) const
{
    const int passesForOne = GameConfig::GetConfig<CoinRemoteConfig>()->match_pass_count;
    return IsCoinLevelAlwaysOpen() ? passesForOne
                                   : PassesLeft(matchPassCount, GetCoinLevelUsedCount(mapID), passesForOne);
}

PlayerMapInfo& PlayerData::GetOrAddPlayerMapInfo(const std::string& mapID)
{
    if (!PlayerMapInfos.Contains(mapID)) {
        PlayerMapInfos.Set(mapID, {});
        LogPlayerMapInfo();
        Save();
    }
    return PlayerMapInfos.At(mapID);
}

void PlayerData::SetMapIsOpen(const std::string& mapID)
{
    PlayerMapInfos[mapID].isOpened = true;
    Save();
}

void PlayerData::PassMap(ELevelType levelType, const std::string& mapID)
{
    const auto counter = CounterOf(levelType, "PassMap");
    ++(PlayerMapInfos[mapID].*counter);
    PlayerData_Prefs::SetPlayerMapInfos(PlayerMapInfos);
    NativeDataManager::GetNativeData<FirstPassTimeSaveData>()->SetFirstPassTime(levelType, mapID);
}

int PlayerData::GetEndedPlays(ELevelType levelType, const std::string& mapID) const
{
    const PlayerMapInfo* info = Find(mapID);
    return info == nullptr ? 0 : info->*PlaysOf(levelType);
}

void PlayerData::EndPlay(ELevelType levelType, const std::string& mapID)
{
    ++(PlayerMapInfos[mapID].*PlaysOf(levelType));
}

void PlayerData::AddCoinLevelUseCount(const std::string& mapID)
{
    ++PlayerMapInfos[mapID].coinLevelUsedCount;
    Save();
    FireStorePlayerData::UploadAllPlayerData();
}

void PlayerData::GetMonthSubscriptionReward()
{
    HasGetMonthSubReward = true;
    IsMonthGiftOwed = false;
    PlayerData_Prefs::SetHasGetMonthSubReward(true);
    Save();
}

void PlayerData::AnalyticsMainAndVipBLevelEvent() const
{
    Analytics::SetUserProperty("level_nor_num", std::to_string(GetMainLevel()));
    Analytics::SetUserProperty("level_pre_num", std::to_string(GetVipLevel()));
}

void PlayerData::AdjustingData()
{
    if (MainLevel <= 0 || FreeMaps().empty()) {
        return;
    }
    const auto isPassed = [this](const std::string& map) {
        const PlayerMapInfo* info = Find(map);
        return info != nullptr && info->mainPass > 0;
    };
    auto missing = MainLevel - std::count_if(FreeMaps().begin(), FreeMaps().end(), isPassed);
    for (const std::string& map : FreeMaps()) {
        if (missing > 0 && !isPassed(map)) {
            PlayerMapInfos[map].mainPass = 1;
            --missing;
        }
    }
    MainLevel = 0; // counted only once: in a changed list it would pass other maps
    Save();
}

void PlayerData::LogPlayerMapInfo() const
{
    GameLog::Log("玩家地图解锁信息:[" + SerializeTools::JsonObjToString(PlayerMapInfos, false) + "]");
}

void PlayerData::Save() const
{
    if (isHeld) {
        return;
    }
    FileTools::WriteTextFileLater(PlayerDataMgr::JsonPath(), SerializeTools::JsonObjToString(*this), &ReportFailedSave);
}

} // namespace vistoro
