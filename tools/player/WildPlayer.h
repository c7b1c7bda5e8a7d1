#pragma once

#include "player/Hand.h"

#include <random>

namespace player {

/// A child with the phone in its hands: taps things, buttons and nothing at all, drags and
/// zooms with any number of fingers and presses back, whatever the game is just doing. The
/// game's seed decides what it does.
class WildPlayer {
public:
    explicit WildPlayer(const Hand& hand);

    void Play(double seconds);

private:
    void Act();
    void TapThing();
    void TapWithThumbs(); ///< in turn, so fast that one is still down when the other one comes
    void TapButton();
    void TurnWindow(); ///< another shape, until the play ends
    void LookAway(); ///< the game loses the focus, and the clock may show any time afterwards
    void PutFingers(); ///< several at once, each on its own way
    engine::Vector2 AnyPlace();
    int Any(int count) { return std::uniform_int_distribution(0, count - 1)(chance); }

    const Hand& hand;
    std::mt19937 chance;
};

} // namespace player
