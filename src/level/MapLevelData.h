#pragma once

#include <string>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// What a map's bundle says of its picture.
struct MapLevelData {
    static void Describe(engine::Type<MapLevelData>& type);

    int mapPosW = 0, mapPosH = 0; ///< size in tiles
    bool noShowEffect = false; ///< no clouds when the level opens
    std::vector<std::vector<std::string>> needSyncAnimation; ///< groups of things that move in step
    std::vector<std::string> noNeedSyncAnimation; ///< things that always move

    /// Names of everything that must not simply pause when it leaves the screen.
    std::vector<std::string> NotNeedCommonAnimation() const;
};

} // namespace vistoro
