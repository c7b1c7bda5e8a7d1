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
    const auto show = [popup = *this, isInTime, closed](const engine::Ref<ViewBase>&) {
        if (isInTime()) { // else a level has begun or ended while the view was loading
            ViewMgr::Instance()->ShowView(
                *popup.viewType, { .data = popup.datas, .opened = popup.openCallBack, .closed = closed });
        }
    };
    // A view that cannot be loaded must not hold the others.
    ViewMgr::Instance()->LoadView(*viewType, { .opened = show, .failed = next });
}

} // namespace vistoro
