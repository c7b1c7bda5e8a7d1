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
};

} // namespace engine
