#pragma once

#include "engine/render/Painter.h"

#include <ostream>

namespace engine::test {

/// A colour as the screen shows it.
struct Tone {
    int r = 0, g = 0, b = 0;

    bool operator==(const Tone&) const = default;
    friend void PrintTo(const Tone& tone, std::ostream* out)
    {
        *out << "(" << tone.r << ", " << tone.g << ", " << tone.b << ")";
    }
};

inline constexpr Tone Black { 0, 0, 0 }, White { 255, 255, 255 }, Red { 255, 0, 0 }, Green { 0, 255, 0 },
    Blue { 0, 0, 255 };

/// `x` and `y` count from the top left.
inline Tone ToneAt(const Pixels& picture, int x, int y)
{
    const std::uint8_t* pixel = &picture.rgba.at((static_cast<std::size_t>(y) * picture.width + x) * 4);
    return { pixel[0], pixel[1], pixel[2] };
}

inline Pixels Plain(Tone tone, int width = 100, int height = 100, int alpha = 255)
{
    Pixels pixels { width, height, {} };
    for (int i = 0; i < width * height; ++i) {
        for (const int part : { tone.r, tone.g, tone.b, alpha }) {
            pixels.rgba.push_back(static_cast<std::uint8_t>(part));
        }
    }
    return pixels;
}

} // namespace engine::test
