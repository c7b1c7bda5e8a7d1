#pragma once

#include "level/LevelPopupView.h"

namespace vistoro {

/// The door to the queues of popups for everything around a level: it knows which of them go
/// first. See `QueueTaskManager` for how they wait.
class LevelQueue {
public:
    /// Shows the popup when its turn comes; nothing when its view is on the screen already.
    static void Add(LevelPopSort sort, LevelPopupView popupView, QueueTaskScenesType scenesType);
    /// Runs the action when its turn comes. It does not hold the queue.
    static void Add(LevelPopSort sort, engine::Action action, QueueTaskScenesType scenesType);
};

} // namespace vistoro
