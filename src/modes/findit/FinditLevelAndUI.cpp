#include "modes/findit/FinditLevelAndUI.h"

namespace vistoro {

FinditLevelAndUI::FinditLevelAndUI(engine::Ref<MapAsset> files, EMainType eMainType)
    : InternalLevelAndUIBase(files->MapId() + "_findit_time"),
      files(std::move(files)),
      eMainType(eMainType)
{
}

std::shared_ptr<::vistoro::MapLevelBase> FinditLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelFindIt>(LevelFiles { files->MapId(), eMainType, &files->CurrentMapAsset(),
                                                &files->CurrentSceneAsset(), &files->CurrentAdapterAsset() },
        &files->CurrentTreasurePosAsset());
}

} // namespace vistoro
