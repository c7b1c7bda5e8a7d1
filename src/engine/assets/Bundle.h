#pragma once

#include "engine/assets/Assets.h"
#include "engine/async/Task.h"

#include <cstdint>
#include <span>

namespace engine {

class AssetShelf;
class Container;

/// A container of assets in one file: texts, images, atlases, templates, scenes.
/// Data only. Bundles may come from the network, so damaged or hostile input is
/// an ordinary "none".
class Bundle : public Asset {
public:
    ~Bundle() override;

    /// Empty, with one error line that names the source, when the data is no sound
    /// bundle. Pictures are unpacked when they are asked for.
    static Ref<Bundle> FromMemory(std::vector<std::uint8_t> data, std::string source);
    static Ref<Bundle> FromFile(const std::string& path, std::int64_t offset = 0);
    /// The same off the main thread, for bundles that are used as a whole: damage anywhere in the
    /// data makes it none, instead of pictures that are missing later.
    static Task<Ref<Bundle>> Load(std::vector<std::uint8_t> data, std::string source);
    /// Reads the whole data once, since opening it finds only damage at its edges: a `Failure`
    /// for anything that isn't sound. Any thread.
    static void Check(std::vector<std::uint8_t> data);

    /// Made on first use and kept until the bundle unloads it. None when missing.
    Ref<Asset> Find(std::string_view name, AssetType type);
    template <class A> Ref<A> Find(std::string_view name)
    {
        return dynamic_cast<A*>(Find(name, Assets::TypeFor<A>()).Get());
    }
    /// The same without blocking a frame.
    AssetLoad Load(std::string name, AssetType type);
    template <class A> AssetLoad Load(std::string name) { return Load(std::move(name), Assets::TypeFor<A>()); }
    bool Contains(std::string_view name) const;
    std::vector<Ref<Asset>> All(AssetType type); ///< in file order
    AssetGroup LoadAll(AssetType type); ///< the same without blocking a frame
    std::vector<std::string> SceneNames() const;

    /// Closes the bundle; with `assets`, everything loaded from it is gone for all holders.
    static void Unload(const Ref<Bundle>& bundle, bool assets);

    AssetShelf& Shelf() const { return *shelf; } ///< for the module's own sources

private:
    Bundle();
    static Ref<Bundle> Open(std::shared_ptr<const Container> container);
    std::unique_ptr<AssetShelf> shelf;
};

} // namespace engine
