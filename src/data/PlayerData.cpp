#include "data/PlayerData.h"

#include "core/FileTools.h"
#include "core/SerializeTools.h"
#include "data/PlayerDataMgr.h"
#include "home/MainMapListViewManager.h"

#include <algorithm>

namespace vistoro {

void PlayerMapInfo::Describe(engine::Type<PlayerMapInfo>& type)
{
    type.Field("mainPass", &PlayerMapInfo::mainPass);
    type.Field("matchPass", &PlayerMapInfo::matchPass);
    type.Field("coinLevelUsedCount", &PlayerMapInfo::coinLevelUsedCount);
    type.Field("isOpened", &PlayerMapInfo::isOpened);
}

void PlayerData::Describe(engine::Type<PlayerData>& type)
{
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
}

int PlayerData::GetMainLevel() const
{
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetShowMapList(EMainType::Free);
    return static_cast<int>(std::count_if(
        maps.begin(), maps.end(), [this](const std::string& map) { return IsMapPassed(ELevelType::Find_It, map); }));
}

bool PlayerData::IsMapPassed(ELevelType levelType, const std::string& mapID) const
{
    const PlayerMapInfo* info = PlayerMapInfos.Find(mapID);
    switch (levelType) {
    case ELevelType::Find_It:
        return info != nullptr && info->mainPass > 0;
    case ELevelType::Match:
        return info != nullptr && info->matchPass > 0;
    default:
        throw engine::ArgumentFailure(
            "IsMapPlayed " + engine::EnumName(levelType) + " is not Find_It or Match", "levelType");
    }
}

PlayerMapInfo& PlayerData::GetOrAddPlayerMapInfo(const std::string& mapID)
{
    if (!PlayerMapInfos.Contains(mapID)) {
        PlayerMapInfos.Set(mapID, {});
        Save();
    }
    return PlayerMapInfos.At(mapID);
}

void PlayerData::Save() const
{
    FileTools::WriteTextFile(PlayerDataMgr::JsonPath(), SerializeTools::JsonObjToString(*this));
}

} // namespace vistoro
