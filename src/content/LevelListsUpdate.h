#pragma once

#include "engine/types/Callback.h"

namespace vistoro {

class TypesMapConfig;

/// Fetches newer level lists in the background. Once all are here they are stored together,
/// and count from the next time that `AllConfigManager` loads.
class LevelListsUpdate {
public:
    /// Fetches the lists of these generations unless they are here. The callback runs
    /// when all are; one that waits already keeps its turn when there is no new one.
    static void Fetch(const TypesMapConfig& config, engine::Action callback);
};

} // namespace vistoro
