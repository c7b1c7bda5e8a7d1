#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// What widgets know of the running level's screen: every level screen is one. The level
/// says which is up; widgets ask for `Current` and cope with none.
class LevelScreen : public ViewBase {
public:
    static void Describe(engine::Type<LevelScreen>& type);

    static engine::Ref<LevelScreen> Current();
    /// Nothing covers it, and the player is in no other window: only then the clocks run.
    static bool IsWatched();
    static void SetCurrent(const engine::Ref<LevelScreen>& screen); ///< none: no level is open

    // The prop buttons, where the mode has them.
    virtual engine::Ref<engine::Object> CompassButton() const { return {}; }
    virtual engine::Ref<engine::Object> MagnifierButton() const { return {}; }
    virtual engine::Ref<engine::Object> RadarButton() const { return {}; }

    /// Where the counter hangs while a quest pays: its lower edge, in canvas units below the top.
    virtual float CoinCounterPlace() const { return 268; } // right under the progress
};

} // namespace vistoro
