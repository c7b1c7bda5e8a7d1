#pragma once

#include "content/ChallengeLevelResourceData.h"
#include "modes/LevelEntrance.h"

namespace vistoro {

/// Challenge levels in their order, with the way in and back. Each kind has its levels in order; one opens
/// when those before it are passed, and costs energy. Indices count from 0.
class ChallengeRoad {
public:
    using Level = engine::Ref<ChallengeLevelResourceData>;

    static int LevelCount(ChallengeType type);
    static int Passed(ChallengeType type);
    static void SetPassed(const ChallengeLevelResourceData& level); ///< and those before it
    static int NextLevel(ChallengeType type); ///< to be played: the last one when all are passed

    static bool HasEnergy();
    /// `isFromHome`: the player comes from the home screen, and goes back there. None for no level.
    static std::shared_ptr<LevelEntrance> Entrance(const Level& level, bool isFromHome);
    /// Leaves the running level before its end, for the screen that the player came from.
    static void GoBack(const ChallengeLevelResourceData& level);
    static void ShowLevels(ChallengeType type, int level); ///< the list, with this level in sight
    static void ShowLevels(const ChallengeLevelResourceData& level);
};

} // namespace vistoro
