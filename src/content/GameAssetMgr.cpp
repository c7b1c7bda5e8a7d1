#include "content/GameAssetMgr.h"

#include "core/GameLog.h"
#include "engine/assets/DataAsset.h"
#include "engine/render/Texture.h"
#include "engine/types/Type.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

using engine::Asset;
using engine::AssetLoad;
using engine::Assets;
using engine::AssetType;
using engine::Ref;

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
        for (const engine::AssetGroup& group : { configs, props }) {
            for (const AssetLoad& load : group.Loads()) {
                Keep(load);
            }
        }
    } catch (...) {
        GameLog::LogError(std::current_exception());
        FirebaseUtil::LogException(std::current_exception());
    }
    LogHandleDict();
    isCacheFinish = true;
}

Ref<Asset> GameAssetMgr::Loaded(const std::string& address) const
{
    const auto found = _handleDict.find(address);
    return found == _handleDict.end() ? Ref<Asset>() : found->second.Result();
}

Ref<Asset> GameAssetMgr::LoadNow(const std::string& address, AssetType type)
{
    if (const Ref<Asset> loaded = Loaded(address)) {
        return loaded;
    }
    const Ref<Asset> asset = Assets::LoadNow(address, type);
    if (asset) {
        Keep(Assets::Load(address, type)); // it is there already: this only holds it
    }
    return asset;
}

void GameAssetMgr::LoadLater(const std::string& address, AssetType type, AssetCallback callback)
{
    if (const Ref<Asset> loaded = Loaded(address)) {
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
                                           Keep(load);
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

void GameAssetMgr::LogHandleDict() const
{
    GameLog::Log(LogTag, "已经缓存资源列表：");
    for (const auto& [address, load] : _handleDict) {
        const Ref<Asset> asset = load.Result();
        GameLog::Log(LogTag, "缓存资源 key:" + address + ", value:" + (asset ? asset->Name() : ""));
    }
}

} // namespace vistoro
