#pragma once

#include "services/analytics/LevelPlace.h"

#include <memory>

namespace vistoro {

class LevelAndUIBase;

/// The door to one level: what it needs, what it costs and what lies behind it. Each mode
/// has its own; `OpenLevel` walks through all of them in the same way.
class LevelEntrance {
public:
    explicit LevelEntrance(LevelPlace place) : place(std::move(place)) { }
    virtual ~LevelEntrance() = default;

    const LevelPlace& Place() const { return place; } ///< for analytics

    virtual bool IsAvailable() const = 0; ///< every file is here
    virtual float GetProgress() const = 0; ///< of its files, 0 to 1
    virtual void Fetch() = 0; ///< queues its files before all others

    /// False when the player lacks what it costs, and has been told so.
    virtual bool MayEnter() const { return true; }
    virtual std::shared_ptr<LevelAndUIBase> Shell() = 0;

    // What happens at the door.
    virtual void OnOpening() { } ///< before the level loads
    virtual void OnOpened() { } ///< it is on screen
    virtual void OnFailed() { } ///< it could not be loaded

private:
    const LevelPlace place;
};

} // namespace vistoro
