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

/// The file of a challenge level.
struct ChallengeLevelConfig {
    static void Describe(engine::Type<ChallengeLevelConfig>& type);

    std::string area; ///< "column-row|column-row": the first and the last tile that can be seen, from 1
    engine::Vector2 cameraPos;
    float cameraSize = 0;
    int time = 0, showTreasureNum = 0; ///< where the level list has none
    engine::OrderedMap<std::string, std::string> colors; ///< of the targets, by name: "EC574C"
    std::vector<std::string> clearItemPath; ///< things of the scene that would be in the way
    engine::OrderedMap<std::string, ILData> ILDatas; ///< names of the targets

    engine::Color GetColor(const std::string& name) const; ///< white when it has none
    /// The part of the picture that `area` means. Raises for a text that isn't one.
    engine::Rect AreaOf(engine::Vector2 tile) const;
};

} // namespace vistoro
