#pragma once

#include "engine/json/Json.h"

#include <array>
#include <string>

namespace contentpack {

/// The light or the season in which a place is drawn: changes the colours of its sources before
/// anything is drawn with them, so all parts of the picture still fit together.
class Light {
public:
    Light() = default; ///< as the sources say
    /// "light" of a place.json; maps/README.md names its settings.
    explicit Light(const engine::Json& settings);

    /// Less of it, for what must be found in it.
    Light Weaker() const;
    /// Replaces all colours such as #5FA95A in the text of a drawing.
    std::string On(std::string text) const;

private:
    using Colour = std::array<double, 3>; ///< 0 to 1

    Colour On(Colour colour) const;
    static Colour Read(const engine::Json& settings, const char* name, Colour otherwise);

    bool isPlain = true, turnsLeaves = false;
    double share = 1;
    double vivid = 1;
    Colour tint {}, haze {}, leaves {};
};

} // namespace contentpack
