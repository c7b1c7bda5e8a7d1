#include "progression/quests/ContinuousTaskLogic.h"

#include "core/EventMgr.h"
#include "data/GameConfig.h"
#include "data/MapMainLevelData.h"
#include "data/PlayerDataMgr.h"
#include "progression/ContinuousTaskRemoteConfig.h"
#include "progression/quests/QuestEvents.h"
#include "services/Analytics.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

ContinuousTaskLogic::ContinuousTaskLogic(const std::string& mapId)
    : mapId(mapId),
      continuousTaskLevelData(ContinuousTaskLevelData::Of(mapId))
{
    PayDoneTask();
}

ContinuousTaskViewData ContinuousTaskLogic::OnFindTreasure(bool isSpecial, int mapFindCount)
{
    ContinuousTaskLevelData& data = *continuousTaskLevelData;
    data.findTreasure.push_back(isSpecial ? EFindTreasureType::Special : EFindTreasureType::Normal);
    const int needed = data.GetCurrentTaskFindPointMax();
    const ContinuousTaskViewData find { data.findTreasure, needed, data.GetCanGetCoinCount(),
        data.GetFindCount() >= needed };
    if (find.isLast) {
        Tell(mapFindCount, true);
        data.taskListPoint =
            std::min(data.taskListPoint + 1, GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->LastTask());
        data.findTreasure.clear();
        time = 0;
        ++data.doneTasks;
        data.lastCoins = find.CanGetCoinCount;
    }
    data.Save(true);
    PayDoneTask();
    return find;
}

/// The task and the coins lie in two files, and a game that is killed may have written either. The
/// counts in both tell what is still to be paid.
void ContinuousTaskLogic::PayDoneTask()
{
    int& done = continuousTaskLevelData->doneTasks;
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    const PlayerMapInfo* map = player.playerData->PlayerMapInfos.Find(mapId);
    const int paid = map == nullptr ? 0 : map->paidQuests;
    if (done < paid - 1) { // a kill costs the record one task at most: this one was lost and began anew
        done = paid;
    }
    if (done > paid) {
        player.ChangeTogether([&](PlayerData& data) {
            data.GetOrAddPlayerMapInfo(mapId).paidQuests = done;
            player.AddCoin("perfect_quest", std::max(continuousTaskLevelData->lastCoins, 0));
        });
    }
}

int ContinuousTaskLogic::OnContinuousTaskClickError()
{
    const bool counts = GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->click_error;
    return counts && LevelData().GetFindCount() > 0 ? Lose() : 0;
}

void ContinuousTaskLogic::OnCompleteTaskOnPassMap()
{
    continuousTaskLevelData->findTreasure.clear();
    continuousTaskLevelData->taskListPoint = 0;
    continuousTaskLevelData->Save(true);
}

void ContinuousTaskLogic::SetFindCount(int count)
{
    const int most = std::max(LevelData().GetCurrentTaskFindPointMax() - 1, 0);
    continuousTaskLevelData->findTreasure.assign(
        static_cast<std::size_t>(std::clamp(count, 0, most)), EFindTreasureType::Normal);
    continuousTaskLevelData->Save(true);
}

bool ContinuousTaskLogic::HasTimeLimit()
{
    return GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->time_count_down;
}

int ContinuousTaskLogic::RemainTime() const
{
    const int limit = std::max(GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->time_count, 1);
    return std::max(static_cast<int>(std::ceil(static_cast<float>(limit) - time)), 0);
}

int ContinuousTaskLogic::OnTimeCountDown()
{
    return Lose();
}

int ContinuousTaskLogic::GetRemainTreasureCount()
{
    int remaining = 0;
    EventMgr::Instance().Raise(::vistoro::GetRemainTreasureCount([&remaining](int count) { remaining = count; }));
    return std::max(remaining, 0);
}

int ContinuousTaskLogic::Lose()
{
    Tell(MapMainLevelData::Of(mapId)->FindAllCount(), false);
    const int lost = LevelData().GetFindCount();
    continuousTaskLevelData->findTreasure.clear();
    continuousTaskLevelData->Save(true);
    time = 0;
    return lost;
}

void ContinuousTaskLogic::Tell(int mapFindCount, bool isDone) const
{
    Analytics::PrefectQuestFinishAnalyticsEvent(mapFindCount, LevelData().GetFindCount(), static_cast<int>(time),
        isDone, LevelData().GetFindSpecialTreasureCount());
}

} // namespace vistoro
