#pragma once

#include "engine/render/Texture.h"

#include <set>
#include <string>
#include <string_view>
#include <vector>

struct ImFontAtlas;

namespace engine {

/// The overlay's letters, Chinese ones included. Only those that have been asked
/// for are in the texture: all of them would take seconds and a texture of their own.
class OverlayFont {
public:
    OverlayFont();
    ~OverlayFont();
    OverlayFont(const OverlayFont&) = delete;
    OverlayFont& operator=(const OverlayFont&) = delete;

    /// Announces a text that will be shown. New letters arrive with the next frame.
    void Need(std::string_view text);
    /// Draws the letters anew when some are missing or the height has changed.
    void Update(ImFontAtlas& atlas, float height);
    const Ref<Texture>& GetTexture() const { return texture; }

private:
    std::vector<std::string> files; // the content of the font files, for the library
    std::set<unsigned> letters;
    std::vector<unsigned short> ranges; // what the library reads the letters from
    float height = 0;
    bool isMissingLetters = true;
    Ref<Texture> texture;
};

} // namespace engine
