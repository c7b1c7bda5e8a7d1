#pragma once

#include <chrono>

namespace engine {

/// Decides when the next frame of live play begins and how long it is for the game.
///
/// The display takes frames at even distances, while the moments at which the
/// program runs jitter. Moving things by the measured times would make them
/// tremble, so each frame lasts a whole number of display intervals, and the small
/// rest is worked off bit by bit.
class FramePacer {
public:
    explicit FramePacer(double interval) : interval(interval) { }

    void SetInterval(double seconds) { interval = seconds; } ///< the window may have gone to another display
    /// Waits until the frame may begin, where the display has not held the program
    /// back already, and gives the frame's length in seconds.
    double WaitForFrame();
    /// The time since the last frame does not count.
    void Restart();

    /// The length for the game of a frame that took this long.
    double Smooth(double seconds);

private:
    using Moment = std::chrono::steady_clock::time_point;

    double interval; // seconds from one shown frame to the next
    double rest = 0; // real time that the game has not seen yet
    Moment last = std::chrono::steady_clock::now();
};

} // namespace engine
