#pragma once

#include "progression/quests/ContinuousTaskData.h"

#include <string>

namespace vistoro {

/// A find as the widget shows it.
struct ContinuousTaskViewData {
    std::vector<EFindTreasureType> schedule; ///< the finds of the task, this one included
    int maxPoint = 0; ///< finds that the task needs
    int CanGetCoinCount = 0;
    bool isLast = false; ///< the task is done, and its coins are the player's

    EFindTreasureType eFindTreasureType() const { return schedule.back(); }
};

/// The rules of the perfect quest: find so many things without a miss, and the next task may ask
/// for more. A miss begins the same task anew, and so does the end of the time where the
/// settings have a limit.
class ContinuousTaskLogic {
public:
    explicit ContinuousTaskLogic(const std::string& mapId);

    const ContinuousTaskLevelData& LevelData() const { return *continuousTaskLevelData; }

    /// `mapFindCount`: everything found in the map so far.
    ContinuousTaskViewData OnFindTreasure(bool isSpecial, int mapFindCount);
    int OnContinuousTaskClickError(); ///< the finds that are lost
    void OnCompleteTaskOnPassMap();
    void SetFindCount(int count); ///< for developers; the last find of a task is left to the player

    void Pass(float seconds) { time += seconds; }
    static bool HasTimeLimit();
    int RemainTime() const; ///< seconds, a begun one counted whole
    int OnTimeCountDown(); ///< the time is up: the finds that are lost

    static int GetRemainTreasureCount(); ///< finds until the running map is passed; 0 when no level tells

private:
    void PayDoneTask();
    int Lose();
    void Tell(int mapFindCount, bool isDone) const;

    std::string mapId;
    std::shared_ptr<ContinuousTaskLevelData> continuousTaskLevelData;
    float time = 0; // seconds in this task
};

} // namespace vistoro
