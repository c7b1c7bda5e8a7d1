#include "content/MapAsset.h"

#include "core/GameDefine.h"

namespace vistoro {

MapAsset::MapAsset(File map, File scene, File adapter, File treasurePos, File thumbnail)
    : DownloadSet({ std::move(map), std::move(scene), std::move(adapter), std::move(treasurePos) }, thumbnail),
      thumbnail(thumbnail, GameDefine::ABCategory_MainThumbnail)
{
}

void MapAsset::TryDownLoadAssets(bool addToFirst)
{
    QueueFiles();
    if (addToFirst) {
        TryMoveFirst();
    }
}

} // namespace vistoro
