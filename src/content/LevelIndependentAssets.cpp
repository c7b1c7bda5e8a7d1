#include "content/LevelIndependentAssets.h"

#include "content/DownloadCache.h"
#include "content/NetworkTools.h"
#include "content/PackageConfig.h"
#include "core/GameDefine.h"
#include "data/AllConfigManager.h"
#include "engine/assets/Assets.h"
#include "engine/storage/Files.h"

namespace vistoro {

namespace {

/// The table of what ships may promise more than this build of the game has. Small pictures ship beyond
/// the table, too, and serve until the lists name others in their place.
bool IsReallyPackaged(const std::string& mapId, const std::string& assetID, const std::string& url)
{
    const std::string path = PackageConfig::GetPackagePath(mapId, assetID);
    if (PackageConfig::IsAbAssets(mapId, assetID)) {
        return engine::Files::Exists(path);
    }
    const std::string address = PackageConfig::PictureAddress(path);
    const bool isPicture = address != path, isListed = url.ends_with("/" + assetID);
    return (PackageConfig::IsPackageAsset(mapId, assetID) || (isPicture && isListed))
        && engine::Assets::Has(address, isPicture ? engine::AssetType::Texture : engine::AssetType::Text);
}

} // namespace

LevelIndependentAssets::LevelIndependentAssets(std::string mapId, std::string assetID, FileCheck check)
    : ResourcesIndependentAssetsBase(NetworkTools::HighPriority, std::move(check)),
      mapId(std::move(mapId)),
      assetID(std::move(assetID))
{
}

void LevelIndependentAssets::Init(std::string url, std::string generation)
{
    if (std::exchange(init, true)) {
        return;
    }
    SetSource(std::move(url), std::move(generation));
    isPackageAsset = IsReallyPackaged(mapId, assetID, Url());
    if (isPackageAsset) {
        packagePath = PackageConfig::GetPackagePath(mapId, assetID);
    }
    DeleteOtherGenerations();
}

void LevelIndependentAssets::TryDelFile()
{
    if (!isPackageAsset && IsAvailable()) {
        engine::Log::Warning("文件删除 mapId:" + mapId + " AssetID:" + assetID);
        DownloadCache::Delete(LocalPath());
    }
}

std::string LevelIndependentAssets::LocalPath_on_generation() const
{
    return GameDefine::dataRootPath() + "/AllLevelAssets/" + mapId + "/StorageResources/" + assetID;
}

bool LevelIndependentAssets::IsAvailable() const
{
    return isPackageAsset || ResourcesIndependentAssetsBase::IsAvailable();
}

std::string LevelIndependentAssets::UsablePath() const
{
    return isPackageAsset ? packagePath : LocalPath();
}

DownLoadTask::EDownLoadTaskType LevelIndependentAssets::DownLoadTaskType() const
{
    using enum DownLoadTask::EDownLoadTaskType;
    return AllConfigManager::IsDebug() ? Configuration : Resource;
}

} // namespace vistoro
