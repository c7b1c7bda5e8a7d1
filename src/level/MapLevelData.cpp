#include "level/MapLevelData.h"

#include "engine/types/Type.h"

namespace vistoro {

void MapLevelData::Describe(engine::Type<MapLevelData>& type)
{
    type.Field("mapPosW", &MapLevelData::mapPosW);
    type.Field("mapPosH", &MapLevelData::mapPosH);
    type.Field("noShowEffect", &MapLevelData::noShowEffect);
    type.Field("needSyncAnimation", &MapLevelData::needSyncAnimation);
    type.Field("noNeedSyncAnimation", &MapLevelData::noNeedSyncAnimation);
}

std::vector<std::string> MapLevelData::NotNeedCommonAnimation() const
{
    std::vector<std::string> names = noNeedSyncAnimation;
    for (const auto& group : needSyncAnimation) {
        names.insert(names.end(), group.begin(), group.end());
    }
    return names;
}

} // namespace vistoro
