#include "content/GameAssetMgr.h"

#include "content/DownloadCache.h"
#include "core/GameLog.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/DataAsset.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"
#include "engine/types/Type.h"
#include "services/FirebaseUtil.h"

#include <algorithm>

namespace vistoro {

using engine::Asset;
using engine::AssetLoad;
using engine::Assets;
using engine::AssetType;
using engine::Bundle;
using engine::Ref;
using engine::Texture;

namespace {

constexpr const char* LogTag = "GameAssetMgr";

std::string PropsAddress(PropsType propsType)
{
    switch (propsType) {
    case PropsType::Coin:
        return "Props/coin";
    case PropsType::Magnifier:
        return "Props/hint";
    case PropsType::Hourglasses:
        return "Props/hourglass";
    case PropsType::Battery:
        return "Props/battery";
    case PropsType::Compass:
        return "Props/Store_ic_compass_01_props";
    }
    throw engine::ArgumentFailure("propsType:" + engine::EnumName(propsType), "propsType");
}

} // namespace

void GameAssetMgr::Describe(engine::Type<GameAssetMgr>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::CreateOnNewSceneObject));
}

void GameAssetMgr::Initialize()
{
    StartRoutine(InitCache());
}

engine::Task<> GameAssetMgr::InitCache()
{
    try {
        const engine::AssetGroup configs = Assets::LoadAll(AssetType::Data, { "gameconfigs" });
        const engine::AssetGroup props = Assets::LoadAll(AssetType::Sprite, { "props" });
        co_await configs;
        co_await props;
        for (const auto& [group, type] : { std::pair(configs, AssetType::Data), std::pair(props, AssetType::Sprite) }) {
            for (const AssetLoad& load : group.Loads()) {
                Keep(load, type);
            }
        }
    } catch (...) {
        GameLog::LogError(std::current_exception());
        FirebaseUtil::LogException(std::current_exception());
    }
    LogHandleDict();
    isCacheFinish = true;
}

Ref<Asset> GameAssetMgr::Loaded(const Key& key) const
{
    const auto found = _handleDict.find(key);
    return found == _handleDict.end() ? Ref<Asset>() : found->second.Result();
}

Ref<Asset> GameAssetMgr::LoadNow(const std::string& address, AssetType type)
{
    if (const Ref<Asset> loaded = Loaded({ address, type })) {
        return loaded;
    }
    const Ref<Asset> asset = Assets::LoadNow(address, type);
    if (asset) {
        Keep(Assets::Load(address, type), type); // it is there already: this only holds it
    }
    return asset;
}

void GameAssetMgr::LoadLater(const std::string& address, AssetType type, AssetCallback callback)
{
    if (const Ref<Asset> loaded = Loaded({ address, type })) {
        callback(loaded);
        return;
    }
    Assets::Load(address, type).OnEnd({ this, [this, callback = std::move(callback), type](const AssetLoad& load) {
                                           if (!load.Succeeded()) {
                                               GameLog::LogError(LogTag,
                                                   "there is no " + engine::EnumName(type) + " '" + load.Address()
                                                       + "'");
                                               return;
                                           }
                                           Keep(load, type);
                                           callback(load.Result());
                                       } });
}

void GameAssetMgr::LoadSpriteAsync(const std::string& address, SpriteCallback callback)
{
    Instance()->LoadAssetAsync<engine::Sprite>(address, std::move(callback));
}

void GameAssetMgr::GetPropsSprite(PropsType propsType, SpriteCallback callback)
{
    LoadSpriteAsync(PropsAddress(propsType), std::move(callback));
}

void GameAssetMgr::ReleaseAsset(const std::string& address)
{
    std::erase_if(_handleDict, [&](const auto& handle) { return handle.first.first == address; });
}

