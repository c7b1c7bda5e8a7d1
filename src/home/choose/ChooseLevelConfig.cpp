#include "home/choose/ChooseLevelConfig.h"

#include "data/AllConfigManager.h"
#include "data/GameGlobalData.h"
#include "data/MapMainLevelData.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"
#include "home/choose/ChooseLevelModel.h"

#include <algorithm>

namespace vistoro {

void ChooseLevelConfig::Describe(engine::Type<ChooseLevelConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("function_open", &ChooseLevelConfig::function_open);
    type.Field("choose_level_limit", &ChooseLevelConfig::choose_level_limit);
    type.Field("choose_gold_unlock_price", &ChooseLevelConfig::choose_gold_unlock_price);
    type.Field("choose_gold_refresh_price", &ChooseLevelConfig::choose_gold_refresh_price);
    type.Field("choose_level_pre_download_thum_count", &ChooseLevelConfig::choose_level_pre_download_thum_count);
    type.Field("choose_level_pre_download_map_count", &ChooseLevelConfig::choose_level_pre_download_map_count);
}

bool ChooseLevelConfig::IsLevelItemShowChooseButton(const std::string& map) const
{
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    if (!function_open || player.GetPlayerUnlockLevel() < choose_level_limit) {
        return false;
    }
    const GameGlobalData& lists = GameGlobalData::Instance();
    const int index = lists.GetViewIndex(EMainType::Free, map);
    const std::string next = index < 0 ? std::string() : lists.GetViewMapID(EMainType::Free, index + 1);
    const auto& chosen = NativeDataManager::GetNativeData<ChooseLevelViewModel>()->isSelectedMapIds;
    if (next.empty() || std::ranges::find(chosen, map) != chosen.end()) {
        return false;
    }
    const auto maps = AllConfigManager::NormalConfige();
    const LevelData* level = maps == nullptr ? nullptr : maps->GetLevelData(maps->GetLevelIndex(next));
    const PlayerMapInfo* info = player.PlayerMapInfos.Find(map);
    return level != nullptr && level->IsUnLock() && level->IsShowList() && (info == nullptr || info->mainPass <= 0)
        && MapMainLevelData::Of(map)->FindAllCount() == 0;
}

std::optional<int> ChooseLevelConfig::GetRefreshNextMapNeedCoin(int drawsSoFar) const
{
    if (choose_gold_refresh_price.empty()) {
        return {};
    }
    const std::size_t last = choose_gold_refresh_price.size() - 1;
    return std::max(choose_gold_refresh_price[std::min(static_cast<std::size_t>(drawsSoFar), last)], 0);
}

} // namespace vistoro
