#pragma once

#include "engine/assets/Asset.h"

#include <unordered_map>

namespace engine {

/// The owner of all assets of a run. An asset has a number, by which whoever
/// made it finds it again without holding it. For the module's own sources.
class KeptAssets {
public:
    static std::uint64_t Keep(std::unique_ptr<Asset> asset);
    static std::uint64_t NumberOf(const Asset& asset) { return asset.number; }
    static Ref<Asset> Find(std::uint64_t number); ///< empty once it is gone
    static void Destroy(std::uint64_t number);
    static void DestroyUnheld();

private:
    std::unordered_map<std::uint64_t, std::unique_ptr<Asset>> assets;
    std::uint64_t last = 0;
};

} // namespace engine
