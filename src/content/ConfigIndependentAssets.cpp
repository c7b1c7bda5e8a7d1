#include "content/ConfigIndependentAssets.h"

#include "content/NetworkTools.h"
#include "core/GameDefine.h"
#include "data/AllConfigManager.h"

namespace vistoro {

ConfigIndependentAssets::ConfigIndependentAssets(
    std::string url, std::string fileName, std::string generation, FileCheck check)
    : ResourcesIndependentAssetsBase(NetworkTools::SuperPriority, std::move(check)),
      folder(GameDefine::dataRootPath() + "/" + AllConfigManager::GetMarkString() + "GameConfig/"),
      fileName(std::move(fileName))
{
    SetSource(std::move(url), std::move(generation));
    DeleteOtherGenerations();
}

} // namespace vistoro
