#include "content/ChallengeLevelResourceConfig.h"

#include "content/NetworkTools.h"
#include "core/GameDefine.h"

namespace vistoro {

ChallengeLevelResourceConfig::ChallengeLevelResourceConfig(
    File map, File scene, File adapter, File thumbnail, std::string levelId)
    : DownloadSet({ std::move(map), std::move(scene), std::move(adapter) }, thumbnail),
      levelId(std::move(levelId)),
      picture(thumbnail, GameDefine::ABCategory_ChallengeThumbnail)
{
    Adapter().SetPriority(NetworkTools::LowLowPriority);
    Thumbnail().SetPriority(NetworkTools::LowLowPriority);
}

} // namespace vistoro
