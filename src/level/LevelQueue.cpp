#include "level/LevelQueue.h"

#include "core/GameLog.h"
#include "core/ViewMgr.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"

namespace vistoro {

namespace {

constexpr int HighestWeight = 100;

void AddTask(LevelPopSort sort, QueueTaskScenesType scenesType, std::function<void()> turn)
{
    if (scenesType == QueueTaskScenesType::MainEffect && LevelManager::LoadType() == LevelManager::ELoadType::Loading) {
        return; // the home screen is being left, and would bring it up over the level
    }
    const auto trigger = [turn = std::move(turn)](const std::any&) { turn(); };
    QueueTaskManager& queues = QueueTaskManager::Instance();
    queues.AddQueueTask(scenesType, { trigger, HighestWeight - static_cast<int>(sort), {}, QueueTaskType::PopUp });
    queues.TriggerQueueTask(scenesType);
}

} // namespace

void LevelQueue::Add(LevelPopSort sort, LevelPopupView popupView, QueueTaskScenesType scenesType)
{
    if (ViewMgr::Instance()->IsViewShow(*popupView.viewType)) {
        return;
    }
    GameLog::LogFormat("关卡内弹窗列表添加{0}弹窗", popupView.viewType->Name());
    AddTask(
        sort, scenesType, [popupView = std::move(popupView), scenesType] { popupView.ShowByQueueTask(scenesType); });
}

void LevelQueue::Add(LevelPopSort sort, engine::Action action, QueueTaskScenesType scenesType)
{
    AddTask(sort, scenesType, [action = std::move(action)] { action(); });
}

} // namespace vistoro
