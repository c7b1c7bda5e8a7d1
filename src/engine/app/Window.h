#pragma once

#include "engine/types/Vector.h"

#include <functional>
#include <string>

union SDL_Event;

namespace engine {

struct Pixels;

/// The program's window and the drawing device behind it. Without a window the
/// pictures are drawn off screen; a program that draws nothing has neither.
///
/// Only the engine's own modules that talk to the library look in here.
class Window {
public:
    static void Open(); ///< at the start of a program
    static void HandleEvents(); ///< step 1 of a frame
    static void Show(); ///< the drawn frame; the end of step 8
    static bool IsMinimised();
    static void WaitForEvents(); ///< a moment at most; handles what has come
    static double FrameInterval(); ///< seconds between frames on this display, 1/60 or less

    /// Sees every event of the library, the latest listener first; true keeps the
    /// event from the others.
    static void AddListener(std::function<bool(const SDL_Event&)> listener);
    /// From the library's window coordinates (y down) to pixels of the screen.
    static Vector2 ToScreen(float x, float y);

    /// For what must be said when there is no game to say it. Waits for the player to read it.
    static void ShowMessage(const std::string& title, const std::string& text);

    static void Resize(int width, int height); ///< in pixels; nothing without a window
    static void SetIcon(Pixels icon); ///< what taskbars show for it
};

} // namespace engine
