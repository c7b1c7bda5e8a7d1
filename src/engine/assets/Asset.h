#pragma once

#include "engine/types/Ref.h"

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

/// Something that is loaded or made once and used by many: a texture, a sprite,
/// a sound, a template. The engine owns it. It lives until it is destroyed, its
/// bundle unloads it, or `Assets::ReleaseUnused` finds that no reference holds it.
class Asset : public Tracked {
public:
    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }

private:
    friend class KeptAssets;

    std::string name;
    std::uint64_t number = 0; ///< never given twice in a run; 0: not handed to the engine yet
};

/// Hands a newly made asset to the engine.
void KeepAsset(std::unique_ptr<Asset> asset);
template <class A> Ref<A> KeepAsset(std::unique_ptr<A> asset)
{
    Ref<A> ref(asset.get());
    KeepAsset(std::unique_ptr<Asset>(std::move(asset)));
    return ref;
}
/// Frees the asset now; every reference to it turns empty.
void DestroyAsset(const Ref<Asset>& asset);

} // namespace engine
