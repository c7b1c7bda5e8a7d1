#pragma once

#include "core/GameTypes.h"
#include "core/ILData.h"
#include "engine/types/OrderedMap.h"
#include "engine/types/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// Where one thing of a Find-it level lies. Ids are "kind-number".
struct LevelItemData {
    static void Describe(engine::Type<LevelItemData>& type);

    std::string ID;
    std::string prefabName; ///< its kind, and the name of its template
    engine::Vector2 pos; ///< of its middle, world units
    int sortingOrder = 0;
    float rotat = 0; ///< degrees
};

/// A place where a thing may lie.
struct Vector2AndInt {
    static void Describe(engine::Type<Vector2AndInt>& type);

    engine::Vector2 key; ///< world units
    int value = 0; ///< sorting order there
    float rotat = 0; ///< degrees
};

namespace LevelAndUI {

/// The file of a map's Find-it level: what is hidden, and where.
struct LevelData {
    static void Describe(engine::Type<LevelData>& type);
    /// An `engine::Failure` for a text that is no level, or one without anything to find. Any thread.
    static LevelData Read(std::string_view text);

    engine::Vector2 cameraPos; ///< at the start
    float cameraSize = 6;
    std::vector<int> unlockArea; ///< the picture's quarters, in the order in which they open
    GameType gameType = GameType::None;
    std::vector<LevelItemData> findItem; ///< things at fixed places
    engine::OrderedMap<std::string, int> findItemAndCount; ///< of each kind, in the order of the bar
    std::vector<Vector2AndInt> randomPosAndOder; ///< places for the next ones
    std::vector<LevelItemData> randomItem; ///< things that lie elsewhere in every play
    engine::OrderedMap<std::string, engine::Vector3> scaling; ///< by kind
    engine::OrderedMap<std::string, ILData> ILDatas; ///< names of the kinds
    int allCount = 0;

    int AllCount() const; ///< of the things
};

} // namespace LevelAndUI

} // namespace vistoro
