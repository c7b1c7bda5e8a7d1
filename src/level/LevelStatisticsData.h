#pragma once

#include "core/GameEvent.h"
#include "engine/app/App.h"

namespace vistoro {

/// What the end of the running level tells analytics.
struct LevelStatisticsData {
    float mapTime = 0; ///< seconds that its screen has been up
    int useHintNum = 0; ///< magnifiers used

    static LevelStatisticsData& Current() { return engine::PerRun<LevelStatisticsData>(); }
    static void Reset() { Current() = {}; }
};

} // namespace vistoro
