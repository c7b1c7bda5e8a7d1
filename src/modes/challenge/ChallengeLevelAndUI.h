#pragma once

#include "level/LevelAndUIBase.h"
#include "modes/challenge/MapLevelChallenge.h"

namespace vistoro {

/// The shell of a challenge level.
class ChallengeLevelAndUI : public InternalLevelAndUIBase<MapLevelChallenge> {
public:
    explicit ChallengeLevelAndUI(engine::Ref<ChallengeLevelResourceData> level) : level(std::move(level)) { }

    const engine::Ref<ChallengeLevelResourceData>& Data() const { return level; }
    bool OpenLevel(engine::Action onOpenComplete, engine::Action onOpenFail) override;

protected:
    std::shared_ptr<::vistoro::MapLevelBase> GetMapLevelBase() override;
    const char* ViewName() const override { return "ChallengeLevelView"; }
    void OnOpenComplete() override;
    void DeleteFiles() override;

private:
    engine::Ref<ChallengeLevelResourceData> level;
};

} // namespace vistoro
