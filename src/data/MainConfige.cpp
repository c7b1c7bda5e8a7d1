#include "data/MainConfige.h"

#include "core/GameLog.h"
#include "core/ListUtil.h"
#include "core/TimeUtil.h"
#include "data/NativeDataManager.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <unordered_set>

namespace vistoro {

void MainConfige::Describe(engine::Type<MainConfige>& type)
{
    type.Field("level_datas", &MainConfige::level_datas);
    type.Field("new_level_datas", &MainConfige::new_level_datas);
}

const LevelData* MainConfige::GetLevelData(int index) const
{
    const bool isInList = index >= 0 && index < static_cast<int>(LevelsData().size());
    return isInList ? &LevelsData()[static_cast<std::size_t>(index)] : nullptr;
}

const LevelData* MainConfige::GetLevelData(const std::string& mapID) const
{
    const LevelData* level = GetLevelData(GetLevelIndex(mapID));
    if (level == nullptr) {
        GameLog::LogWarning("未能获取到leveldata");
    }
    return level;
}

int MainConfige::GetLevelIndex(const std::string& mapID) const
{
    return ListUtil::Find(LevelsData(), [&](const LevelData& level) { return level.map_id == mapID; });
}

int MainConfige::GetLevelIndex(const LevelData& level) const
{
    return ListUtil::Find(LevelsData(), [&](const LevelData& other) { return &other == &level; });
}

std::string MainConfige::GetLevelIndexText(const LevelData& level) const
{
    return "Level " + std::to_string(GetLevelIndex(level) + 1);
}

std::string MainConfige::GetLevelNameText(const std::string& mapId) const
{
    const LevelData* level = GetLevelData(GetLevelIndex(mapId));
    return level == nullptr ? std::string() : level->GetLevelName();
}

std::vector<std::string> MainConfige::GetLockMap() const
{
    std::vector<std::string> maps;
    for (const LevelData& level : LevelsData()) {
        if (!level.IsUnLock()) {
            maps.push_back(level.map_id);
        }
    }
    return maps;
}

void MainConfige::DropUnusable()
{
    const auto isUsable = [](const std::string& name) { return name.empty() || NativeDataManager::IsSafeName(name); };
    std::unordered_set<std::string> known;
    const auto isUnusable = [&](const LevelData& level) {
        const AssetConfig* assets[] = { &level.base_map, &level.base_scene, &level.findit_adapter,
            &level.findit_treasure_pos, &level.match_adapter, &level.match_treasure_pos,
            &level.coin_level_config.adapter };
        const bool areNamesUsable = NativeDataManager::IsSafeName(level.map_id)
            && std::all_of(
                std::begin(assets), std::end(assets), [&](const AssetConfig* asset) { return isUsable(asset->a_g); });
        if (areNamesUsable && known.insert(level.map_id).second) {
            if (!level.unlock_time.empty() && !TimeUtil::FromCompactText(level.unlock_time)) {
                GameLog::LogError("The map '" + level.map_id + "' never opens: '" + level.unlock_time + "' is no time");
            }
            return false;
        }
        GameLog::LogError("The level list names the map '" + level.map_id
            + (areNamesUsable ? "' twice" : "' or one of its files in a way that can't be used"));
        return true;
    };
    std::erase_if(new_level_datas.empty() ? level_datas : new_level_datas, isUnusable);
}

} // namespace vistoro
