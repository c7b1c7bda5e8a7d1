#include "data/FirstMap.h"

#include "data/AllConfigManager.h"
#include "data/MapMainLevelData.h"
#include "data/PlayerDataMgr.h"

namespace vistoro {

std::string FirstMap::Id()
{
    const auto maps = AllConfigManager::NormalConfige();
    const LevelData* first = maps == nullptr ? nullptr : maps->GetLevelData(0);
    return first == nullptr ? std::string() : first->map_id;
}

bool FirstMap::IsPassed()
{
    const std::string map = Id();
    return !map.empty() && PlayerDataMgr::Instance().playerData->GetMapPassCount(ELevelType::Find_It, map) > 0;
}

int FirstMap::FindCount()
{
    const std::string map = Id();
    return map.empty() ? 0 : MapMainLevelData::Of(map)->FindAllCount();
}

} // namespace vistoro
