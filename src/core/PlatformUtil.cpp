/*
 * Joins the engine's content folder and a relative path with a slash.
 */
#include "core/PlatformUtil.h"

#include "engine/storage/Folders.h"

namespace vistoro {

std::string PlatformUtil::GetSteamingAssetsPath(const std::string& subPath)
{
    return engine::Folders::Content() + "/" + subPath;
}

} // namespace vistoro
