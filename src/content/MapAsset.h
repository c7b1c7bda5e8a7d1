#pragma once

#include "content/LevelIndependentAssets.h"

namespace vistoro {

/// All files that a map's Find-it level needs, and the map's thumbnail.
class MapAsset : public engine::Tracked {
public:
    explicit MapAsset(const std::string& mapId);

    const std::string& MapId() const { return currentMapAsset.MapId(); }
    const LevelIndependentAssets& CurrentMapAsset() const { return currentMapAsset; }
    const LevelIndependentAssets& CurrentSceneAsset() const { return currentSceneAsset; }
    const LevelIndependentAssets& CurrentAdapterAsset() const { return currentAdapterAsset; }
    const LevelIndependentAssets& CurrentTreasurePosAsset() const { return currentTreasurePosAsset; }
    const LevelIndependentAssets& CurrentThumbnailAsset() const { return currentThumbnailAsset; }
    bool IsAvailable() const; ///< all of them

private:
    LevelIndependentAssets currentMapAsset, currentSceneAsset, currentAdapterAsset, currentTreasurePosAsset,
        currentThumbnailAsset;
};

} // namespace vistoro
