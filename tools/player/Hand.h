#pragma once

#include "engine/types/Vector.h"

#include <functional>

namespace player {

/// The player's fingers: every gesture takes the frames that it would take on a phone.
/// Places are pixels from the lower left.
class Hand {
public:
    explicit Hand(std::function<void()> step) : step(std::move(step)) { } ///< one frame of the game

    void Tap(engine::Vector2 place) const;
    void Hold(engine::Vector2 place, double seconds) const;
    void Drag(engine::Vector2 from, engine::Vector2 to, double seconds) const;
    /// Two fingers around the middle, from one distance to another.
    void Pinch(engine::Vector2 middle, float from, float to, double seconds) const;
    void Wait(double seconds) const;

    static constexpr double FrameLength = 1.0 / 60;

private:
    std::function<void()> step;
};

} // namespace player
