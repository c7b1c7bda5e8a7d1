#pragma once

#include "engine/scene/SceneLoop.h"

namespace engine {

/// Everything the scene module keeps while a program runs. For the module's own
/// sources only.
struct SceneState {
    SceneState();
    ~SceneState();

    std::vector<std::unique_ptr<Scene>> scenes; // oldest first
    std::unique_ptr<Scene> keptAlive; // the home of objects that survive scene changes
    std::vector<std::unique_ptr<Scene>> leaving; // closed in this frame
    Ref<Scene> active;

    CallbackList updates, lateUpdates;
    std::vector<Ref<Component>> waitingForStart;

    // Destroyed in this frame, still in the tree.
    std::vector<Object*> doomedObjects;
    std::vector<Component*> doomedComponents;
    // Out of the tree; their memory goes when the frame ends.
    std::vector<std::unique_ptr<Object>> deadObjects;
    std::vector<std::unique_ptr<Component>> deadComponents;

    std::uint64_t componentsMade = 0;
    std::uint32_t treeVersion = 1; ///< grows with every change of the tree or of what is active
};

} // namespace engine
