#pragma once

#include "engine/types/Callback.h"

namespace vistoro {

class MapLevelFindIt;

/// What a find may bring up besides its own joy: the first lesson about a prop, the
/// question how the player likes the game. Each waits in the queue for its turn.
class FinditGuides {
public:
    /// `findCount` counts this find. `checkStage` runs once, after the rating prompt if one comes.
    static void OnFind(const MapLevelFindIt& level, int findCount, engine::Action checkStage);
};

} // namespace vistoro
