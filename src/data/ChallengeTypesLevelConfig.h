#pragma once

#include "core/GameTypes.h"
#include "data/LevelData.h"

#include <vector>

namespace vistoro {

/// One level of a challenge.
struct ChallengeLevelData {
    static void Describe(engine::Type<ChallengeLevelData>& type);

    std::string map_id; ///< where it is played
    std::string level_id;
    AssetConfig adapter;
    std::string thumbnail;
    int time = 0, treasure_count = 0; ///< 0: as the level's own file says

    const std::string& AdapterGeneration() const { return adapter.a_g; }
};

struct ChallengeTypeLevel {
    static void Describe(engine::Type<ChallengeTypeLevel>& type);

    vistoro::ChallengeType ChallengeType {};
    std::vector<ChallengeLevelData> Levels;
};

/// All levels of all challenges.
class ChallengeTypesLevelConfig {
public:
    static void Describe(engine::Type<ChallengeTypesLevelConfig>& type);

    std::string url_base, adapter_dir, thumbnail_dir;
    std::vector<ChallengeTypeLevel> allTypeBalloonLevels;

    std::string GetThumbnailUrl(ChallengeType type, const ChallengeLevelData& level) const;
    std::string GetAdapterUrl(ChallengeType type, const ChallengeLevelData& level) const;
};

} // namespace vistoro
