#include "player/Hand.h"

#include "engine/input/Touches.h"

#include <algorithm>

namespace player {

using engine::Touches;
using engine::Vector2;

namespace {

int FramesOf(double seconds)
{
    return std::max(2, static_cast<int>(seconds / Hand::FrameLength + 0.5));
}

} // namespace

void Hand::Wait(double seconds) const
{
    for (int frames = std::max(1, static_cast<int>(seconds / FrameLength + 0.5)); frames > 0; --frames) {
        step();
    }
}

void Hand::Tap(Vector2 place) const
{
    Hold(place, 3 * FrameLength);
}

void Hand::Hold(Vector2 place, double seconds) const
{
    Touches::ScriptDown(place);
    Wait(seconds);
    Touches::ScriptUp();
    Wait(2 * FrameLength);
}

void Hand::Drag(Vector2 from, Vector2 to, double seconds) const
{
    const int frames = FramesOf(seconds);
    Touches::ScriptDown(from);
    step();
    for (int i = 1; i <= frames; ++i) {
        Touches::ScriptMove(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
        step();
    }
    Touches::ScriptUp();
    step();
}

void Hand::Pinch(Vector2 middle, float from, float to, double seconds) const
{
    const int frames = FramesOf(seconds);
    const auto moveTo = [&](float distance, const auto& touch) {
        touch(middle - Vector2 { distance / 2, 0 }, 0);
        touch(middle + Vector2 { distance / 2, 0 }, 1);
        step();
    };
    moveTo(from, [](Vector2 place, int finger) { Touches::ScriptDown(place, finger); });
    for (int i = 1; i <= frames; ++i) {
        moveTo(from + (to - from) * static_cast<float>(i) / static_cast<float>(frames),
            [](Vector2 place, int finger) { Touches::ScriptMove(place, finger); });
    }
    Touches::ScriptUp(0);
    Touches::ScriptUp(1);
    step();
}

} // namespace player
