#pragma once

#include "contentpack/Cache.h"
#include "engine/assets/Manifest.h"
#include "engine/render/Texture.h"

namespace contentpack {

/// Sprites packed into as few pages as fit. Around each sprite its edge is repeated,
/// so that no neighbour shines through when it is drawn scaled.
struct AtlasPages {
    std::vector<engine::SpriteEntry> sprites; ///< with page and area
    std::vector<engine::Pixels> pages;
};

AtlasPages PackAtlas(std::vector<engine::SpriteEntry> sprites, const std::vector<engine::Pixels>& pictures);

} // namespace contentpack
