#pragma once

#include "core/ComponentSingleton.h"
#include "core/GameTypes.h"
#include "engine/assets/Assets.h"

#include <cstdint>
#include <map>
#include <string>

namespace engine {
class Bundle;
struct Pixels;
class Sprite;
class Texture;
} // namespace engine

namespace vistoro {

/// Shipped assets by address, and pictures from downloaded files. What was loaded once is
/// kept until somebody releases it, and what every screen needs is loaded while the splash
/// screen is up. Pictures are kept in categories, which screens give up as a whole.
class GameAssetMgr : public ComponentSingleton<GameAssetMgr> {
public:
    static void Describe(engine::Type<GameAssetMgr>& type);

    void Initialize();
    bool IsCacheFinish() const { return isCacheFinish; } ///< also after a failure

    /// What is loaded already, or none.
    template <class A> static engine::Ref<A> GetAddressAsset(const std::string& address)
    {
        return dynamic_cast<A*>(Instance()->Loaded({ address, engine::Assets::TypeFor<A>() }).Get());
    }
    /// Blocking; none when it is missing.
    template <class A> engine::Ref<A> LoadAsset(const std::string& address)
    {
        return dynamic_cast<A*>(LoadNow(address, engine::Assets::TypeFor<A>()).Get());
    }
    /// The callback never comes when the asset is missing.
    template <class A>
    void LoadAssetAsync(const std::string& address, engine::Callback<void(const engine::Ref<A>&)> callback)
    {
        LoadLater(address, engine::Assets::TypeFor<A>(),
            [callback = std::move(callback)](const auto& asset) { callback(dynamic_cast<A*>(asset.Get())); });
    }

    using SpriteCallback = engine::Callback<void(const engine::Ref<engine::Sprite>&)>;
    static void LoadSpriteAsync(const std::string& address, SpriteCallback callback);
    static void GetPropsSprite(PropsType propsType, SpriteCallback callback);

    void ReleaseAsset(const std::string& address); ///< in all its forms
    void UnloadAllKeyedAssets() { _handleDict.clear(); }
    void LogHandleDict() const;

    // Pictures in plain image files. A file that can't be read is deleted, so that it is
    // downloaded again.

    engine::Ref<engine::Texture> GetOrLoadTexture2D(const std::string& category, const std::string& filePath);
    /// The same without blocking a frame. The answer is none, too, when all were unloaded meanwhile.
    using PictureCallback = engine::Callback<void(const engine::Ref<engine::Texture>&)>;
    void AsyncGetOrLoadTexture2D(const std::string& category, const std::string& filePath, PictureCallback callback);
    /// One that ships with the game. `UnloadAllTexture2D` unloads it, too.
    void LoadShippedPicture(const std::string& category, const std::string& address, PictureCallback callback);
    void UnloadAllTexture2D();

    // Bundles that hold one picture. Here too a damaged file is deleted.

    static constexpr std::int64_t PictureOffset = 32; ///< bytes before the bundle that nobody reads

    /// The picture in such a file. None when there is none in it.
    engine::Ref<engine::Texture> LoadPicture(const std::string& category, const std::string& abFilePath);
    /// The same without blocking a frame. The answer is none, too, when its category was given up meanwhile.
    void LoadPictureLater(const std::string& category, const std::string& abFilePath, PictureCallback callback);
    engine::Ref<engine::Bundle> LoadAssetBundle(
        const std::string& category, const std::string& abFilePath, std::int64_t offset);
    static engine::Ref<engine::Texture> LoadAssetBundleThumbnail(const engine::Ref<engine::Bundle>& bundle);
    void UnloadAssetBundleByCategory(const std::string& category);
    void UnloadAssetBundleAssetBundle(
        const std::string& category, const std::string& abFilePath, bool unloadAllLoadedObjects);
    void UnloadAllABAssets(); ///< and everything else that nothing uses

    void OnDestroy() override;

private:
    using AssetCallback = engine::Callback<void(const engine::Ref<engine::Asset>&)>;
    using Key = std::pair<std::string, engine::AssetType>; // an address may stand for a sprite and a texture
    engine::Ref<engine::Asset> Loaded(const Key& key) const;
    engine::Ref<engine::Asset> LoadNow(const std::string& address, engine::AssetType type);
    void LoadLater(const std::string& address, engine::AssetType type, AssetCallback callback);
    void Keep(const engine::AssetLoad& load, engine::AssetType type)
    {
        _handleDict.insert_or_assign({ load.Address(), type }, load);
    }
    engine::Task<> InitCache();
    engine::Ref<engine::Texture> KeepTexture2D(
        const std::string& category, const std::string& filePath, engine::Pixels pixels);
    engine::Task<> LoadTexture2DSteps(std::string category, std::string file, PictureCallback callback);
    engine::Task<> LoadPictureSteps(std::string category, std::string file, PictureCallback callback);
    engine::Task<> PreparePicture(std::string category, std::string file);

    std::map<Key, engine::AssetLoad> _handleDict;
    // By category and file.
    std::map<std::string, std::map<std::string, engine::Ref<engine::Texture>>> texturesDict;
    std::map<std::string, std::map<std::string, engine::Ref<engine::Bundle>>> _loadedABDict;
    int unloads = 0; // of whole categories: loads that began before are over
    bool isCacheFinish = false;
};

} // namespace vistoro
