#pragma once

#include "engine/types/Callback.h"

#include <memory>

namespace vistoro {

class LevelViewBase;
class MapLevelBase;

/// A level shell: joins the picture that is played (`MapLevelBase`), its screen
/// (`LevelViewBase`) and the running level (`LevelManager`). Made once for each map and
/// mode, and opened as often as the player likes; each time with a new scene level.
///
/// Only one level can run: an open is refused while another one is not quite gone.
class LevelAndUIBase : public engine::Tracked, public std::enable_shared_from_this<LevelAndUIBase> {
public:
    /// `onOpenComplete` runs when the level is on screen, `onOpenFail` when it could not
    /// be loaded and has been cleared away. A refused open runs neither and returns false.
    virtual bool OpenLevel(engine::Action onOpenComplete, engine::Action onOpenFail);
    /// Leaves the level; `completion` runs when everything of it is gone. While an unload
    /// runs, another one joins it. `LevelManager::UnLoadCurrentLevelAndUi` is how screens ask for it.
    /// `hasLoadFailed` is for modes that want to know; none does yet.
    virtual void UnLoadLevel(engine::Action completion, bool hasLoadFailed);

    /// Of the last open; none before the first. Modes have typed forms, see `LevelAndUI`.
    ::vistoro::MapLevelBase* MapLevelBase() const { return mapLevel.get(); }
    engine::Ref<::vistoro::LevelViewBase> LevelViewBase() const { return levelView; }

    /// Seconds that the map has been played in this mode since it was last passed; in most modes those of this play.
    virtual float LevelTimeCount() const;
    virtual void OnPassed() { } ///< the level tells that its map was passed

protected:
    /// A new scene level, for one open.
    virtual std::shared_ptr<::vistoro::MapLevelBase> GetMapLevelBase() = 0;
    /// The class of the mode's screen: see `ScreenNamed`.
    virtual const char* ViewName() const = 0;
    virtual void OnOpenComplete(); ///< everything is on screen
    /// What the level was loaded from, after an open that failed: all of it comes anew.
    virtual void DeleteFiles() = 0;

private:
    void OnOpenCompleteAction();
    void OnViewShown(const engine::Ref<::vistoro::LevelViewBase>& view);
    void OnOpenFail();
    void OnUnLoaded();

    std::shared_ptr<::vistoro::MapLevelBase> mapLevel;
    engine::Ref<::vistoro::LevelViewBase> levelView;
    engine::Action onOpenComplete, onOpenFail;
    std::vector<engine::Action> unloadCompletions; // of the unload in progress
};

/// The shell of one mode, with its own scene level in place of the base.
template <class MapLevelT, class Base = LevelAndUIBase> class InternalLevelAndUIBase : public Base {
public:
    using Base::Base;
    /// None before the first open.
    MapLevelT* MapLevel() const { return static_cast<MapLevelT*>(this->MapLevelBase()); }
};

} // namespace vistoro
