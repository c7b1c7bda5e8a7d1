#pragma once

#include "engine/scene/Component.h"

#include <functional>
#include <vector>

namespace vistoro {

/// The second way to the main thread, for answers of the cloud backend: all that
/// was queued runs together in the next frame.
class Loom : public engine::Component {
public:
    static void Describe(engine::Type<Loom>& type);

    static constexpr int maxThreads = 8;

    /// The dispatcher, made on first use. Main thread.
    static engine::Ref<Loom> Current();

    /// Any thread. The delay is in seconds of game time.
    static void QueueOnMainThread(std::function<void()> action, float delay = 0);
    /// Any thread. Runs the action in the background, at most `maxThreads` at once,
    /// the others after them. Nobody hears of its failure but the log.
    static void RunAsync(std::function<void()> action);

    void OnCreate() override;
    void OnUpdate() override;

private:
    struct DelayedQueueItem {
        double time; // of the game, when the action becomes due
        std::function<void()> action;
    };

    std::vector<std::function<void()>> actions;
    std::vector<DelayedQueueItem> delayed;
};

} // namespace vistoro
