#pragma once

#include "core/ILData.h"
#include "engine/types/OrderedMap.h"
#include "engine/types/Vector.h"

#include <string>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// Where one thing of a Match level lies.
struct MatchPosData {
    static void Describe(engine::Type<MatchPosData>& type);
    bool operator==(const MatchPosData&) const = default;

    engine::Vector2 pos; ///< of its middle, world units
    int sortingOrder = 0;
};

struct MatchAPairPosData {
    static void Describe(engine::Type<MatchAPairPosData>& type);
    bool operator==(const MatchAPairPosData&) const = default;

    MatchPosData pos1, pos2;
};

/// Things that lie elsewhere in every play: each is drawn for one pair of places.
struct RandomGroup {
    static void Describe(engine::Type<RandomGroup>& type);

    std::vector<std::string> treasureNames;
    std::vector<MatchAPairPosData> randomPairs; ///< at least as many as names
};

/// The file of a map's Match level: which things lie there twice, and where.
struct MatchLevelConfig {
    static void Describe(engine::Type<MatchLevelConfig>& type);

    engine::Vector2 cameraPos; ///< at the start
    float orthographicSize = 9;
    std::vector<RandomGroup> randomGroups;
    engine::OrderedMap<std::string, std::vector<MatchPosData>> fixedTreasures; ///< every two places are a pair
    engine::OrderedMap<std::string, ILData> nameAndILData; ///< all things of the level, in the order of the bar
    engine::OrderedMap<std::string, engine::Vector3> scaling; ///< by name

    std::string GetItemName(const std::string& id) const; ///< in the player's language; the id without one
};

} // namespace vistoro
