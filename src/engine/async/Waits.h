#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>

namespace engine {

template <class T = void> class Task;
struct Run;

/// Base of everything that a task can wait for besides other tasks. A wait is a
/// value: one may be kept and awaited by many tasks at once.
class Wait {
public:
    /// Over before it began: the task goes on inside the same call.
    bool IsOver() const { return false; }
    void End() const { }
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

/// Until the condition holds; tested once a frame, first in the next one.
class Until : public Wait {
public:
    explicit Until(std::function<bool()> condition) : condition(std::move(condition)) { }
    std::function<bool()> condition;
};

/// Until another thread has done the work. The task goes on in step 5 of a later
/// frame; a failure of the work is raised there.
class OnThread : public Wait {
public:
    explicit OnThread(std::function<void()> work);
    void End() const;

    struct State;
    std::shared_ptr<State> state;
};

void WaitFor(Run& run, std::coroutine_handle<> task, const Frames& wait);
void WaitFor(Run& run, std::coroutine_handle<> task, const Seconds& wait);
void WaitFor(Run& run, std::coroutine_handle<> task, const Until& wait);
void WaitFor(Run& run, std::coroutine_handle<> task, const OnThread& wait);
/// Lets the run go on with this task as soon as the current one has suspended.
void ContinueWith(Run& run, std::coroutine_handle<> task) noexcept;
bool IsStopped(const Run& run);
/// `InvalidOperation` for a task that is empty or used up.
void RequireTask(std::coroutine_handle<> task);

} // namespace engine
