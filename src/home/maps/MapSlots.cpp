#include "home/maps/MapSlots.h"

#include "data/AllConfigManager.h"
#include "data/MainMapListViewManager.h"

namespace vistoro {

int MapSlots::Count(EMainType eMainType)
{
    const auto maps = MainMapListViewManager::Instance().GetShowMapList(eMainType).size();
    return static_cast<int>(maps) + (EndsWithComingSoon(eMainType) ? 1 : 0);
}

bool MapSlots::EndsWithComingSoon(EMainType eMainType)
{
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetShowMapList(eMainType);
    if (maps.empty()) {
        return eMainType == EMainType::Advanced; // or the page would be empty
    }
    const auto config = AllConfigManager::NormalAndPremiumConfige();
    const LevelData* last = config->GetLevelData(config->GetLevelIndex(maps.back()));
    return last != nullptr && last->IsUnLock();
}

} // namespace vistoro
