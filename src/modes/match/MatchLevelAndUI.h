#pragma once

#include "content/MapAsset.h"
#include "level/ResumableLevelAndUI.h"
#include "modes/match/MapLevelMatch.h"

namespace vistoro {

/// The shell of a map's Match level.
class MatchLevelAndUI : public InternalLevelAndUIBase<MapLevelMatch, ResumableLevelAndUI> {
public:
    MatchLevelAndUI(engine::Ref<MatchAsset> files, EMainType eMainType);

protected:
    std::shared_ptr<::vistoro::MapLevelBase> GetMapLevelBase() override;
    const char* ViewName() const override { return "Level_MatchView"; }
    void DeleteFiles() override { files->DeleteLevelFiles(); }

private:
    engine::Ref<MatchAsset> files;
    EMainType eMainType;
};

} // namespace vistoro
