#pragma once

#include "engine/scene/Component.h"

#include <functional>

namespace vistoro {

/// The second way to the main thread, for answers of the cloud backend: all that
/// was queued runs together in the next frame.
class Loom : public engine::Component {
public:
    static void Describe(engine::Type<Loom>& type);

    static constexpr int maxThreads = 8;

    /// Makes the dispatcher; the start-up calls it, since other threads cannot.
    static void Initialize();

    /// Any thread. The delay is in seconds of game time.
    static void QueueOnMainThread(std::function<void()> action, float delay = 0);
    /// Any thread. Runs the action in the background; waits while `maxThreads` others run.
    static void RunAsync(std::function<void()> action);

    void OnUpdate() override;
};

} // namespace vistoro
