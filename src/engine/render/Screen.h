#pragma once

#include "engine/types/Callback.h"
#include "engine/types/Vector.h"

namespace engine {

/// The game area within the window, in pixels; its origin is the lower left. A
/// window wider than 0.65 of its height gets bars at its sides.
class Screen {
public:
    static int Width();
    static int Height();
    static Vector2 Size() { return { static_cast<float>(Width()), static_cast<float>(Height()) }; }
    static Rect SafeArea(); ///< free of notches and rounded corners
    /// As a finger measures; a screen that doesn't tell its size counts as a usual phone's.
    static float PixelsPerCentimetre();
    static Event<>& Resized();

    static void SetWindowSize(int width, int height); ///< also without a window
    static int WindowWidth(); ///< both bars included
    static int BarWidth(); ///< of the bar on the left
};

} // namespace engine
