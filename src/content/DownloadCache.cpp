#include "content/DownloadCache.h"

#include "core/FileTools.h"
#include "core/GameDefine.h"
#include "core/GameLog.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <array>

namespace vistoro {

bool DownloadCache::Holds(const std::string& path)
{
    constexpr std::array folders { "/AllLevelAssets", "/new_releaseGameConfig", "/new_debugGameConfig" };
    return std::any_of(folders.begin(), folders.end(),
        [&](const char* folder) { return engine::Files::IsInside(path, GameDefine::dataRootPath() + folder); });
}

void DownloadCache::Delete(const std::string& path)
{
    if (!Holds(path)) {
        GameLog::LogError("not deleted, since it was not downloaded: " + path);
    } else if (engine::Files::Exists(path)) {
        FileTools::DeleteFile(path);
    }
}

} // namespace vistoro
