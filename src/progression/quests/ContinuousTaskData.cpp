#include "progression/quests/ContinuousTaskData.h"

#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"
#include "progression/ContinuousTaskRemoteConfig.h"

#include <algorithm>

namespace vistoro {

void ContinuousTaskLevelData::Describe(engine::Type<ContinuousTaskLevelData>& type)
{
    type.Field("findTreasure", &ContinuousTaskLevelData::findTreasure);
    type.Field("taskListPoint", &ContinuousTaskLevelData::taskListPoint);
    type.Field("doneTasks", &ContinuousTaskLevelData::doneTasks);
    type.Field("lastCoins", &ContinuousTaskLevelData::lastCoins);
}

std::shared_ptr<ContinuousTaskLevelData> ContinuousTaskLevelData::Of(const std::string& mapId)
{
    auto data = NativeDataManager::GetNativeData<ContinuousTaskLevelData>("ContinuousTask_" + mapId + "_FindIt");
    data->taskListPoint =
        std::clamp(data->taskListPoint, 0, GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->LastTask());
    // Tasks may have become shorter since: one find is missing at least.
    const auto most = static_cast<std::size_t>(data->GetCurrentTaskFindPointMax() - 1);
    data->findTreasure.resize(std::min(data->findTreasure.size(), most));
    return data;
}

int ContinuousTaskLevelData::GetFindSpecialTreasureCount() const
{
    return static_cast<int>(std::ranges::count(findTreasure, EFindTreasureType::Special));
}

int ContinuousTaskLevelData::GetCurrentTaskFindPointMax() const
{
    return GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->TaskCount(taskListPoint);
}

int ContinuousTaskLevelData::GetCanGetCoinCount() const
{
    const auto config = GameConfig::GetConfig<ContinuousTaskRemoteConfig>();
    return config->TaskCoin(taskListPoint) + config->special_task_add_coin * GetFindSpecialTreasureCount();
}

void ContinuousTaskGuideData::Describe(engine::Type<ContinuousTaskGuideData>& type)
{
    type.Field("fastOpen", &ContinuousTaskGuideData::fastOpen);
    type.Field("levelQuestFind", &ContinuousTaskGuideData::levelQuestFind);
}

bool ContinuousTaskGuideData::IsDue(Lesson lesson) const
{
    return !(this->*lesson) && PlayerDataMgr::Instance().playerData->GetPlayerUnlockLevel() == 0;
}

void ContinuousTaskGuideData::SetGiven(Lesson lesson)
{
    this->*lesson = true;
    Save(true);
}

} // namespace vistoro
