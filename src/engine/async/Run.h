#pragma once

#include "engine/async/Routine.h"
#include "engine/types/Ref.h"

#include <coroutine>
#include <vector>

namespace engine {

/// A started task with all the tasks it awaits: one chain, of which only the last
/// link waits for something. For the module's own sources.
struct Run : std::enable_shared_from_this<Run> {
    std::coroutine_handle<> next; ///< what goes on as soon as the running link has suspended
    std::coroutine_handle<> sleeping; ///< the link that waits
    std::function<bool()> isDue;

    Task<>* root = nullptr; ///< owned; null once ended
    Ref<const Component> owner; ///< or none
    std::exception_ptr failure;
    std::vector<std::weak_ptr<Run>> awaiters; ///< they take over a failure
    bool isStepping = false;
    bool isStopped = false;

    ~Run();
    void Step(); ///< runs links until one waits or the root has ended
    void Stop();
    void Fail(std::exception_ptr reason); ///< told to those who wait, or else logged
    bool HasLostOwner() const { return owner.Identity() != nullptr && !owner; }
    bool IsRunning() const { return root != nullptr && !isStopped; }
};

} // namespace engine
