#pragma once

#include "content/MapAsset.h"
#include "level/ResumableLevelAndUI.h"
#include "modes/findit/MapLevelFindIt.h"

namespace vistoro {

/// The shell of a map's Find-it level. Nothing is loaded until it is opened.
class FinditLevelAndUI : public InternalLevelAndUIBase<MapLevelFindIt, ResumableLevelAndUI> {
public:
    FinditLevelAndUI(engine::Ref<MapAsset> files, EMainType eMainType);

protected:
    std::shared_ptr<::vistoro::MapLevelBase> GetMapLevelBase() override;
    const char* ViewName() const override { return "LevelView"; }
    void DeleteFiles() override { files->DeleteLevelFiles(); }

private:
    engine::Ref<MapAsset> files;
    EMainType eMainType;
};

} // namespace vistoro
