#include "level/LevelPopupView.h"

#include "core/GameLog.h"
#include "core/ViewMgr.h"

namespace vistoro {

void LevelPopupView::ShowByQueueTask(QueueTaskScenesType scenesType) const
{
    GameLog::LogFormat("关卡内{0}弹窗显示", viewType->Name());
    QueueTaskManager& queues = QueueTaskManager::Instance();
    queues.LockQueueTaskList(scenesType);

    const auto isInTime = [&queues, scenesType, round = queues.Round(scenesType)] {
        return queues.Round(scenesType) == round;
    };
    const engine::Action next = [&queues, scenesType, isInTime] {
        if (isInTime()) {
            queues.UnlockQueueTaskList(scenesType, true);
        }
    };
    engine::Action closed = next;
    if (closeCallback) {
        closed = [closeCallback = closeCallback, next] { closeCallback(next); };
    }
    // A level may begin or end while the view loads. One that doesn't show must not hold the others.
    ViewMgr::Instance()->ShowView(*viewType,
        { .data = datas, .opened = openCallBack, .closed = closed, .failed = next, .isDue = [isInTime, isDue = isDue] {
             return isInTime() && (!isDue || isDue());
         } });
}

} // namespace vistoro
