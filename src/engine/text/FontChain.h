#pragma once

#include "engine/text/Font.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Fonts in the order in which they are asked for a letter, so that every
/// language finds its own. The shipped data "fonts" lists the chains; a text
/// style names one. A font is loaded when the first letter needs it.
class FontChain {
public:
    struct Link {
        Ref<Font> font; ///< empty until it is needed
        std::string file; ///< the asset's address
        int onlyScript = -1; ///< takes part for the letters of one script alone
        float embolden = 0; ///< of a font without a bold file, as a fraction of the size
        bool isMissing = false;
    };

    /// The chain of this name; the regular one, with one warning, when there is none.
    static FontChain& Named(std::string_view name);
    /// Takes the chains from this text in place of the shipped data.
    static void Use(std::string_view json);

    /// The first link that has all of these letters; the first one of all when
    /// none has, so that a box shows what is missing. Null without any font.
    const Link* For(std::u32string_view letters);
    /// The link that gives lines their height.
    const Link* Main() { return For(U"x"); }

private:
    friend struct FontState;
    bool Load(Link& link);

    std::vector<Link> links;
};

} // namespace engine
