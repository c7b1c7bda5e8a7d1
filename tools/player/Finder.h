#pragma once

#include "engine/scene/Object.h"
#include "engine/types/Vector.h"

#include <optional>
#include <string>
#include <string_view>

namespace player {

/// What a script can say about objects: by name, or by the end of a path where
/// names repeat ("Dialog/Yes"). A copy goes by the name of what it is a copy of.

/// The first one that a player would see, else the first active one.
engine::Ref<engine::Object> FindObject(std::string_view name);
/// The object of the first running component of this class.
engine::Ref<engine::Object> FindByClass(std::string_view className);

/// Active, not faded out, and on the screen.
bool IsVisible(const engine::Object& object);
/// The middle of what it shows, in pixels of the game area.
engine::Vector2 ScreenCenter(const engine::Object& object);
/// The text of the first label on or below it.
std::optional<std::string> TextOf(const engine::Object& object);

/// All objects with their places and texts, one a line.
std::string DescribeTree();

} // namespace player
