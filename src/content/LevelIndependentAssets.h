#pragma once

#include "content/ResourcesIndependentAssetsBase.h"

namespace vistoro {

/// One file that levels need: shipped with the game, or downloaded. All sets of files that
/// contain it share it, and so its download.
class LevelIndependentAssets : public ResourcesIndependentAssetsBase {
public:
    LevelIndependentAssets(std::string mapId, std::string assetID, FileCheck check);
    /// Once; later calls are ignored. Deletes copies of other generations.
    void Init(std::string url, std::string generation);

    const std::string& MapId() const { return mapId; }
    const std::string& AssetID() const { return assetID; }
    bool IsPackageAsset() const { return isPackageAsset; }

    void TryDelFile(); ///< the downloaded copy

    std::string LocalPath_on_generation() const override;
    std::string TaskID() const override { return mapId + "-" + assetID; }
    bool IsAvailable() const override;
    std::string UsablePath() const override;
    DownLoadTask::EDownLoadTaskType DownLoadTaskType() const override;

private:
    std::string mapId, assetID;
    std::string packagePath; // of a shipped one
    bool isPackageAsset = false;
    bool init = false;
};

} // namespace vistoro
