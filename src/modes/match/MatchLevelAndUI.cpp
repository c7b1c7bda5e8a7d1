#include "modes/match/MatchLevelAndUI.h"

namespace vistoro {

MatchLevelAndUI::MatchLevelAndUI(engine::Ref<MatchAsset> files, EMainType eMainType)
    : InternalLevelAndUIBase(files->MapId() + "_match_time"),
      files(std::move(files)),
      eMainType(eMainType)
{
}

std::shared_ptr<::vistoro::MapLevelBase> MatchLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelMatch>(LevelFiles { files->MapId(), eMainType, &files->CurrentMapAsset(),
        &files->CurrentSceneAsset(), &files->MatchAdapterAsset() });
}

} // namespace vistoro
