#pragma once

#include "content/AssetPicture.h"
#include "content/DownloadSet.h"

namespace vistoro {

/// A Where-is level: a map, what all these levels share, and what is its own.
class WhereIsAsset : public DownloadSet {
public:
    WhereIsAsset(File map, File scene, File whereIsBase, File whereIsAdapter);

    LevelIndependentAssets& Map() const { return *Files()[0]; }
    LevelIndependentAssets& Scene() const { return *Files()[1]; }
    LevelIndependentAssets& WhereIsBase() const { return *Files()[2]; }
    LevelIndependentAssets& WhereIsAdapter() const { return *Files()[3]; }

    void TryDownLoad() { QueueFiles(); }
};

/// One of the cards that Where-is levels win: a picture, downloaded on its own.
class WhereIsCardAsset : public engine::Tracked {
public:
    using File = engine::Ref<LevelIndependentAssets>;
    WhereIsCardAsset(std::string cardName, File car);

    const std::string& CardName() const { return cardName; }
    LevelIndependentAssets& Car() const { return *car; }

    bool IsAvailable() const { return thumbnail.IsLoaded() || car->IsAvailable(); }
    float DownLoadProgress() const { return thumbnail.IsLoaded() ? 1 : car->DownLoadProgress(); }
    void TryDownLoad();
    void TryMoveFirst() { car->TryMoveFirst(); }

    void GetThumbnailAsset(AssetPicture::Callback callback) { thumbnail.Get(std::move(callback)); }

    static void TryDownLoadAllShowWhereIsCardAsset(); ///< those that the player may win soon

private:
    std::string cardName;
    File car;
    AssetPicture thumbnail;
};

} // namespace vistoro
