#pragma once

#include "engine/assets/Assets.h"

#include <cstdint>
#include <span>

namespace engine {

struct BundleFiles;

/// A container of assets in one file: texts, images, atlases, templates, scenes.
/// Data only. Bundles may come from the network, so damaged or hostile input is
/// an ordinary "none".
class Bundle : public Asset {
public:
    ~Bundle() override;

    /// Empty when the data is no sound bundle.
    static Ref<Bundle> FromMemory(std::vector<std::uint8_t> data, std::string source);
    static Ref<Bundle> FromFile(const std::string& path, std::int64_t offset = 0);

    /// Made on first use and kept until the bundle unloads it. None when missing.
    Ref<Asset> Find(std::string_view name, AssetType type);
    template <class A> Ref<A> Find(std::string_view name)
    {
        return dynamic_cast<A*>(Find(name, Assets::TypeFor<A>()).Get());
    }
    bool Contains(std::string_view name) const;
    std::vector<Ref<Asset>> All(AssetType type); ///< in file order
    std::vector<std::string> SceneNames() const;

    /// Closes the bundle; with `assets`, everything loaded from it is gone for all holders.
    static void Unload(const Ref<Bundle>& bundle, bool assets);

private:
    Bundle();
    std::unique_ptr<BundleFiles> files;
};

} // namespace engine
