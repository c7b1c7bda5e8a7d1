#pragma once

#include "core/GameTypes.h"

#include <string>

namespace vistoro {

/// The level that an event is about. Outside levels: an empty one.
struct LevelPlace {
    GameType gameType = GameType::None;
    EMainType eMainType = EMainType::Free;
    std::string mapID; ///< or the id of a challenge or events level
    int level = 0; ///< the player's count of levels, from 1
    int index = 0; ///< of the level in its list, from 0
    ChallengeType challenge = ChallengeType::None;
};

} // namespace vistoro
