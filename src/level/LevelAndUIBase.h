#pragma once

#include "engine/types/Callback.h"

#include <memory>

namespace vistoro {

/// A level shell: joins the picture that is played, its screen and the running level.
/// Made once for each map and mode, and opened as often as the player likes.
class LevelAndUIBase : public engine::Tracked, public std::enable_shared_from_this<LevelAndUIBase> {
public:
    /// `onOpenComplete` runs when the level is on screen, `onOpenFail` when it could not
    /// be loaded and has been cleared away.
    virtual void OpenLevel(engine::Action onOpenComplete, engine::Action onOpenFail) = 0;
};

} // namespace vistoro
