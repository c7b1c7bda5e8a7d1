#pragma once

#include "engine/assets/FileWork.h"

#include <map>
#include <set>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

namespace engine {

class AssetShelf;

/// What a load that runs in the background still waits for, and what it has got.
struct LoadProgress {
    std::vector<std::shared_ptr<FileWork>> works; ///< kept until the load ends
    std::vector<Ref<Asset>> parts; ///< made on the way, such as the textures of a template's sprites
    std::vector<std::pair<const void*, AssetType>> seen;
    bool isReady = true;

    /// Whether this frame has time for it; otherwise the load goes on in the next one.
    bool MayMakeTexture(const FileWork& work);
};

/// One container and the assets made from it so far. An asset is made once; as long
/// as it exists everybody gets the same one.
class AssetShelf {
public:
    /// `home`: the bundle whose content this is; none for the shipped assets.
    explicit AssetShelf(std::shared_ptr<const Container> container, Ref<Bundle> home = {});

    const Manifest& Content() const { return container->GetManifest(); }
    bool Has(std::string_view name, AssetType type) const { return Find(name, type) != nullptr; }
    bool HasAny(std::string_view name) const { return items.find(std::string(name)) != items.end(); }
    /// The names of this type that carry any of the labels, in file order; no labels: all.
    std::vector<std::string> List(AssetType type, const std::vector<std::string>& labels) const;
    /// The asset, made in place if need be. None, with an error line, when its file
    /// is damaged; none without one when the name is unknown.
    Ref<Asset> Get(std::string_view name, AssetType type);
    /// Goes on with everything that can be done without blocking the frame. When
    /// nothing is left, `Get` answers at once.
    void Prepare(std::string_view name, AssetType type, LoadProgress& progress);
    /// Destroys everything made from here.
    void DestroyAssets();

private:
    /// What an address stands for: an entry, or one of the sprites of an atlas.
    struct Item {
        const AssetEntry* entry;
        const SpriteEntry* sprite;
        std::map<AssetType, std::uint64_t> made; ///< numbers of the assets
        std::set<AssetType> beingMade;
    };

    Item* Find(std::string_view name, AssetType type);
    const Item* Find(std::string_view name, AssetType type) const
    {
        return const_cast<AssetShelf*>(this)->Find(name, type);
    }
    static bool Serves(const Item& item, AssetType type);

    std::shared_ptr<FileWork> Work(const std::string& file, FileWork::Kind kind);
    /// The finished work for this file; none, with an error line, when it failed.
    std::shared_ptr<FileWork> Finished(const std::string& file, FileWork::Kind kind);
    void Hold(const Ref<Asset>& asset);
    static Ref<Asset> Made(const Item& item, AssetType type);
    Ref<Asset> Make(Item& item, AssetType type);
    Ref<Asset> MakeSprite(Item& item);
    Ref<Asset> MakeAtlas(const Item& item);
    Ref<Asset> MakeTexture(const Item& item);
    Ref<Asset> MakeFromText(const Item& item, AssetType type);
    Ref<Texture> Page(const std::string& file);

    /// The work for this file once it is done; none before.
    std::shared_ptr<FileWork> PrepareFile(const std::string& file, FileWork::Kind kind, LoadProgress& progress);
    void PreparePage(const std::string& file, LoadProgress& progress);
    void PrepareNamed(const Json& data, LoadProgress& progress);

    std::shared_ptr<const Container> container;
    Ref<Bundle> home;
    std::vector<Ref<Asset>> held; ///< what was made from a bundle stays as long as the bundle
    std::unordered_map<std::string, std::vector<Item>> items;
    std::unordered_map<std::string, std::uint64_t> pages; ///< textures of atlases, by file
    std::unordered_map<std::string, std::weak_ptr<FileWork>> works;
    std::unordered_set<std::string> damaged; ///< keys of works that have failed: each is tried and logged once
};

} // namespace engine
