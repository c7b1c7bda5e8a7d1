#pragma once

#include "modes/LevelEntrance.h"

namespace vistoro {

class MainLevel;

// The entrances of a map, one for each mode that it can be played in.

std::shared_ptr<LevelEntrance> FinditEntrance(const MainLevel& map);
std::shared_ptr<LevelEntrance> MatchEntrance(const MainLevel& map); ///< none: the map has no such level
std::shared_ptr<LevelEntrance> CoinEntrance(const MainLevel& map); ///< none: the map has no such level

} // namespace vistoro
