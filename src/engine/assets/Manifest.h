#pragma once

#include "engine/assets/Assets.h"
#include "engine/types/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A sprite cut from one of an atlas's pages.
struct SpriteEntry {
    std::string name; ///< within the atlas
    int page = 0;
    Rect area; ///< pixels from the page's top left
    Vector2 pivot { 0.5f, 0.5f };
    Vector4 border; ///< left, bottom, right, top
    float pixelsPerUnit = 100;
    std::vector<std::string> labels;
};

/// One asset of a container.
struct AssetEntry {
    AssetType type = AssetType::Text;
    std::string name;
    std::string file; ///< within the container; atlases have pages instead
    std::vector<std::string> labels;

    std::vector<std::string> pages; ///< the picture files of an atlas
    std::vector<SpriteEntry> sprites; ///< of an atlas
    /// How a picture of its own looks as a sprite.
    Vector2 pivot { 0.5f, 0.5f };
    float pixelsPerUnit = 100;
};

/// What a container says about itself: its name and its assets, in file order.
struct Manifest {
    static constexpr const char* FileName = "manifest.json";

    std::string name;
    std::vector<AssetEntry> assets;

    std::string Write() const;
    /// Raises `FormatFailure` for anything that does not make sense.
    static Manifest Read(std::string_view text);
};

} // namespace engine
