#pragma once

namespace vistoro {

/// When a player gets the compass, and how generous its first uses are. `findCount` is that
/// of the first free map, without the find that just happens.
class CompassUIModel {
public:
    static constexpr const char* GuideKey = "IsOpenedCompassGuide"; ///< preference: its lesson's moment has come

    static bool IsActiveCompass(int findCount); ///< its button is there
    static bool IsTrigerGuidePoint(int findCount); ///< its lesson is due

    static bool CompassIsFree(); ///< the next use costs none
    static bool CompassIsShowGreenCircle(); ///< the next use also rings what it points at
    static int GetCompassUsedCount();
    static void UsedCompassCounting(); ///< one more use
};

} // namespace vistoro
