#include "data/MainConfige.h"

#include "core/GameLog.h"
#include "engine/types/Type.h"

#include <algorithm>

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
    const auto& levels = LevelsData();
    const auto found =
        std::find_if(levels.begin(), levels.end(), [&](const LevelData& level) { return level.map_id == mapID; });
    return found == levels.end() ? -1 : static_cast<int>(found - levels.begin());
}

} // namespace vistoro
