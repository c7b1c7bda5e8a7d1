#pragma once

#include "services/analytics/EventLog.h"
#include "services/analytics/LevelPlace.h"

namespace vistoro {

/// What players do with the four props and the radars. How they came by them: `StoreEvents`.
class PropEvents : public EventLog {
public:
    static void LevelHintClk(const LevelPlace& place, ELevelItemType itemType);
    static void LevelHintSuccess(const LevelPlace& place);
    static void LevelHourglassesClk(const LevelPlace& place, ELevelItemType itemType);
    static void CompassClick(const LevelPlace& place, ELevelItemType itemType);
    static void CompassUseSuccess(const LevelPlace& place);
    static void CompassUseResult(const LevelPlace& place, int findCount);
    static void BatteryClk(const LevelPlace& place, ELevelItemType itemType);
    static void BatteryUseSuccess(const LevelPlace& place, bool isActivation, int balance);

    // The classic radar, and the films that are offered for it.

    static void RadarBubImp(const LevelPlace& place, int residueCount);
    static void RadarBubClk(int remainTime); ///< seconds that the offer had left
    static void RadarGet(const LevelPlace& place);
    static void RadarSuccess(const LevelPlace& place);
    static void RadarResult(const LevelPlace& place, int findCount, bool isGuide);

    // The radar that grows.

    static void Radar2Activation(const LevelPlace& place, ERadar2Activation kind);
    static void AcceleratedScan(const LevelPlace& place, ERadar2Activation kind, int radarLevel);
    static void Radar2Click(const LevelPlace& place);
    static void Radar2FindSuccess(const LevelPlace& place); ///< the player asked for a target
    /// Seconds that the scan took, and that the player looked for its target.
    static void Radar2Scan(const LevelPlace& place, int scanningTime, int rangeDuration);
};

} // namespace vistoro
