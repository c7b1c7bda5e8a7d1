#pragma once

#include "engine/app/App.h"

#include <string>

namespace vistoro {

/// What others want to know of the level that is being played. The level sets it.
struct CurrentLevel {
    std::string mapID; ///< empty: no level is open
    int treasureFindCount = 0;

    static CurrentLevel& Instance() { return engine::PerRun<CurrentLevel>(); }
};

} // namespace vistoro
