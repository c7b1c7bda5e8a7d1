#include "content/ChallengeLevelResourceConfig.h"

#include "content/NetworkTools.h"

namespace vistoro {

ChallengeLevelResourceConfig::ChallengeLevelResourceConfig(
    File map, File scene, File adapter, File thumbnail, std::string levelId)
    : DownloadSet({ std::move(map), std::move(scene), std::move(adapter) }, std::move(thumbnail)),
      levelId(std::move(levelId))
{
    Adapter().SetPriority(NetworkTools::LowLowPriority);
    Thumbnail().SetPriority(NetworkTools::LowLowPriority);
}

} // namespace vistoro
