#include "data/MapMainLevelData.h"

#include "data/NativeDataManager.h"
#include "engine/types/Type.h"

namespace vistoro {

void MapMainLevelData::Describe(engine::Type<MapMainLevelData>& type)
{
    type.Field("findItemID", &MapMainLevelData::findItemID);
    type.Field("allItemCount", &MapMainLevelData::allItemCount);
}

std::shared_ptr<MapMainLevelData> MapMainLevelData::Of(const std::string& mapID)
{
    return NativeDataManager::GetNativeData<MapMainLevelData>(mapID + "_FindIt");
}

} // namespace vistoro
