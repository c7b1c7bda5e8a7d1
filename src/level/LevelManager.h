#pragma once

#include "core/ComponentSingleton.h"
#include "level/LevelPopupView.h"

namespace vistoro {

/// Where features hand in the popups and steps that must not happen all at once.
class LevelManager : public ComponentSingleton<LevelManager> {
public:
    static void Describe(engine::Type<LevelManager>& type);

    /// Shows the popup when its turn comes; nothing when its view is on the screen already.
    void AddPopupViewInQueueTask(LevelPopSort sort, LevelPopupView popupView, QueueTaskScenesType scenesType);
    /// Runs the action when its turn comes. It does not hold the queue.
    void AddActionInQueueTask(engine::Action action, LevelPopSort sort, QueueTaskScenesType scenesType);
};

} // namespace vistoro
