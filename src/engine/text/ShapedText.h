#pragma once

#include "engine/text/Font.h"
#include "engine/text/TextTags.h"
#include "engine/types/Vector.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One drawn sign. Lengths are fractions of the font size, so that a text is
/// shaped once for all sizes.
struct ShapedGlyph {
    std::uint32_t number = 0; ///< in its font
    int font = 0; ///< in `ShapedText::fonts`; none (-1) for an empty place
    int letter = 0; ///< the first letter it stands for
    float advance = 0;
    Vector2 offset;
};

/// A text as signs of fonts, from left to right: letters joined, marks placed,
/// each from the first font that has it.
struct ShapedText {
    struct FontUse {
        Ref<Font> font;
        float embolden = 0;
    };

    StyledText text;
    std::vector<ShapedGlyph> glyphs; ///< line breaks have none
    std::vector<FontUse> fonts;
    std::vector<bool> mayBreak; ///< whether a line may begin with this letter
    /// Of the main font; fractions of the size.
    float ascent = 0.8f, descent = 0.2f, capHeight = 0.7f;

    static ShapedText Make(std::string_view text, bool hasTags, std::string_view fontChain);
    /// Whether the letters from `first` up to `end` are a sentence that is read from the right.
    bool RunsLeft(std::size_t first, std::size_t end) const;
};

} // namespace engine
