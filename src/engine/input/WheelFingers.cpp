#include "engine/input/WheelFingers.h"

#include "engine/input/TouchFeed.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr TouchFeed::Source Left { TouchFeed::Source::Wheel, 0 }, Right { TouchFeed::Source::Wheel, 1 };

// As parts of the screen's height.
constexpr float StartDistance = 0.25f, SmallestDistance = 0.08f, LargestDistance = 0.7f;
constexpr float ChangePerLine = 0.04f;

} // namespace

void WheelFingers::Turn(Vector2 position, float lines)
{
    if (state == State::Up) {
        center = position;
    }
    wantedChange += lines * ChangePerLine * Screen::Size().y;
}

void WheelFingers::Place() const
{
    const Vector2 half { distance / 2, 0 };
    TouchFeed::Move(Left, center - half);
    TouchFeed::Move(Right, center + half);
}

void WheelFingers::Advance(float seconds, bool isScreenTaken)
{
    constexpr float LongestRest = 0.15f, SmallestStep = 8; // seconds; pixels
    const float height = Screen::Size().y;
    switch (state) {
    case State::Up:
        if (isScreenTaken) {
            wantedChange = 0;
        } else if (wantedChange != 0) {
            distance = StartDistance * height;
            TouchFeed::Down(Left, center - Vector2 { distance / 2, 0 });
            TouchFeed::Down(Right, center + Vector2 { distance / 2, 0 });
            restTime = 0;
            state = State::Down;
        }
        break;
    case State::Down: {
        // Half of what is left in each frame looks smooth.
        const float wanted = distance + (std::abs(wantedChange) < SmallestStep ? wantedChange : wantedChange / 2);
        const float next = std::clamp(wanted, SmallestDistance * height, LargestDistance * height);
        const bool isAtItsEnd = wantedChange != 0 && next == distance; // the rest takes another grip
        restTime = wantedChange == 0 ? restTime + seconds : 0;
        if (isScreenTaken || isAtItsEnd || restTime >= LongestRest) {
            TouchFeed::Up(Left);
            TouchFeed::Up(Right);
            state = State::Lifted;
        } else {
            wantedChange -= next - distance;
            if (std::abs(wantedChange) < 0.5f) { // pixels
                wantedChange = 0;
            }
            distance = next;
            Place();
        }
        break;
    }
    case State::Lifted: // one frame without fingers parts two gestures
        state = State::Up;
        break;
    }
}

} // namespace engine
