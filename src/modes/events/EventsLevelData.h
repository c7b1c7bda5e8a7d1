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

/// A place for a thing.
struct FixedEventsPosData {
    static void Describe(engine::Type<FixedEventsPosData>& type);

    std::string prefabName; ///< its template, and what it is called
    engine::Vector2 pos;
    int sortingOrder = 0;
};

/// A thing that rides on something that moves.
struct FollowUpEventsPosData {
    static void Describe(engine::Type<FollowUpEventsPosData>& type);

    std::string goodsName; ///< what it rides on
    std::string prefabName;
};

/// Where the things of a theme lie on one picture.
struct EventsOneLevelData {
    static void Describe(engine::Type<EventsOneLevelData>& type);

    std::string sceneId;
    engine::Vector2 cameraPos;
    float orthographic_size = 0; ///< 0: the usual one
    std::string showAreas; ///< the part that is played, in tiles: "1-1|2-2" is the lower left quarter
    std::string followUpPrefabName; ///< carries the riding things; may be empty
    std::vector<FixedEventsPosData> fixedTreasureDatas;
    std::vector<FollowUpEventsPosData> followUpEventsPosData;
    engine::OrderedMap<std::string, engine::Vector3> scaling; ///< by template
};

/// The levels of one theme.
struct EventsLevelData {
    static void Describe(engine::Type<EventsLevelData>& type);

    std::vector<EventsOneLevelData> allLevelDatas;
    engine::OrderedMap<std::string, ILData> nameAndILData;

    std::string GetItemName(const std::string& id) const; ///< the id itself when it has no name
};

} // namespace vistoro
