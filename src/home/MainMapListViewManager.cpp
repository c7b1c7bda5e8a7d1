#include "home/MainMapListViewManager.h"

#include "data/AllConfigManager.h"

namespace vistoro {

const std::vector<std::string>& MainMapListViewManager::GetShowMapList(EMainType eMainType)
{
    const bool isFree = eMainType == EMainType::Free;
    std::vector<std::string>& maps = isFree ? freeMaps : premiumMaps;
    const auto& config = isFree ? AllConfigManager::NormalConfige() : AllConfigManager::PremiumConfige();
    if (maps.empty() && config != nullptr) {
        for (const LevelData& level : config->LevelsData()) {
            maps.push_back(level.map_id);
        }
    }
    return maps;
}

} // namespace vistoro
