#pragma once

#include "engine/text/Font.h"

#include <string_view>

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct hb_font_t;

namespace engine {

/// An open font file, for the module's own sources. One library measures and
/// places the letters, the other one draws them.
struct Font::Face {
    ~Face();
    /// False when the file is no font.
    bool Open(std::vector<std::uint8_t> bytes);

    bool Has(char32_t letter) const;

    std::vector<std::uint8_t> file;
    std::shared_ptr<FT_LibraryRec_> library;
    FT_FaceRec_* drawing = nullptr; // owned
    hb_font_t* shaping = nullptr; // owned; it counts in units of the font's design
    float unitsPerSize = 1000; ///< how many of them make up the font's size
    float ascent = 0.8f, descent = 0.2f, capHeight = 0.7f; ///< fractions of the size
};

} // namespace engine
