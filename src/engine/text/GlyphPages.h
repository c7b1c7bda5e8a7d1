#pragma once

#include "engine/render/Texture.h"
#include "engine/text/Font.h"

#include <cstdint>

namespace engine {

/// Which picture of a sign: drawn for exactly this size on the screen.
struct GlyphKey {
    const Font* font = nullptr;
    std::uint32_t glyph = 0;
    std::uint16_t size = 0; ///< quarters of a pixel
    std::uint16_t outline = 0; ///< quarters of a pixel around the sign; 0: the sign itself
    std::uint16_t embolden = 0; ///< quarters of a pixel
    std::uint8_t shift = 0; ///< to the right, quarters of a pixel

    bool operator==(const GlyphKey&) const = default;
};

/// A sign in a page: white, to be coloured by its corners.
struct GlyphPicture {
    Ref<Texture> page;
    Rect uv;
    Rect area; ///< pixels from the pen's place on the baseline, y up
    bool IsEmpty() const { return area.width == 0; }
};

/// Pictures of signs, drawn once and shared by all labels, on few large textures:
/// so most labels of a view are one call to the drawing library, and a counter
/// that changes draws nothing new.
class GlyphPages {
public:
    static const GlyphPicture& Find(const Ref<Font>& font, GlyphKey key);

    /// Clears the pages when too many have filled up. Between two frames; labels
    /// compare the generation and fetch their signs anew.
    static void BeginFrame();
    static int Generation();
};

} // namespace engine
