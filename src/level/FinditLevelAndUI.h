#pragma once

#include "core/GameTypes.h"
#include "level/LevelAndUIBase.h"

#include <string>

namespace vistoro {

/// The shell of a map's Find-it level. Nothing is loaded until it is opened.
class FinditLevelAndUI : public LevelAndUIBase {
public:
    FinditLevelAndUI(std::string mapID, std::string mapABPath, std::string levelABPath, std::string mapLevelScenePath,
        std::string treasuresDataPath, bool mapAssetBundleIsPkg, bool sceneAssetBundleIsPkg,
        bool adapterAssetBundleIsPkg, bool textIsPkg, EMainType eMainType);

    void OpenLevel(engine::Action onOpenComplete, engine::Action onOpenFail) override;

    const std::string& MapID() const { return mapID; }

private:
    std::string mapID;
    std::string mapABPath, levelABPath, mapLevelScenePath, treasuresDataPath;
    bool mapAssetBundleIsPkg, sceneAssetBundleIsPkg, adapterAssetBundleIsPkg, textIsPkg;
    EMainType eMainType;
};

} // namespace vistoro
