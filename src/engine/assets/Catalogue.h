#pragma once

#include "engine/assets/AssetShelf.h"

namespace engine {

/// The shelves of the shipped assets, and what all shelves share. For the
/// module's own sources.
class Catalogue {
public:
    /// Where this asset lies: in the bundle, if one is given and has it, or among
    /// the shipped ones. Null when nobody has it.
    static AssetShelf* ShelfWith(std::string_view name, AssetType type, const Ref<Bundle>& home = {});
    static const std::vector<std::unique_ptr<AssetShelf>>& Shelves();

    /// Whether another texture of so many pixels may be made in this frame. Each one
    /// goes over to the drawing device, which takes milliseconds for a large one.
    static bool HasTimeForTexture(std::int64_t pixels);
};

} // namespace engine
