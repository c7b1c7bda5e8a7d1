#pragma once

#include "engine/types/Ref.h"

#include <string>

namespace vistoro {

/// One file that a level needs: shipped with the game, or kept in the cache of what
/// was downloaded.
class LevelIndependentAssets : public engine::Tracked {
public:
    LevelIndependentAssets(std::string mapId, std::string assetID);

    const std::string& MapId() const { return mapId; }
    const std::string& AssetID() const { return assetID; }
    bool IsPackageAsset() const { return isPackageAsset; }
    bool IsAvailable() const; ///< can be used now
    std::string UsablePath() const; ///< where to read it

private:
    std::string LocalPath() const;

    std::string mapId, assetID;
    bool isPackageAsset = false;
};

} // namespace vistoro
