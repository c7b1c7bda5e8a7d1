#include "content/LevelIndependentAssets.h"

#include "content/GameDefine.h"
#include "content/PackageConfig.h"
#include "engine/assets/Assets.h"
#include "engine/storage/Files.h"

namespace vistoro {

namespace {

/// The table of what ships may promise more than this build of the game has.
bool IsReallyPackaged(const std::string& mapId, const std::string& assetID)
{
    if (!PackageConfig::IsPackageAsset(mapId, assetID)) {
        return false;
    }
    std::string path = PackageConfig::GetPackagePath(mapId, assetID);
    if (PackageConfig::IsAbAssets(mapId, assetID)) {
        return engine::Files::Exists(path);
    }
    if (path.ends_with(".bundle")) {
        path = path.substr(0, path.size() - 7) + ".png";
        return engine::Assets::Has(path, engine::AssetType::Texture);
    }
    return engine::Assets::Has(path, engine::AssetType::Text);
}

} // namespace

LevelIndependentAssets::LevelIndependentAssets(std::string mapId, std::string assetID)
    : mapId(std::move(mapId)),
      assetID(std::move(assetID)),
      isPackageAsset(IsReallyPackaged(this->mapId, this->assetID))
{
}

bool LevelIndependentAssets::IsAvailable() const
{
    return isPackageAsset || engine::Files::Exists(LocalPath());
}

std::string LevelIndependentAssets::UsablePath() const
{
    return isPackageAsset ? PackageConfig::GetPackagePath(mapId, assetID) : LocalPath();
}

std::string LevelIndependentAssets::LocalPath() const
{
    return GameDefine::dataRootPath() + "/AllLevelAssets/" + mapId + "/StorageResources/" + assetID;
}

} // namespace vistoro
