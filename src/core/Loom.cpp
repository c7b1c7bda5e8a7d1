#include "core/Loom.h"

#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/scene/Scenes.h"
#include "engine/types/Type.h"
#include "services/FirebaseUtil.h"

#include <condition_variable>
#include <mutex>

namespace vistoro {

namespace {

struct DelayedQueueItem {
    double time; // of the game, when the action becomes due
    std::function<void()> action;
};

/// Reached from any thread, also while no dispatcher exists.
struct LoomState {
    std::mutex mutex;
    std::vector<std::function<void()>> actions;
    std::vector<DelayedQueueItem> delayed;
    std::condition_variable threadEnded;
    int numThreads = 0;
};

LoomState& State()
{
    static LoomState state;
    return state;
}

void RunAll(const std::vector<std::function<void()>>& actions)
{
    for (const auto& action : actions) {
        try {
            action();
        } catch (...) {
            FirebaseUtil::LogException(std::current_exception());
            engine::Log::Exception(std::current_exception());
        }
    }
}

} // namespace

void Loom::Describe(engine::Type<Loom>& type)
{
    type.Base<engine::Component>();
}

void Loom::Initialize()
{
    if (!engine::Scenes::FindComponent<Loom>()) {
        const auto object = engine::Object::Create("Loom");
        object->AddComponent<Loom>();
        object->KeepAlive();
    }
}

void Loom::QueueOnMainThread(std::function<void()> action, float delay)
{
    const std::lock_guard lock(State().mutex);
    if (delay == 0) {
        State().actions.push_back(std::move(action));
    } else {
        State().delayed.push_back({ engine::Clock::Time() + delay, std::move(action) });
    }
}

void Loom::RunAsync(std::function<void()> action)
{
    {
        std::unique_lock lock(State().mutex);
        State().threadEnded.wait(lock, [] { return State().numThreads < maxThreads; });
        ++State().numThreads;
    }
    engine::ThreadPool::Run([action = std::move(action)] {
        try {
            action();
        } catch (...) {
            // Whoever needs to know of a failure catches it in the action.
        }
        const std::lock_guard lock(State().mutex);
        --State().numThreads;
        State().threadEnded.notify_one();
    });
}

void Loom::OnUpdate()
{
    std::vector<std::function<void()>> actions, due;
    {
        const std::lock_guard lock(State().mutex);
        actions.swap(State().actions);
    }
    RunAll(actions);
    {
        const std::lock_guard lock(State().mutex);
        const double now = engine::Clock::Time();
        for (DelayedQueueItem& item : State().delayed) {
            if (item.time <= now) {
                due.push_back(std::move(item.action));
            }
        }
        std::erase_if(State().delayed, [now](const DelayedQueueItem& item) { return item.time <= now; });
    }
    RunAll(due);
}

} // namespace vistoro
