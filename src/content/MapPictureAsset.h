#pragma once

#include "content/AssetPicture.h"
#include "content/DownloadSet.h"

namespace vistoro {

/// The whole picture of a map, which the player gets for finishing it. Large, so it is in
/// memory only while a screen shows it.
class MapPictureAsset : public DownloadSet {
public:
    explicit MapPictureAsset(File picture);

    LevelIndependentAssets& PictureAsset() const { return *Files().front(); }

    void TryDownLoadAssets(bool addToFirst = false);
    void SetDownLoadAllAssetComplete(engine::Action action) { SetCompleteAction(std::move(action)); }
    void GetPictureAsset(AssetPicture::Callback callback) { picture.Get(std::move(callback)); }
    void TryUnloadTexture2D() { picture.Unload(); }

private:
    AssetPicture picture;
};

} // namespace vistoro
