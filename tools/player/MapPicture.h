#pragma once

#include "engine/types/Vector.h"

#include <string>

namespace engine {
class App;
}

namespace player {

/// Opens a map's picture with its hidden things, seen as a whole, in a program that shows
/// nothing else. A map that did not ship is downloaded first.
void OpenMapPicture(engine::App& app, const std::string& map);

/// Moves the level camera; `size` is half the visible height in world units.
void MoveCamera(engine::Vector2 position, float size);

} // namespace player
