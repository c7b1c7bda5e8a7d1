#include "level/FinditLevelAndUI.h"

#include "core/CoroutineTools.h"
#include "core/GameLog.h"

namespace vistoro {

FinditLevelAndUI::FinditLevelAndUI(std::string mapID, std::string mapABPath, std::string levelABPath,
    std::string mapLevelScenePath, std::string treasuresDataPath, bool mapAssetBundleIsPkg, bool sceneAssetBundleIsPkg,
    bool adapterAssetBundleIsPkg, bool textIsPkg, EMainType eMainType)
    : mapID(std::move(mapID)),
      mapABPath(std::move(mapABPath)),
      levelABPath(std::move(levelABPath)),
      mapLevelScenePath(std::move(mapLevelScenePath)),
      treasuresDataPath(std::move(treasuresDataPath)),
      mapAssetBundleIsPkg(mapAssetBundleIsPkg),
      sceneAssetBundleIsPkg(sceneAssetBundleIsPkg),
      adapterAssetBundleIsPkg(adapterAssetBundleIsPkg),
      textIsPkg(textIsPkg),
      eMainType(eMainType)
{
}

void FinditLevelAndUI::OpenLevel(engine::Action, engine::Action onOpenFail)
{
    GameLog::Log("The level '" + mapID + "' can't be played yet");
    CoroutineTools::Instance()->DelayInvoke(std::move(onOpenFail), 0);
}

} // namespace vistoro
