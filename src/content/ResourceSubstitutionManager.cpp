#include "content/ResourceSubstitutionManager.h"

#include "data/AllConfigManager.h"
#include "engine/app/Log.h"

namespace vistoro {

engine::Ref<MapAsset> ResourceSubstitutionManager::GetMapAsset(const std::string& mapId)
{
    if (mapId.empty()) {
        engine::Log::Warning("mapId is null");
        return {};
    }
    const auto isListed = [&](const std::shared_ptr<const MainConfige>& maps) {
        return maps != nullptr && maps->GetLevelIndex(mapId) >= 0;
    };
    if (!isListed(AllConfigManager::NormalConfige()) && !isListed(AllConfigManager::PremiumConfige())) {
        engine::Log::Error(mapId + "的对象没有");
        return {};
    }
    std::unique_ptr<MapAsset>& asset = mapAssets[mapId];
    if (asset == nullptr) {
        asset = std::make_unique<MapAsset>(mapId);
    }
    return asset.get();
}

} // namespace vistoro
