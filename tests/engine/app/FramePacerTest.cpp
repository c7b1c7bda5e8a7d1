#include "engine/app/FramePacer.h"

#include <gtest/gtest.h>

#include <cmath>

namespace engine {
namespace {

constexpr double Interval = 1.0 / 60;

TEST(FramePacerTest, JitterNeverReachesTheGameAndNoTimeIsLost)
{
    FramePacer pacer(Interval);
    double real = 0, game = 0, shortest = 1, longest = 0;
    for (int frame = 0; frame < 6000; ++frame) {
        // The display is a little slower than it says, and the program wakes up to 3 ms off.
        const double seconds = Interval * 1.001 + 0.003 * std::sin(frame * 1.7) - 0.003 * std::sin((frame - 1) * 1.7);
        const double length = pacer.Smooth(seconds);
        real += seconds;
        game += length;
        shortest = std::min(shortest, length);
        longest = std::max(longest, length);
    }
    EXPECT_NEAR(game, real, Interval);
    EXPECT_GT(shortest, Interval * 0.95);
    EXPECT_LT(longest, Interval * 1.05);
}

TEST(FramePacerTest, AMissedRefreshCountsTwice)
{
    FramePacer pacer(Interval);
    pacer.Smooth(Interval);
    EXPECT_NEAR(pacer.Smooth(Interval * 2.04), Interval * 2, Interval * 0.02);
    EXPECT_NEAR(pacer.Smooth(Interval * 0.96), Interval, Interval * 0.02);
}

} // namespace
} // namespace engine
