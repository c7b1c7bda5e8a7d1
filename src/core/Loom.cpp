#include "core/Loom.h"

#include "core/CrashReports.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/async/MainThread.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <deque>
#include <mutex>

namespace vistoro {

namespace {

struct LoomState {
    engine::Ref<Loom> current;
};

/// Belongs to the process, like the worker threads that look at it.
struct BackgroundRuns {
    std::mutex mutex;
    std::deque<std::function<void()>> waiting;
    int numThreads = 0;
};

BackgroundRuns& Background()
{
    static BackgroundRuns runs;
    return runs;
}

/// The next action for a thread that has become free; none ends the thread's run.
std::function<void()> TakeWaiting()
{
    const std::lock_guard lock(Background().mutex);
    if (Background().waiting.empty()) {
        --Background().numThreads;
        return {};
    }
    auto next = std::move(Background().waiting.front());
    Background().waiting.pop_front();
    return next;
}

} // namespace

void Loom::Describe(engine::Type<Loom>& type)
{
    type.Base<engine::Component>();
}

engine::Ref<Loom> Loom::Current()
{
    engine::Ref<Loom>& current = engine::PerRun<LoomState>().current;
    if (!current) {
        const engine::Ref<engine::Object> object = engine::Object::Create("Loom");
        object->KeepAlive();
        object->AddComponent<Loom>();
    }
    return current;
}

void Loom::OnCreate()
{
    engine::PerRun<LoomState>().current = this;
}

void Loom::QueueOnMainThread(std::function<void()> action, float delay)
{
    const double due = engine::Clock::Time() + delay;
    engine::MainThread::Run([action = std::move(action), delay, due] {
        if (delay == 0) {
            Current()->actions.push_back(action);
        } else {
            Current()->delayed.push_back({ due, action });
        }
    });
}

void Loom::RunAsync(std::function<void()> action)
{
    {
        const std::lock_guard lock(Background().mutex);
        if (Background().numThreads == maxThreads) {
            Background().waiting.push_back(std::move(action));
            return;
        }
        ++Background().numThreads;
    }
    engine::ThreadPool::Run([action = std::move(action)]() mutable {
        for (; action; action = TakeWaiting()) {
            engine::App::Guard(action);
        }
    });
}

void Loom::OnUpdate()
{
    for (const auto& action : std::exchange(actions, {})) { // what they queue runs in the next frame
        CrashReports::Guard(action);
    }
    const double now = engine::Clock::Time();
    const auto firstDue = std::stable_partition(
        delayed.begin(), delayed.end(), [now](const DelayedQueueItem& item) { return item.time > now; });
    const std::vector<DelayedQueueItem> due(std::make_move_iterator(firstDue), std::make_move_iterator(delayed.end()));
    delayed.erase(firstDue, delayed.end());
    for (const DelayedQueueItem& item : due) {
        CrashReports::Guard(item.action);
    }
}

} // namespace vistoro
