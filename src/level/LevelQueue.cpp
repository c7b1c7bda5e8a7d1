#include "level/LevelQueue.h"

#include "core/GameLog.h"
#include "core/ViewMgr.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "widgets/LevelScreen.h"

namespace vistoro {

namespace {

constexpr int HighestWeight = 100;

/// By the pause or the store, for example, which the player may have opened while others had their turn. What still
/// loads counts, too: it may be the question whether to leave the level.
bool IsLevelCovered()
{
    const ViewMgr& views = *ViewMgr::Instance();
    const engine::Ref<ViewBase> top = views.TopShownView();
    return LevelScreen::Current() && top && (top->ViewLayer() > EViewLayer::LevelLayer || views.IsAnyLoading());
}

/// Then the lock goes, and the most important popup that waits has its turn.
engine::Task<> HoldWhileCovered()
{
    const QueueLock allWait(QueueTaskScenesType::Normal);
    const engine::Until isUncovered([] { return !IsLevelCovered(); });
    co_await isUncovered;
}

/// Nothing comes up over what the player is looking at: it keeps its place in the queue until they are back.
void AddTask(LevelPopSort sort, QueueTaskScenesType scenesType, const std::function<void()>& turn)
{
    const auto trigger = [sort, scenesType, turn](const std::any&) {
        if (scenesType == QueueTaskScenesType::Normal && IsLevelCovered()) {
            AddTask(sort, scenesType, turn);
            engine::Start(HoldWhileCovered());
        } else {
            turn();
        }
    };
    QueueTaskManager::Instance().AddQueueTask(
        scenesType, { trigger, HighestWeight - static_cast<int>(sort), {}, QueueTaskType::PopUp });
}

void AddAndTrigger(LevelPopSort sort, QueueTaskScenesType scenesType, const std::function<void()>& turn)
{
    if (scenesType == QueueTaskScenesType::MainEffect && LevelManager::LoadType() == LevelManager::ELoadType::Loading) {
        return; // the home screen is being left: it would come up over the level
    }
    AddTask(sort, scenesType, turn);
    QueueTaskManager::Instance().TriggerQueueTask(scenesType);
}

} // namespace

void LevelQueue::Add(LevelPopSort sort, LevelPopupView popupView, QueueTaskScenesType scenesType)
{
    if (ViewMgr::Instance()->IsViewShow(*popupView.viewType)) {
        return;
    }
    GameLog::LogFormat("关卡内弹窗列表添加{0}弹窗", popupView.viewType->Name());
    AddAndTrigger(
        sort, scenesType, [popupView = std::move(popupView), scenesType] { popupView.ShowByQueueTask(scenesType); });
}

void LevelQueue::Add(LevelPopSort sort, engine::Action action, QueueTaskScenesType scenesType)
{
    AddAndTrigger(sort, scenesType, [action = std::move(action)] { action(); });
}

} // namespace vistoro
