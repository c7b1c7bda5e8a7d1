#include "data/WhereIsTypesLevelConfig.h"

#include "data/PlatformFolder.h"
#include "engine/types/Type.h"

namespace vistoro {

void WhereIsLevelConfig::Describe(engine::Type<WhereIsLevelConfig>& type)
{
    type.Field("mapID", &WhereIsLevelConfig::mapID);
    type.Field("level", &WhereIsLevelConfig::level);
}

void WhereIsTypesLevelConfig::Describe(engine::Type<WhereIsTypesLevelConfig>& type)
{
    type.Field("url_base", &WhereIsTypesLevelConfig::url_base);
    type.Field("where_is_level_dir", &WhereIsTypesLevelConfig::where_is_level_dir);
    type.Field("where_is_card_dir", &WhereIsTypesLevelConfig::where_is_card_dir);
    type.Field("whereIsBaseAb", &WhereIsTypesLevelConfig::whereIsBaseAb);
    type.Field("allCard", &WhereIsTypesLevelConfig::allCard);
    type.Field("allLevel", &WhereIsTypesLevelConfig::allLevel);
}

std::string WhereIsTypesLevelConfig::GetWhereIsCardUrl(const AssetConfig& card) const
{
    return url_base + "/" + PlatformFolder(where_is_card_dir) + "/" + card.GetAssetUrl();
}

std::string WhereIsTypesLevelConfig::GetWhereIsLevelUrl(const AssetConfig& level) const
{
    return url_base + "/" + PlatformFolder(where_is_level_dir) + "/" + level.GetAssetUrl();
}

} // namespace vistoro
