#pragma once

#include "modes/LevelEntrance.h"

namespace vistoro {

/// The way into today's events, which open when all their levels are here. None on a day without levels.
std::shared_ptr<LevelEntrance> EventsEntrance();

} // namespace vistoro
