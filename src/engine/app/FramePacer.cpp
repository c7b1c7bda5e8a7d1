#include "engine/app/FramePacer.h"

#include <algorithm>
#include <cmath>
#include <thread>

namespace engine {

double FramePacer::WaitForFrame()
{
    constexpr double LongestFrame = 1.0 / 3;
    constexpr double Margin = 0.97; // so that a display that does hold us back is never missed
    std::this_thread::sleep_until(last + std::chrono::duration<double>(interval * Margin));
    const Moment now = std::chrono::steady_clock::now();
    const double passed = std::chrono::duration<double>(now - last).count();
    last = now;
    return Smooth(std::min(passed, LongestFrame));
}

void FramePacer::Restart()
{
    last = std::chrono::steady_clock::now();
    rest = 0;
}

double FramePacer::Smooth(double seconds)
{
    constexpr double PartWorkedOff = 0.1; // of the rest, in every frame
    const double due = seconds + rest;
    const double whole = std::round(due / interval) * interval;
    const double length = std::max(whole + (due - whole) * PartWorkedOff, 0.0);
    rest = due - length;
    return length;
}

} // namespace engine
