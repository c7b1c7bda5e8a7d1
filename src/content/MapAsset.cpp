#include "content/MapAsset.h"

namespace vistoro {

MapAsset::MapAsset(const std::string& mapId)
    : currentMapAsset(mapId, "MapAsset"),
      currentSceneAsset(mapId, "SceneAsset"),
      currentAdapterAsset(mapId, "AdapterAsset"),
      currentTreasurePosAsset(mapId, "TreasurePosAsset.json"),
      currentThumbnailAsset(mapId, mapId + ".bundle")
{
}

bool MapAsset::IsAvailable() const
{
    return currentMapAsset.IsAvailable() && currentSceneAsset.IsAvailable() && currentAdapterAsset.IsAvailable()
        && currentTreasurePosAsset.IsAvailable() && currentThumbnailAsset.IsAvailable();
}

} // namespace vistoro
