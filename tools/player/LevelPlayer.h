#pragma once

#include "engine/scene/Object.h"
#include "player/Hand.h"

#include <functional>
#include <memory>
#include <string>

namespace vistoro {
class LevelEntrance;
}

namespace player {

/// Plays the running level the way a player does, by touches alone: drags and zooms until a
/// hidden thing is on the screen, free of widgets and of what lies over it, and taps it.
/// Whatever comes up on the way is answered by its main button. So a level that this
/// player solves can be solved.
class LevelPlayer {
public:
    explicit LevelPlayer(const Hand& hand) : hand(hand) { }

    void GoHome() const; ///< from wherever the game has begun
    using Entrance = std::shared_ptr<vistoro::LevelEntrance>;
    /// At home, with all files of the level here.
    Entrance Prepare(const std::string& map, const std::string& mode) const;
    void Open(const std::string& map, const std::string& mode) const;

    void ClosePopups() const; ///< of the level, without an answer

    /// Finds this many things. An `InvalidOperation` that names the thing that can't be reached.
    void Find(int count);
    /// Until the level is passed.
    void FindAll();

    /// If a level runs, finds one more thing in it: whatever has happened, it must not be stuck.
    void GoOn();

    /// Until no popup is coming or going, nothing flies, and the camera rests.
    void WaitIdle() const;

private:
    static bool IsFree(); ///< nothing keeps the player from tapping
    static bool IsIdle();
    static Entrance ModeOfMap(const std::string& map, const std::string& mode);
    static Entrance WhereIs(const std::string& map);
    static Entrance Challenge(const std::string& name); ///< "Balloon-3"
    Entrance Events() const; ///< those of today
    void ClearHome() const;
    void WaitUntil(const std::function<bool()>& condition, const std::string& what) const;
    bool FindNext();
    void AnswerPopups() const;
    /// What was in the way; empty when the item was found.
    std::string ShowAndTap(const engine::Ref<engine::Object>& item) const;
    void BringIntoSight(const engine::Ref<engine::Object>& item) const;

    const Hand& hand;
};

} // namespace player
