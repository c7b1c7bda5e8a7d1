#pragma once

#include "engine/types/Vector.h"

#include <optional>
#include <string_view>

namespace engine {

class Json;

/// The look of the interface by name, from the shipped "theme" file: colours,
/// text styles and frames. Data says "accent" and the theme says which red that is.
class Theme {
public:
    static std::optional<Color> FindColor(std::string_view name);
    /// The members of a text style, or a null value.
    static const Json& TextStyle(std::string_view name);
};

} // namespace engine
