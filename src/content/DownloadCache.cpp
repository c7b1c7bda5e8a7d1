#include "content/DownloadCache.h"

#include "core/FileTools.h"
#include "core/GameDefine.h"
#include "core/GameLog.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <array>
#include <filesystem>

namespace vistoro {

namespace {

std::array<std::string, 3> Folders()
{
    const std::string& root = GameDefine::dataRootPath();
    return { root + "/AllLevelAssets", root + "/new_releaseGameConfig", root + "/new_debugGameConfig" };
}

} // namespace

bool DownloadCache::IsNamed(const std::string& path)
{
    const auto isBelow = [&](const std::string& folder) {
        return path.size() > folder.size() + 1 && path.starts_with(folder) && path[folder.size()] == '/';
    };
    return std::ranges::any_of(Folders(), isBelow) && path.find('\0') == path.npos && !path.ends_with("/..")
        && path.find("/../") == path.npos;
}

bool DownloadCache::Holds(const std::string& path)
{
    const auto folders = Folders();
    return std::any_of(folders.begin(), folders.end(),
        [&](const std::string& folder) { return engine::Files::IsInside(path, folder); });
}

void DownloadCache::Write(const std::string& path, std::span<const std::uint8_t> content)
{
    using engine::Files;
    if (Files::FolderExists(path)) {
        Files::DeleteFolder(path);
    }
    for (auto folder = std::filesystem::absolute(path).parent_path(); !Files::FolderExists(folder);
         folder = folder.parent_path()) {
        if (Files::Exists(folder)) {
            Files::Delete(folder);
        }
    }
    Files::Write(path, content);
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
