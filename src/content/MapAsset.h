#pragma once

#include "content/AssetPicture.h"
#include "content/DownloadSet.h"
#include "engine/types/Vector.h"

namespace vistoro {

/// All files that a map's Find-it level needs, and the map's thumbnail. They come from the
/// registry, by map:
///
///     if (const auto files = ResourceSubstitutionManager::Instance().GetMapAsset(mapId)) {
///         files->SetDownLoadAllAssetComplete({ this, &MapCard::ShowReady });
///         files->TryDownLoadAssets();
///         files->GetThumbnailAsset({ this, &MapCard::ShowThumbnail });
///     }
class MapAsset : public DownloadSet {
public:
    MapAsset(File map, File scene, File adapter, File treasurePos, File thumbnail);

    LevelIndependentAssets& CurrentMapAsset() const { return *Files()[0]; }
    LevelIndependentAssets& CurrentSceneAsset() const { return *Files()[1]; }
    LevelIndependentAssets& CurrentAdapterAsset() const { return *Files()[2]; }
    LevelIndependentAssets& CurrentTreasurePosAsset() const { return *Files()[3]; }
    LevelIndependentAssets& CurrentThumbnailAsset() const { return *Files()[4]; }

    void TryDownLoadAssets(bool addToFirst = false);
    void SetDownLoadAllAssetComplete(engine::Action action) { SetCompleteAction(std::move(action)); }
    void GetThumbnailAsset(AssetPicture::Callback callback) { thumbnail.Get(std::move(callback)); }

private:
    AssetPicture thumbnail;
};

/// A map's level of pairs. Its picture and scene are those of the Find-it level: whoever
/// has played that one waits for two small files only.
class MatchAsset : public DownloadSet {
public:
    MatchAsset(File map, File scene, File adapter, File treasurePos)
        : DownloadSet({ std::move(map), std::move(scene), std::move(adapter), std::move(treasurePos) })
    {
    }

    LevelIndependentAssets& CurrentMapAsset() const { return *Files()[0]; }
    LevelIndependentAssets& CurrentSceneAsset() const { return *Files()[1]; }
    LevelIndependentAssets& MatchAdapterAsset() const { return *Files()[2]; }
    LevelIndependentAssets& MatchTreasurePosAsset() const { return *Files()[3]; }

    void TryDownLoadAssets() { QueueFiles(); }
    void SetDownLoadAllAssetComplete(engine::Action action) { SetCompleteAction(std::move(action)); }
};

/// A map's bonus level, and what its camera shows.
class CoinLevel : public DownloadSet {
public:
    CoinLevel(File map, File scene, File adapter)
        : DownloadSet({ std::move(map), std::move(scene), std::move(adapter) })
    {
    }

    float cameraSize = 0;
    engine::Vector2 cameraPos;

    const std::string& MapID() const { return MapId(); }
    LevelIndependentAssets& CurrentMapAsset() const { return *Files()[0]; }
    LevelIndependentAssets& CurrentSceneAsset() const { return *Files()[1]; }
    LevelIndependentAssets& CoinAdapterAsset() const { return *Files()[2]; }

    void TryDownLoad() { QueueFiles(); }
    void SetAssetSaveCompleteAction(engine::Action action) { SetCompleteAction(std::move(action)); }
};

} // namespace vistoro
