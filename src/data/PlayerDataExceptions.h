#pragma once

#include "engine/types/Failure.h"

namespace vistoro {

// The names under which the crash reports gather failures with the player's data.

struct PlayerDataSaveException : engine::Failure {
    using Failure::Failure;
};
struct PlayerDataReadException : engine::Failure {
    using Failure::Failure;
};
struct PlayerCompleteLevelException : engine::Failure {
    using Failure::Failure;
};
struct LoadLevelException : engine::Failure {
    using Failure::Failure;
};

} // namespace vistoro
