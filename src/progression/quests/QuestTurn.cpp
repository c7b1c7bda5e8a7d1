#include "progression/quests/QuestTurn.h"

#include "level/LevelManager.h"

namespace vistoro {

QuestTurn::QuestTurn() : state(std::make_shared<State>())
{
    state->lock = std::make_unique<QueueLock>(QueueTaskScenesType::Normal);
}

void QuestTurn::Ask(LevelPopSort rank)
{
    const auto begin = [waiting = std::weak_ptr(state)] {
        if (const auto state = waiting.lock()) {
            state->lock = std::make_unique<QueueLock>(QueueTaskScenesType::Normal);
            state->hasCome = true;
        } else { // the widget that asked is gone: the next one has its turn
            QueueTaskManager::Instance().TriggerQueueTask(QueueTaskScenesType::Normal);
        }
    };
    LevelManager::Instance()->AddActionInQueueTask(begin, rank, QueueTaskScenesType::Normal);
    const std::unique_ptr<QueueLock> held = std::move(state->lock); // ends last: that may bring the turn at once
}

engine::ConditionWait QuestTurn::Come() const
{
    return engine::ConditionWait([state = state] { return state->hasCome; });
}

void QuestTurn::End()
{
    const std::shared_ptr<State> ended = std::move(state);
}

} // namespace vistoro
