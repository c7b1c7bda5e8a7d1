#pragma once

#include "core/Singleton.h"

#include <any>
#include <functional>
#include <map>
#include <memory>
#include <vector>

namespace vistoro {

/// There is a queue for each of these.
enum class QueueTaskScenesType {
    Normal = 0, ///< popups of a running level
    MainEffect = 1, ///< effects and popups of the home screen
};

enum class QueueTaskType { Normal = 0, PopUp = 1 };

/// Something that waits for its turn.
struct QueueTask {
    std::function<void(const std::any& userData)> triggerAction;
    int weights = 0; ///< the highest runs first
    std::any userData;
    QueueTaskType queueTaskType = QueueTaskType::Normal;
    bool isInvalid = false; ///< neither added nor run
};

/// Keeps features from opening their popups on top of each other: each hands in a
/// task, and the most important one runs when nothing holds the queue. Locks nest; a
/// popup holds its queue until it has closed.
///
/// There is one place for each weight: a new task takes that of the old one.
class QueueTaskManager : public Singleton<QueueTaskManager> {
public:
    void AddQueueTask(QueueTaskScenesType scenesType, QueueTask task);
    /// Runs the next task, if there is one and the queue is free. None begins while the program ends.
    void TriggerQueueTask(QueueTaskScenesType scenesType);

    void LockQueueTaskList(QueueTaskScenesType scenesType);
    void UnlockQueueTaskList(QueueTaskScenesType scenesType, bool triggerNext);
    bool IsLocked(QueueTaskScenesType scenesType) const; ///< something has its turn

    void ClearQueueTaskList(QueueTaskScenesType scenesType); ///< its locks too
    /// Another one after each clearing: what was begun before it has missed its turn.
    int Round(QueueTaskScenesType scenesType) const;

    bool QueueTaskListIsFinished(QueueTaskScenesType scenesType) const;
    static bool CheckQueueTaskCanAdd(const QueueTask& task) { return !task.isInvalid; }

private:
    std::map<QueueTaskScenesType, std::map<int, QueueTask>> m_queueTaskDic; // by weight
    std::map<QueueTaskScenesType, int> m_queueTaskLockDic;
    std::map<QueueTaskScenesType, int> rounds;
};

/// Holds a queue while something happens that its tasks must wait for, at most until the queue is cleared.
class QueueLock {
public:
    explicit QueueLock(QueueTaskScenesType scenesType)
        : scenesType(scenesType),
          round(QueueTaskManager::Instance().Round(scenesType))
    {
        QueueTaskManager::Instance().LockQueueTaskList(scenesType);
    }
    ~QueueLock();
    QueueLock(const QueueLock&) = delete;
    QueueLock& operator=(const QueueLock&) = delete;

private:
    QueueTaskScenesType scenesType;
    int round;
};

} // namespace vistoro
