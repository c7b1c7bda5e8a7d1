#pragma once

#include "core/ComponentSingleton.h"
#include "data/GameTypes.h"
#include "engine/assets/Assets.h"

#include <map>
#include <string>

namespace engine {
class Sprite;
}

namespace vistoro {

/// The shipped assets, by address. What was loaded once is kept until it is released,
/// and what every screen needs is loaded while the splash screen is up.
class GameAssetMgr : public ComponentSingleton<GameAssetMgr> {
public:
    static void Describe(engine::Type<GameAssetMgr>& type);

    void Initialize();
    bool IsCacheFinish() const { return isCacheFinish; } ///< also after a failure

    /// What is loaded already, or none.
    template <class A> static engine::Ref<A> GetAddressAsset(const std::string& address)
    {
        return dynamic_cast<A*>(Instance()->Loaded(address).Get());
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

    void ReleaseAsset(const std::string& address) { _handleDict.erase(address); }
    void UnloadAllKeyedAssets() { _handleDict.clear(); }
    void LogHandleDict() const;

    void OnDestroy() override { UnloadAllKeyedAssets(); }

private:
    using AssetCallback = engine::Callback<void(const engine::Ref<engine::Asset>&)>;
    engine::Ref<engine::Asset> Loaded(const std::string& address) const;
    engine::Ref<engine::Asset> LoadNow(const std::string& address, engine::AssetType type);
    void LoadLater(const std::string& address, engine::AssetType type, AssetCallback callback);
    void Keep(const engine::AssetLoad& load) { _handleDict.insert_or_assign(load.Address(), load); }
    engine::Task<> InitCache();

    std::map<std::string, engine::AssetLoad> _handleDict;
    bool isCacheFinish = false;
};

} // namespace vistoro
