#pragma once

#include "content/ChallengeLevelResourceData.h"
#include "level/OneGoMapLevel.h"
#include "modes/challenge/ChallengeLevelConfig.h"

namespace vistoro {

/// For analytics, also of a challenge that doesn't run.
LevelPlace PlaceOf(const ChallengeLevelResourceData& level);

/// A challenge: so many balloons, thieves, puppies or diamonds are to be found in a part of a
/// picture before the time is up. Which of its places they take is new in every play. The
/// screen has the clock and says how it ends.
class MapLevelChallenge : public OneGoMapLevel {
public:
    explicit MapLevelChallenge(const engine::Ref<ChallengeLevelResourceData>& level);

    ELevelType LevelType() const override { return ELevelType::Challenge; }
    ::vistoro::GameType GameType() const override { return ::vistoro::GameType::Challenge; }
    std::string LevelID() const override { return level->LevelID(); }
    int GetCurrentMapLevel() const override { return level->Index() + 1; }
    LevelPlace Place() const override { return PlaceOf(*level); }
    std::string GetItemName(const std::string& name) const override;
    void FindItem(const engine::Ref<engine::Object>& item) override;

    const engine::Ref<ChallengeLevelResourceData>& Data() const { return level; }
    bool AreBalloons() const { return level->ChallengeType() == ChallengeType::Balloon; } ///< they burst where they are
    int FindAllCount() const { return findAllCount; }
    int LevelTime() const { return levelTime; } ///< seconds
    void StopFinding() { isOver = true; } ///< the time is up
    void GoOnFinding() { isOver = false; }

protected:
    void EstOrdinaryBefore() override;
    void OnSceneLoaded() override;
    bool HasAds() const override { return false; }
    EventKinds::StartType GetStartType() const override;
    int CountPlay() override;
    ESoundType FindSound() const override;
    const char* ThumbnailAtlas() const override { return "ChallengesThumbnail"; }

private:
    void InitChallengesItem(const engine::Ref<engine::Object>& challenges);

    engine::Ref<ChallengeLevelResourceData> level;
    ChallengeLevelConfig config;
    int findAllCount = 0, levelTime = 0;
    bool isOver = false;
};

} // namespace vistoro
