#include "data/ShownMaps.h"

#include "data/MainConfige.h"
#include "data/PlayerDataMgr.h"
#include "data/SROptions.h"

#include <algorithm>
#include <unordered_map>

namespace vistoro {

bool IsReleased(const LevelData& map)
{
    return map.IsUnLock() || PlayerDataMgr::Instance().playerData->AdvancedMap.Contains(map.map_id);
}

void KeepShownMaps(std::vector<std::string>& maps, const MainConfige& config, bool keepsUnknown)
{
    std::unordered_map<std::string_view, const LevelData*> levels;
    for (const LevelData& level : config.LevelsData()) {
        levels.emplace(level.map_id, &level);
    }
    const bool showsAll = SROptions::IsOpenCheat() && SROptions::Current().CheatEnableShowAllPrognosticLevel();
    bool isNextShown = false; // the one that isn't open yet
    std::erase_if(maps, [&](const std::string& map) {
        const auto level = levels.find(map);
        if (level == levels.end()) {
            return !keepsUnknown;
        }
        if (IsReleased(*level->second)) {
            return false;
        }
        const bool isAnnounced = level->second->IsShowList() && !level->second->GetTimeString().empty();
        if (!isAnnounced || isNextShown) {
            return true;
        }
        isNextShown = !showsAll;
        return false;
    });
}

} // namespace vistoro
