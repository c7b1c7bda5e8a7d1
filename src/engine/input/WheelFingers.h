#pragma once

#include "engine/types/Vector.h"

namespace engine {

/// Turns the wheel into two fingers that spread or close around the pointer, so that
/// whatever zooms by touch also zooms by wheel.
class WheelFingers {
public:
    void Turn(Vector2 position, float lines);
    /// Moves the fingers by one frame. They lift when the wheel rests or when a real
    /// finger wants the screen for itself.
    void Advance(float seconds, bool isScreenTaken);
    /// Where the pointer is. What lies there gets both fingers, however far they are apart.
    const Vector2& Center() const { return center; }

private:
    enum class State { Up, Down, Lifted };

    void Place() const;

    State state = State::Up;
    Vector2 center;
    float distance = 0; // between the two, in pixels
    float wantedChange = 0; // of the distance
    float restTime = 0;
};

} // namespace engine
