#pragma once

#include "engine/text/ShapedText.h"

namespace engine {

/// What decides where the signs of a text go.
struct LayoutWish {
    float size = 0; ///< of the font
    float tagScale = 1; ///< for the sizes that tags name; less than 1 when the label had to shrink
    float width = 0; ///< lines are broken to fit; 0: never
    float lineSpacing = 1;
    bool isBalanced = false; ///< lines of about one length, rather than a last one with a single word

    bool operator==(const LayoutWish&) const = default;
};

/// A shaped text in lines. It begins at the top left, (0, 0), and goes down.
struct TextLayout {
    struct Line {
        std::size_t firstGlyph = 0, endGlyph = 0;
        std::size_t firstLetter = 0, endLetter = 0;
        float left = 0; ///< of the first visible sign, before alignment
        float width = 0; ///< without the spaces at its ends
        float baseline = 0;
        float top = 0, height = 0;
    };

    std::vector<Line> lines;
    Vector2 size;
    bool hasBrokenWord = false; ///< a word was longer than a line

    static TextLayout Make(const ShapedText& shaped, const LayoutWish& wish);
    /// The font size of a letter.
    static float SizeAt(const ShapedText& shaped, std::size_t letter, const LayoutWish& wish);
};

} // namespace engine
