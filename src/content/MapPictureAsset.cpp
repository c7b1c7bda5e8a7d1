#include "content/MapPictureAsset.h"

#include "core/GameDefine.h"

namespace vistoro {

MapPictureAsset::MapPictureAsset(File file)
    : DownloadSet({ file }),
      picture(file, GameDefine::ABCategory_MapPicture) { }

void MapPictureAsset::TryDownLoadAssets(bool addToFirst)
{
    QueueFiles();
    if (addToFirst) {
        TryMoveFirst();
    }
}

} // namespace vistoro
