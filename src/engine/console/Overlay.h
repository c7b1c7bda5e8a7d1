#pragma once

#include "engine/types/Vector.h"

#include <string>

namespace engine {

/// What developers see above the game: the options console, the info pages and
/// single lines of text. Drawn with Dear ImGui, through our own painter.
class Overlay {
public:
    /// Draws one line in this frame. The rectangle is in pixels of the screen and,
    /// unlike everything else, counts from the top left; size is the height of the letters.
    static void ShowText(std::string text, const Rect& area, float size, const Color& color);

    static void TakeInput(); ///< step 1 of a frame, before anyone else looks at touches and keys
    static void Run(); ///< step 3: the panels react
    static void Draw(); ///< step 8, last of all
};

} // namespace engine
