#include "level/LevelPopupView.h"

#include "core/GameLog.h"
#include "core/ViewMgr.h"

namespace vistoro {

void LevelPopupView::ShowByQueueTask(QueueTaskScenesType scenesType) const
{
    GameLog::LogFormat("关卡内{0}弹窗显示", viewType->Name());
    QueueTaskManager::Instance().LockQueueTaskList(scenesType);

    const engine::Action next = [scenesType] { QueueTaskManager::Instance().UnlockQueueTaskList(scenesType, true); };
    engine::Action closed = next;
    if (closeCallback) {
        closed = [closeCallback = closeCallback, next] { closeCallback(next); };
    }
    // A view that cannot be loaded must not hold the others.
    ViewMgr::Instance()->ShowView(
        *viewType, { .data = datas, .opened = openCallBack, .closed = closed, .failed = next });
}

} // namespace vistoro
