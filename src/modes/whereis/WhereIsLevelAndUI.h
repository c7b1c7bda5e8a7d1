#pragma once

#include "level/LevelAndUIBase.h"
#include "modes/whereis/MapLevelWhereIs.h"

namespace vistoro {

/// The shell of a Where-is level.
class WhereIsLevelAndUI : public InternalLevelAndUIBase<MapLevelWhereIs> {
public:
    explicit WhereIsLevelAndUI(std::shared_ptr<WhereIsAsset> files) : files(std::move(files)) { }

protected:
    std::shared_ptr<::vistoro::MapLevelBase> GetMapLevelBase() override;
    const char* ViewName() const override { return "WhereIsLevelView"; }
    void DeleteFiles() override { files->DeleteLevelFiles(); }

private:
    std::shared_ptr<WhereIsAsset> files;
};

} // namespace vistoro