void GameAssetMgr::LogHandleDict() const
{
    GameLog::Log(LogTag, "已经缓存资源列表：");
    for (const auto& [key, load] : _handleDict) {
        const Ref<Asset> asset = load.Result();
        GameLog::Log(LogTag, "缓存资源 key:" + key.first + ", value:" + (asset ? asset->Name() : ""));
    }
}

void GameAssetMgr::OnDestroy()
{
    UnloadAllKeyedAssets();
    UnloadAllABAssets();
}

Ref<Texture> GameAssetMgr::GetOrLoadTexture2D(const std::string& category, const std::string& filePath)
{
    if (category.empty() || filePath.empty()) {
        engine::Log::Error("[Texture2D] category or fileName is null or empty");
        return {};
    }
    Ref<Texture>& texture = texturesDict[category][filePath];
    if (texture) {
        GameLog::Log("[Texture2D] Get Texture2D from cache");
        return texture;
    }
    engine::Pixels pixels;
    try {
        pixels = engine::Pixels::Decode(engine::Files::ReadBytes(filePath), filePath);
    } catch (const engine::Failure& failure) {
        GameLog::LogError(failure.what());
    }
    return KeepTexture2D(category, filePath, std::move(pixels));
}

Ref<Texture> GameAssetMgr::KeepTexture2D(
    const std::string& category, const std::string& filePath, engine::Pixels pixels)
{
    if (pixels.IsEmpty()) {
        DownloadCache::Delete(filePath);
        GameLog::LogError(category + ", " + filePath + "加载缩略图资源为空");
        return {};
    }
    GameLog::Log("[Texture2D] Load Texture2D from " + filePath);
    return texturesDict[category][filePath] = Texture::Create(std::move(pixels), filePath);
}

void GameAssetMgr::AsyncGetOrLoadTexture2D(
    const std::string& category, const std::string& filePath, PictureCallback callback)
{
    if (texturesDict[category][filePath]) {
        callback(GetOrLoadTexture2D(category, filePath));
    } else {
        StartRoutine(LoadTexture2DSteps(category, filePath, std::move(callback)));
    }
}

engine::Task<> GameAssetMgr::LoadTexture2DSteps(std::string category, std::string file, PictureCallback callback)
{
    const int before = unloads;
    const auto pixels = std::make_shared<engine::Pixels>();
    const engine::OnThread decoding([=] { *pixels = engine::Pixels::Decode(engine::Files::ReadBytes(file), file); });
    try {
        co_await decoding;
    } catch (const engine::Failure& failure) {
        GameLog::LogError(failure.what());
    }
    const Ref<Texture> known = texturesDict[category][file]; // somebody else has loaded it at once
    const bool isWanted = unloads == before && !known;
    callback(isWanted ? KeepTexture2D(category, file, std::move(*pixels)) : known);
}

void GameAssetMgr::LoadShippedPicture(const std::string& category, const std::string& address, PictureCallback callback)
{
    const auto keep = [=, this](const Ref<Texture>& picture) {
        texturesDict[category][address] = picture;
        callback(picture);
    };
    LoadAssetAsync<Texture>(address, { this, keep });
}

void GameAssetMgr::UnloadAllTexture2D()
{
    engine::Log::Warning("[Texture2D] UnloadAllTexture2D");
    for (const auto& [category, textures] : std::exchange(texturesDict, {})) {
        for (const auto& [file, texture] : textures) {
            engine::DestroyAsset(texture);
        }
    }
}

Ref<Bundle> GameAssetMgr::LoadAssetBundle(
    const std::string& category, const std::string& abFilePath, std::int64_t offset)
{
    if (category.empty() || abFilePath.empty()) {
        engine::Log::Error("[Texture2D] category or abFilePath is null or empty");
        return {};
    }
    Ref<Bundle>& bundle = _loadedABDict[category][abFilePath];
    if (bundle) {
        GameLog::Log("[AssetBundle] Get AssetBundle from cache");
        return bundle;
    }
    bundle = Bundle::FromFile(abFilePath, offset);
    if (!bundle) {
        GameLog::LogError("ab is null, delete ab, restart download");
        DownloadCache::Delete(abFilePath);
    }
    return bundle;
}

