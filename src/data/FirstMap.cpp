#include "data/FirstMap.h"

#include "data/GameGlobalData.h"
#include "data/MapMainLevelData.h"
#include "data/PlayerDataMgr.h"

namespace vistoro {

std::string FirstMap::Id()
{
    return GameGlobalData::Instance().GetViewMapID(EMainType::Free, 0);
}

bool FirstMap::IsPassed()
{
    return PlayerDataMgr::Instance().playerData->GetPlayerUnlockLevel() > 0;
}

int FirstMap::FindCount()
{
    const std::string map = Id();
    return map.empty() ? 0 : MapMainLevelData::Of(map)->FindAllCount();
}

} // namespace vistoro
