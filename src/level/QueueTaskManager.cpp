#include "level/QueueTaskManager.h"

#include "core/GameLog.h"
#include "engine/app/App.h"

#include <algorithm>

namespace vistoro {

void QueueTaskManager::AddQueueTask(QueueTaskScenesType scenesType, QueueTask task)
{
    if (CheckQueueTaskCanAdd(task)) {
        const int weights = task.weights;
        m_queueTaskDic[scenesType].insert_or_assign(weights, std::move(task));
    }
}

void QueueTaskManager::TriggerQueueTask(QueueTaskScenesType scenesType)
{
    if (engine::App::IsQuitting()) {
        return;
    }
    if (IsLocked(scenesType)) {
        GameLog::Log("[任务队列] 上一个任务还在执行中，未结束");
        return;
    }
    auto& tasks = m_queueTaskDic[scenesType];
    while (!tasks.empty()) {
        const QueueTask task = std::move(tasks.extract(std::prev(tasks.end())).mapped());
        if (!task.isInvalid) {
            task.triggerAction(task.userData);
            return;
        }
    }
}

bool QueueTaskManager::IsLocked(QueueTaskScenesType scenesType) const
{
    const auto lock = m_queueTaskLockDic.find(scenesType);
    return lock != m_queueTaskLockDic.end() && lock->second > 0;
}

void QueueTaskManager::LockQueueTaskList(QueueTaskScenesType scenesType)
{
    ++m_queueTaskLockDic[scenesType];
}

void QueueTaskManager::UnlockQueueTaskList(QueueTaskScenesType scenesType, bool triggerNext)
{
    const auto lock = m_queueTaskLockDic.find(scenesType);
    if (lock == m_queueTaskLockDic.end()) {
        return;
    }
    lock->second = std::max(lock->second - 1, 0);
    if (triggerNext && lock->second == 0) {
        TriggerQueueTask(scenesType);
    }
}

void QueueTaskManager::ClearQueueTaskList(QueueTaskScenesType scenesType)
{
    m_queueTaskDic.erase(scenesType);
    ++rounds[scenesType];
    if (const auto lock = m_queueTaskLockDic.find(scenesType); lock != m_queueTaskLockDic.end()) {
        lock->second = 0;
    }
}

int QueueTaskManager::Round(QueueTaskScenesType scenesType) const
{
    const auto round = rounds.find(scenesType);
    return round == rounds.end() ? 0 : round->second;
}

bool QueueTaskManager::QueueTaskListIsFinished(QueueTaskScenesType scenesType) const
{
    const auto tasks = m_queueTaskDic.find(scenesType);
    return tasks == m_queueTaskDic.end() || tasks->second.empty();
}

QueueLock::~QueueLock()
{
    // The next popup may fail, and a failure that left a destructor would end the program.
    engine::App::Guard([this] {
        QueueTaskManager& queues = QueueTaskManager::Instance();
        if (queues.Round(scenesType) == round) { // else the queue was cleared, and is locked by somebody else
            queues.UnlockQueueTaskList(scenesType, true);
        }
    });
}

} // namespace vistoro
