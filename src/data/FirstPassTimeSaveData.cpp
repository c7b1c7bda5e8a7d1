#include "data/FirstPassTimeSaveData.h"

#include "engine/app/Clock.h"
#include "engine/types/Type.h"

namespace vistoro {

void FirstPassTimeSaveData::Describe(engine::Type<FirstPassTimeSaveData>& type)
{
    type.Field("FirstPassTimeDic", &FirstPassTimeSaveData::FirstPassTimeDic);
}

void FirstPassTimeSaveData::SetFirstPassTime(ELevelType levelType, const std::string& mapID)
{
    if (levelType == ELevelType::Find_It && !FirstPassTimeDic.Contains(KeyOf(mapID))) {
        FirstPassTimeDic.Set(KeyOf(mapID), engine::Calendar::Now());
        Save(false);
    }
}

} // namespace vistoro