Ref<Texture> GameAssetMgr::LoadAssetBundleThumbnail(const Ref<Bundle>& bundle)
{
    const std::vector<Ref<Asset>> textures = bundle ? bundle->All(AssetType::Texture) : std::vector<Ref<Asset>>();
    return textures.empty() ? Ref<Texture>() : dynamic_cast<Texture*>(textures.front().Get());
}

Ref<Texture> GameAssetMgr::LoadPicture(const std::string& category, const std::string& abFilePath)
{
    const Ref<Bundle> bundle = LoadAssetBundle(category, abFilePath, PictureOffset);
    Ref<Texture> picture = LoadAssetBundleThumbnail(bundle);
    if (bundle && !picture) {
        GameLog::LogError(category + ", " + abFilePath + "加载缩略图资源为空");
        UnloadAssetBundleAssetBundle(category, abFilePath, true);
        DownloadCache::Delete(abFilePath);
    }
    return picture;
}

void GameAssetMgr::LoadPictureLater(
    const std::string& category, const std::string& abFilePath, PictureCallback callback)
{
    StartRoutine(LoadPictureSteps(category, abFilePath, std::move(callback)));
}

engine::Task<> GameAssetMgr::LoadPictureSteps(std::string category, std::string file, PictureCallback callback)
{
    const int before = unloads;
    try {
        engine::Task<> preparing = PreparePicture(category, file);
        co_await preparing;
    } catch (const engine::Failure&) { // `LoadPicture` meets it again, and handles it
    }
    callback(unloads == before ? LoadPicture(category, file) : Ref<Texture>());
}

/// Leaves nothing for `LoadPicture` that takes time.
engine::Task<> GameAssetMgr::PreparePicture(std::string category, std::string file)
{
    const int before = unloads;
    Ref<Bundle> bundle = _loadedABDict[category][file];
    if (!bundle) {
        engine::Task<std::vector<std::uint8_t>> reading = engine::Files::ReadBytesLater(file);
        std::vector<std::uint8_t> bytes = co_await reading;
        bytes.erase(bytes.begin(), bytes.begin() + std::min<std::ptrdiff_t>(PictureOffset, std::ssize(bytes)));
        engine::Task<Ref<Bundle>> opening = Bundle::Load(std::move(bytes), file);
        bundle = co_await opening;
        Ref<Bundle>& known = _loadedABDict[category][file];
        if (unloads != before || known) { // given up, or somebody else has loaded it at once
            Bundle::Unload(bundle, true);
            co_return;
        }
        known = bundle;
    }
    if (bundle) {
        const engine::AssetGroup pictures = bundle->LoadAll(AssetType::Texture);
        co_await pictures;
    }
}

void GameAssetMgr::UnloadAssetBundleByCategory(const std::string& category)
{
    ++unloads;
    GameLog::LogWarning("[AssetBundle] UnloadAssetBundleByCategory category:" + category);
    for (const auto& [file, bundle] : std::exchange(_loadedABDict[category], {})) {
        Bundle::Unload(bundle, true);
    }
}

void GameAssetMgr::UnloadAssetBundleAssetBundle(
    const std::string& category, const std::string& abFilePath, bool unloadAllLoadedObjects)
{
    auto& bundles = _loadedABDict[category];
    if (const auto found = bundles.find(abFilePath); found != bundles.end()) {
        Bundle::Unload(found->second, unloadAllLoadedObjects);
        bundles.erase(found);
    }
}

void GameAssetMgr::UnloadAllABAssets()
{
    ++unloads;
    for (const auto& [category, bundles] : std::exchange(_loadedABDict, {})) {
        for (const auto& [file, bundle] : bundles) {
            Bundle::Unload(bundle, true);
        }
    }
    Assets::ReleaseUnused();
}

} // namespace vistoro
