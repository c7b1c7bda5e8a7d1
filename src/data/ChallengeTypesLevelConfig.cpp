#include "data/ChallengeTypesLevelConfig.h"

#include "core/TextTools.h"
#include "data/PlatformFolder.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

std::string FolderOf(ChallengeType type)
{
    return LowerCase(engine::EnumName(type));
}

} // namespace

void ChallengeLevelData::Describe(engine::Type<ChallengeLevelData>& type)
{
    type.Field("map_id", &ChallengeLevelData::map_id);
    type.Field("level_id", &ChallengeLevelData::level_id);
    type.Field("adapter", &ChallengeLevelData::adapter);
    type.Field("thumbnail", &ChallengeLevelData::thumbnail);
    type.Field("time", &ChallengeLevelData::time);
    type.Field("treasure_count", &ChallengeLevelData::treasure_count);
}

void ChallengeTypeLevel::Describe(engine::Type<ChallengeTypeLevel>& type)
{
    type.Field("ChallengeType", &ChallengeTypeLevel::ChallengeType);
    type.Field("Levels", &ChallengeTypeLevel::Levels);
}

void ChallengeTypesLevelConfig::Describe(engine::Type<ChallengeTypesLevelConfig>& type)
{
    type.Field("url_base", &ChallengeTypesLevelConfig::url_base);
    type.Field("adapter_dir", &ChallengeTypesLevelConfig::adapter_dir);
    type.Field("thumbnail_dir", &ChallengeTypesLevelConfig::thumbnail_dir);
    type.Field("allTypeBalloonLevels", &ChallengeTypesLevelConfig::allTypeBalloonLevels);
}

std::string ChallengeTypesLevelConfig::GetThumbnailUrl(ChallengeType type, const ChallengeLevelData& level) const
{
    return url_base + "/assets/challenge_thumbnail_bundle/Android/" + FolderOf(type) + "/" + level.thumbnail
        + ".bundle";
}

std::string ChallengeTypesLevelConfig::GetAdapterUrl(ChallengeType type, const ChallengeLevelData& level) const
{
    return url_base + "/" + PlatformFolder(adapter_dir) + "/" + FolderOf(type) + "/" + level.adapter.GetAssetUrl();
}

} // namespace vistoro
