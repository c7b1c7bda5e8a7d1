#pragma once

#include "engine/types/Vector.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A tag that labels understand:
///
/// | tag | effect |
/// |---|---|
/// | `<b>...</b>` | bold |
/// | `<color=#RRGGBB[AA]>...</color>` | that colour; also a common name, or one of the theme |
/// | `<size=N>...</size>` | letters N units high |
/// | `<quad size=H width=F />` | an empty place, H high and F times as wide |
///
/// Values may stand in quotes. Everything else is no tag and shows as written.
struct TextTag {
    enum class Kind { Bold, Color, Size, Place };

    Kind kind = Kind::Bold;
    bool closes = false;
    std::size_t length = 0; ///< in letters, brackets included
    Color color;
    float size = 0;
    float widthFactor = 1;
};

/// "#RRGGBB", "#RRGGBBAA", a common colour or one of the theme.
std::optional<Color> FindTextColor(std::string_view text);

/// The tag at the beginning of the text, or none.
std::optional<TextTag> ReadTag(std::u32string_view text);

/// What the tags make of a stretch of text.
struct LetterStyle {
    bool isBold = false;
    std::optional<Color> color; ///< none: the label's
    float size = 0; ///< 0: the label's
    float widthFactor = 0; ///< of an empty place; 0 for letters

    bool operator==(const LetterStyle&) const = default;
};

/// A text without its tags: each letter with the number of its style.
struct StyledText {
    static constexpr char32_t Place = 0xFFFC; ///< stands for an empty place

    std::u32string letters;
    std::vector<int> styleOf;
    std::vector<LetterStyle> styles;

    static StyledText Read(std::string_view text, bool hasTags);
    const LetterStyle& StyleAt(std::size_t letter) const { return styles[styleOf[letter]]; }
};

} // namespace engine
