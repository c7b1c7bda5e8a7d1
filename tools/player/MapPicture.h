#pragma once

#include "player/Hand.h"

#include <string>

namespace player {

/// Opens a map's picture with its hidden things, all of it in sight and nothing in front.
void OpenMapPicture(const Hand& hand, const std::string& map);

/// Moves the level camera; `size` is half the visible height in world units.
void MoveCamera(engine::Vector2 position, float size);

} // namespace player
