#pragma once

#include "engine/types/Callback.h"
#include "modes/LevelEntrance.h"

namespace vistoro {

/// What a screen does on the way into a level.
struct LevelSteps {
    engine::Action opening = {}; ///< nothing is in the way any more: the level loads
    engine::Action opened = {}; ///< it is on screen
    engine::Action failed = {}; ///< it could not be loaded, and has been cleared away
};

/// The one road into a level, whatever its mode. What is missing of its files comes first,
/// behind a popup; who closes that stays where they are.
///
///     OpenLevel(MatchEntrance(*mainLevel), { .opened = { this, &MainHalfPageView::CloseSelf } });
void OpenLevel(const std::shared_ptr<LevelEntrance>& level, const LevelSteps& steps = {});

/// The same without waiting. False when the level can't open now: it is none, a file is
/// missing, another level runs, or the player can't pay for it.
bool OpenLevelNow(const std::shared_ptr<LevelEntrance>& level, const LevelSteps& steps = {});

} // namespace vistoro
