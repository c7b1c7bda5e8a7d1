#include "engine/assets/AssetResolver.h"

#include "engine/app/Log.h"
#include "engine/assets/Catalogue.h"
#include "engine/ui/Theme.h"

namespace engine {

Tracked* AssetResolver::FindAsset(const std::string& name, const std::function<bool(Tracked*)>& accepts) const
{
    // A picture is meant as a sprite where either would do.
    for (const AssetType type : { AssetType::Sprite, AssetType::Template, AssetType::Sound, AssetType::Font,
             AssetType::Data, AssetType::Atlas, AssetType::Text, AssetType::Texture }) {
        if (AssetShelf* shelf = Catalogue::ShelfWith(name, type, home)) {
            if (const Ref<Asset> asset = shelf->Get(name, type); asset && accepts(asset.Get())) {
                return asset.Get();
            }
        }
    }
    return nullptr;
}

Tracked* AssetResolver::Resolve(const Json& data, const std::function<bool(Tracked*)>& accepts)
{
    const std::string name = data.ToText();
    Tracked* found = FindAsset(name, accepts);
    if (found == nullptr) {
        Report(data, "there is nothing fitting named '" + name + "'");
    }
    return found;
}

NamedAction AssetResolver::ResolveAction(const Json& data)
{
    Report(data, "there is no object to act on");
    return {};
}

std::optional<Color> AssetResolver::ResolveColor(std::string_view name)
{
    return Theme::FindColor(name);
}

void AssetResolver::Report(const Json& data, const std::string& message)
{
    Log::Error(data.Where() + ": " + message);
}

} // namespace engine
