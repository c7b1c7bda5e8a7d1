#pragma once

#include "engine/app/Clock.h"
#include "engine/input/Touches.h"

namespace vistoro {

/// Whether somebody seems to be looking. What moves for ever on a screen stops when nobody has touched that
/// for a while: a screen on which nothing moves need not be drawn, which spares the battery.
class Attention {
public:
    void Begin() { sinceTouch = 0; }
    /// Once a frame.
    bool Lasts()
    {
        constexpr float Patience = 10; // seconds
        sinceTouch = engine::Touches::All().empty() ? sinceTouch + engine::Clock::Step() : 0;
        return sinceTouch <= Patience;
    }

private:
    float sinceTouch = 0; // seconds
};

} // namespace vistoro
