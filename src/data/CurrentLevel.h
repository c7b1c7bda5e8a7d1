#pragma once

#include "engine/app/App.h"

#include <functional>
#include <string>

namespace vistoro {

/// What others want to know of the level that is played, or was played last. The level
/// manager sets it.
struct CurrentLevel {
    std::string mapID; ///< empty: no level was open yet
    std::function<int()> findCount;

    int TreasureFindCount() const { return findCount ? findCount() : 0; }

    static CurrentLevel& Instance() { return engine::PerRun<CurrentLevel>(); }
};

} // namespace vistoro
