#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>

namespace engine {

template <class T = void> class Task;
struct Run;

/// Whether this argument may stand inside a `co_await` expression: it has a name
/// already, or is a lambda that holds nothing to free. See `Task`.
template <class Argument>
constexpr bool IsAwaitable = std::is_lvalue_reference_v<Argument> || std::is_trivially_destructible_v<Argument>;

/// Base of everything that a task can wait for besides other tasks. A wait is a
/// value: one may be kept and awaited by many tasks at once.
class Wait {
public:
    /// Over before it began: the task goes on inside the same call.
    bool IsOver() const { return false; }
    void End() const { }
    static constexpr bool NeedsName = false; ///< before it is awaited
};

/// Exactly this many frames; 0 goes on at once.
class Frames : public Wait {
public:
    explicit Frames(int count) : count(count) { }
    bool IsOver() const { return count <= 0; }
    int count;
};

/// Scaled game time. 0 means the next frame.
class Seconds : public Wait {
public:
    explicit Seconds(double seconds) : seconds(seconds) { }
    double seconds;
};

class ConditionWait : public Wait {
public:
    explicit ConditionWait(std::function<bool()> condition) : condition(std::move(condition)) { }
    std::function<bool()> condition;
};

class ThreadWait : public Wait {
public:
    explicit ThreadWait(std::function<void()> work);
    void End() const;

    struct State;
    std::shared_ptr<State> state;
};

/// Until the condition holds; tested once a frame, first in the next one.
template <bool isAwaitable> class Until : public ConditionWait {
public:
    using ConditionWait::ConditionWait;
    static constexpr bool NeedsName = !isAwaitable;
};
template <class Condition> Until(Condition&&) -> Until<IsAwaitable<Condition>>;

/// Until another thread has done the work. The task goes on in step 5 of a later
/// frame; a failure of the work is raised there.
template <bool isAwaitable> class OnThread : public ThreadWait {
public:
    using ThreadWait::ThreadWait;
    static constexpr bool NeedsName = !isAwaitable;
};
template <class Work> OnThread(Work&&) -> OnThread<IsAwaitable<Work>>;

void WaitFor(Run& run, std::coroutine_handle<> task, const Frames& wait);
void WaitFor(Run& run, std::coroutine_handle<> task, const Seconds& wait);
void WaitFor(Run& run, std::coroutine_handle<> task, const ConditionWait& wait);
void WaitFor(Run& run, std::coroutine_handle<> task, const ThreadWait& wait);
/// Lets the run go on with this task as soon as the current one has suspended.
void ContinueWith(Run& run, std::coroutine_handle<> task) noexcept;
bool IsStopped(const Run& run);
/// `InvalidOperation` for a task that is empty or used up.
void RequireTask(std::coroutine_handle<> task);

} // namespace engine
