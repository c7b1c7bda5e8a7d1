#pragma once

#include "content/AssetPicture.h"
#include "content/DownloadSet.h"

namespace vistoro {

/// A level of a challenge. Its files wait behind all others.
class ChallengeLevelResourceConfig : public DownloadSet {
public:
    ChallengeLevelResourceConfig(File map, File scene, File adapter, File thumbnail, std::string levelId);

    const std::string& LevelId() const { return levelId; }
    const std::string& MapID() const { return MapId(); }
    LevelIndependentAssets& Map() const { return *Files()[0]; }
    LevelIndependentAssets& Scene() const { return *Files()[1]; }
    LevelIndependentAssets& Adapter() const { return *Files()[2]; }
    LevelIndependentAssets& Thumbnail() const { return *Files()[3]; }

    void TryDownLoad() { QueueFiles(); }
    void GetThumbnailAsset(AssetPicture::Callback callback) { picture.Get(std::move(callback)); }

private:
    std::string levelId;
    AssetPicture picture; // the thumbnail, once it is loaded
};

} // namespace vistoro
