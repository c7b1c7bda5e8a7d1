#pragma once

#include "level/LevelAndUIBase.h"
#include "modes/coin/MapLevelCoin.h"

namespace vistoro {

/// The shell of a map's coin level.
class CoinLevelAndUI : public InternalLevelAndUIBase<MapLevelCoin> {
public:
    CoinLevelAndUI(engine::Ref<CoinLevel> files, EMainType eMainType)
        : files(std::move(files)),
          eMainType(eMainType) { }

protected:
    std::shared_ptr<::vistoro::MapLevelBase> GetMapLevelBase() override;
    const char* ViewName() const override { return "CoinLevelView"; }
    void DeleteFiles() override { files->DeleteLevelFiles(); }

private:
    engine::Ref<CoinLevel> files;
    EMainType eMainType;
};

} // namespace vistoro
