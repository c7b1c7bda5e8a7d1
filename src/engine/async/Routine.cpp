/*
 * Carries coroutines on from frame to frame. Starting a task wraps it in a run, lists it and steps
 * it at once; a link that awaits another task hands over through `next`, while one that awaits a
 * wait is parked by `Sleep` together with a test. `ResumeDue` goes over the list, steps the runs
 * whose test holds and then removes the ended ones. Stopping frees the chain and its locals, at
 * once or, when asked for during the run's own step, at the end of that step.
 */
#include "engine/async/Routine.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/async/Run.h"
#include "engine/async/Task.h"
#include "engine/scene/Component.h"

#include <algorithm>
#include <atomic>
#include <iterator>
#include <vector>

namespace engine {

namespace {

struct RoutineState {
    /// What a task holds may hold the handle of that very task: only its end sets both free.
    ~RoutineState()
    {
        // Each run leaves the list before it is stopped, since clean-up code may change the list.
        while (!runs.empty()) {
            const std::shared_ptr<Run> run = std::move(runs.back());
            runs.pop_back();
            run->Stop();
        }
    }

    std::vector<std::shared_ptr<Run>> runs; // in order of their start
};

void Sleep(Run& run, std::coroutine_handle<> task, std::function<bool()> isDue)
{
    run.sleeping = task;
    run.isDue = std::move(isDue);
}

} // namespace

Run::~Run()
{
    delete root;
}

void Run::Step()
{
    isStepping = true;
    // `next` is cleared before the resume, so that the link can name its successor. If A awaits B,
    // B is next; when B ends, A is; when A then awaits `Frames(2)`, nothing is, and the loop ends.
    while (next && !isStopped) {
        std::exchange(next, nullptr).resume();
    }
    isStepping = false;
    if (root == nullptr || !(isStopped || root->Handle().done())) {
        return;
    }
    // A stopped run reports no failure. After a success the reason is null, and `Fail` logs
    // nothing.
    if (!isStopped) {
        Fail(root->Handle().promise().failure);
    }
    // Destroying the chain runs clean-up code, which may ask whether the run still lives.
    delete std::exchange(root, nullptr);
}

void Run::Stop()
{
    isStopped = true;
    // A coroutine must not be destroyed while it executes, so during a step only the mark is set
    // and `Step` frees the chain.
    if (!isStepping && root != nullptr) {
        delete std::exchange(root, nullptr);
    }
}

void Run::Fail(std::exception_ptr reason)
{
    failure = std::move(reason);
    // Awaiters that have ended meanwhile don't count, or nobody would hear of the failure.
    const bool isAwaited = std::ranges::any_of(awaiters, [](const std::weak_ptr<Run>& awaiter) {
        const std::shared_ptr<Run> run = awaiter.lock();
        return run != nullptr && run->IsRunning();
    });
    if (failure && !isAwaited) {
        Log::Exception(failure);
    }
}

bool IsStopped(const Run& run)
{
    return run.isStopped;
}

void RequireTask(std::coroutine_handle<> task)
{
    if (!task) {
        throw InvalidOperation("This task was awaited or started before");
    }
}

void ContinueWith(Run& run, std::coroutine_handle<> task) noexcept
{
    run.next = task;
}

void WaitFor(Run& run, std::coroutine_handle<> task, const Frames& wait)
{
    // Awaited in frame 100, `Frames(3)` is due in frame 103.
    Sleep(run, task, [due = Clock::Frame() + wait.count] { return Clock::Frame() >= due; });
}

void WaitFor(Run& run, std::coroutine_handle<> task, const Seconds& wait)
{
    // Without the frame test, a wait of 0 seconds could end in the frame in which it began, if
    // `ResumeDue` was still to come.
    Sleep(run, task, [start = Clock::Frame(), due = Clock::Time() + wait.seconds] {
        return Clock::Frame() > start && Clock::Time() >= due;
    });
}

void WaitFor(Run& run, std::coroutine_handle<> task, const ConditionWait& wait)
{
    Sleep(run, task,
        [start = Clock::Frame(), condition = wait.condition] { return Clock::Frame() > start && condition(); });
}

void WaitFor(Run& run, std::coroutine_handle<> task, const Routine& wait)
{
    // Held weakly, so that a routine doesn't keep its awaiters alive; the test below does keep the
    // awaited run.
    wait.run->awaiters.push_back(run.weak_from_this());
    Sleep(run, task, [awaited = wait.run] { return !awaited->IsRunning(); });
}

struct ThreadWait::State {
    std::atomic<bool> isDone = false;
    std::exception_ptr failure;
};

ThreadWait::ThreadWait(std::function<void()> work) : state(std::make_shared<State>())
{
    // The work starts when the wait is made, not when it is awaited. The job shares the state, so
    // the wait itself may be gone before the work ends.
    ThreadPool::Run([state = state, work = std::move(work)] {
        try {
            work();
        } catch (...) {
            state->failure = std::current_exception();
        }
        // Set last: whoever sees the flag also sees the failure written before it.
        state->isDone = true;
    });
}

void ThreadWait::End() const
{
    if (state->failure) {
        std::rethrow_exception(state->failure);
    }
}

void WaitFor(Run& run, std::coroutine_handle<> task, const ThreadWait& wait)
{
    Sleep(run, task, [start = Clock::Frame(), state = wait.state] { return Clock::Frame() > start && state->isDone; });
}

bool Routine::IsRunning() const
{
    return run != nullptr && run->IsRunning();
}

void Routine::Stop()
{
    if (run != nullptr) {
        run->Stop();
    }
}

void Routine::End() const
{
    // A routine that was merely stopped has no failure, so its awaiter simply goes on.
    if (run != nullptr && run->failure) {
        std::rethrow_exception(run->failure);
    }
}

Routine Start(Task<> task)
{
    return Routines::Start(std::move(task), nullptr);
}

Routine Routines::Start(Task<> task, Component* owner)
{
    RequireTask(task.Handle());
    auto run = std::make_shared<Run>();
    run->root = new Task<>(std::move(task));
    run->owner = owner;
    // Must be set before the first step, because awaiting and ending both reach the run through
    // the promise.
    run->root->Handle().promise().run = run.get();
    run->next = run->root->Handle();
    PerRun<RoutineState>().runs.push_back(run);
    run->Step();
    Routine routine;
    routine.run = std::move(run);
    return routine;
}

void Routines::StopAll(const Component& owner)
{
    // Clean-up code may start or stop others.
    const Ref<const Component> wanted(&owner); // compared by identity: it may be gone already
    // The copies keep the runs alive and the loop steady while the list changes. Stopped runs stay
    // listed until `ResumeDue` removes them.
    std::vector<std::shared_ptr<Run>> owned;
    std::ranges::copy_if(PerRun<RoutineState>().runs, std::back_inserter(owned),
        [&](const std::shared_ptr<Run>& run) { return run->owner.Identity() == wanted.Identity(); });
    for (const std::shared_ptr<Run>& run : owned) {
        run->Stop();
    }
}

void Routines::ResumeDue()
{
    RoutineState& state = PerRun<RoutineState>();
    for (std::size_t i = 0; i < state.runs.size(); ++i) { // a step may start more
        // A copy, because a growing list moves its entries during the step.
        const std::shared_ptr<Run> run = state.runs[i];
        if (!run->IsRunning() || run->isStepping || !run->sleeping) {
            continue;
        }
        if (run->HasLostOwner()) { // destroyed in this frame, and not yet removed
            run->Stop();
            continue;
        }
        bool isDue = false;
        try {
            isDue = run->isDue();
        } catch (...) { // ends the whole run, like a failure of the task itself
            run->Fail(std::current_exception());
            run->Stop();
        }
        // The test may itself have stopped the run, so this is asked again.
        if (isDue && run->IsRunning()) {
            run->next = std::exchange(run->sleeping, nullptr);
            run->Step();
        }
    }
    std::erase_if(state.runs, [](const auto& run) { return !run->IsRunning(); });
}

} // namespace engine
