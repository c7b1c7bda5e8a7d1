#pragma once

#include "engine/types/Callback.h"
#include "services/analytics/EventKinds.h"

#include <functional>
#include <optional>

namespace vistoro {

class LevelManager;

/// The clock that leads to the next ad of a level. In most modes it counts the seconds between
/// two ads; in others the player's vitality drains, and an ad fills it again. It runs while
/// neither of its two pauses is on, and the player is in no other window.
///
/// Everyone else reaches it through `LevelManager`.
class AdClock : public engine::Tracked {
public:
    explicit AdClock(const LevelManager& levels) : levels(levels) { }

    void Start(); ///< a level begins
    void Stop();
    void SetCovered(bool value) { SetPause(isCovered, value); } ///< something lies over the level
    void SetHeld(bool value) { SetPause(isHeld, value); } ///< a feature asks for it
    void Reset(); ///< the way to the next ad begins anew

    void OnMiss() { hasMissed = true; }
    void OnFind() { hasFound = true; }

    float VitalityCount() const;
    void AddVitality(EventKinds::EStaminaGetType source, int count, int extra);
    void ResetVitality();
    void UploadVitalityCount() const;

    void ShowAd(); ///< it fills the vitality
    void ShowEventsAd(engine::Action callback);
    int AdTime() const { return adTime; } ///< seconds since the last ad, or since the level began
    float RemainTime() const;
    /// Seconds in levels for which a new player is still spared all ads; none for others.
    static std::optional<int> NewPlayerTime();

private:
    void SetPause(bool& pause, bool value);
    void OnSecond();
    void DrainVitality();
    void CountSecond();
    void SetVitalityCount(float count);
    void QueueAd(engine::Action seen, std::function<bool()> isDue = {});

    const LevelManager& levels; // it owns this
    bool isCovered = false, isHeld = false; // its two pauses
    bool hasFound = false; // something, since the last ad
    bool hasMissed = false; // since the interval has run out
    int delayCount = 0; // ads put off in a row
    int interval = 0; // seconds between two ads
    int adTime = 0; // seconds towards the next one
};

} // namespace vistoro
