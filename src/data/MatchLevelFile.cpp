#include "data/MatchLevelFile.h"

#include "engine/types/Type.h"

namespace vistoro {

void MatchPosData::Describe(engine::Type<MatchPosData>& type)
{
    type.Field("pos", &MatchPosData::pos);
    type.Field("sortingOrder", &MatchPosData::sortingOrder);
}

void MatchAPairPosData::Describe(engine::Type<MatchAPairPosData>& type)
{
    type.Field("pos1", &MatchAPairPosData::pos1);
    type.Field("pos2", &MatchAPairPosData::pos2);
}

void RandomGroup::Describe(engine::Type<RandomGroup>& type)
{
    type.Field("treasureNames", &RandomGroup::treasureNames);
    type.Field("randomPairs", &RandomGroup::randomPairs);
}

void MatchLevelConfig::Describe(engine::Type<MatchLevelConfig>& type)
{
    type.Field("cameraPos", &MatchLevelConfig::cameraPos);
    type.Field("orthographicSize", &MatchLevelConfig::orthographicSize);
    type.Field("randomGroups", &MatchLevelConfig::randomGroups);
    type.Field("fixedTreasures", &MatchLevelConfig::fixedTreasures);
    type.Field("nameAndILData", &MatchLevelConfig::nameAndILData);
    type.Field("scaling", &MatchLevelConfig::scaling);
}

std::string MatchLevelConfig::GetItemName(const std::string& id) const
{
    return ILData::NameOf(nameAndILData, id);
}

} // namespace vistoro
