#pragma once

#include "engine/input/Touches.h"

#include <cstdint>

namespace engine {

/// Where the fingers in `Touches` come from: the window's events and scripts put in
/// what happens at any moment, and once a frame all of it becomes the list of touches.
///
/// Nothing is lost in between. A finger that goes down and up between two frames
/// shows up once, as ended. What does not fit into one frame waits for the next: a
/// further down of the same finger, and the up of a finger that has moved, so that
/// a quick flick is never taken for a tap.
class TouchFeed {
public:
    struct Source {
        enum Kind { Mouse, Screen, Script, Wheel } kind = Mouse;
        std::int64_t number = 0; ///< which finger, by its device's own count
        bool operator==(const Source&) const = default;
    };

    static void Down(Source source, Vector2 position);
    static void Move(Source source, Vector2 position);
    static void Up(Source source);
    static void Hover(Vector2 position); ///< the mouse, without a button

    /// The wheel, summed up until the interface asks for it.
    struct WheelTurn {
        Vector2 position;
        float lines = 0;
    };
    static void Turn(Vector2 position, float lines);
    static WheelTurn TakeTurn();
    /// No view scrolls there: two fingers spread, or close, around the pointer.
    static void Spread(const WheelTurn& turn);

    static void Settle(); ///< step 1 of a frame
    /// The touches of this frame are not for the game: `Touches` shows none of them.
    static void Withhold();
};

} // namespace engine
