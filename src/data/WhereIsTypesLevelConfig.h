#pragma once

#include "data/LevelData.h"
#include "engine/types/OrderedMap.h"

#include <vector>

namespace vistoro {

struct WhereIsLevelConfig {
    static void Describe(engine::Type<WhereIsLevelConfig>& type);

    std::string mapID;
    AssetConfig level;
};

/// The Where-is levels and the cards that they win.
class WhereIsTypesLevelConfig {
public:
    static void Describe(engine::Type<WhereIsTypesLevelConfig>& type);

    std::string url_base, where_is_level_dir, where_is_card_dir;
    AssetConfig whereIsBaseAb; ///< shared by all levels
    engine::OrderedMap<std::string, AssetConfig> allCard; ///< by name
    std::vector<WhereIsLevelConfig> allLevel;

    std::string GetWhereIsCardUrl(const AssetConfig& card) const;
    std::string GetWhereIsBaseAbUrl() const { return GetWhereIsLevelUrl(whereIsBaseAb); }
    std::string GetWhereIsLevelUrl(const AssetConfig& level) const;
};

} // namespace vistoro
