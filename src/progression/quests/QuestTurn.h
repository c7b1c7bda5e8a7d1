#pragma once

#include "engine/async/Waits.h"
#include "level/LevelPopupView.h"

#include <memory>

namespace vistoro {

/// A place among the popups of a level, for something that plays on the level's own screen.
///
/// It holds the queue from the start on: what a find leads to, such as the end of the level,
/// comes after the reward that the find has earned. `Ask` lets those go first that rank before
/// it, and then it holds the queue again, until it ends.
///
///     QuestTurn turn;
///     co_await engine::Seconds(1); // the find flies into the widget
///     turn.Ask(LevelPopSort::LevelQuest);
///     co_await turn.Come();
class QuestTurn {
public:
    QuestTurn();
    ~QuestTurn() { End(); }
    QuestTurn(const QuestTurn&) = delete;
    QuestTurn& operator=(const QuestTurn&) = delete;

    void Ask(LevelPopSort rank);
    engine::ConditionWait Come() const;
    void End(); ///< the next one, please

private:
    struct State {
        std::unique_ptr<QueueLock> lock;
        bool hasCome = false;
    };
    std::shared_ptr<State> state;
};

} // namespace vistoro
