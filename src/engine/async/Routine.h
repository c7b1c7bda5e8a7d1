#pragma once

#include "engine/async/Waits.h"

#include <memory>

namespace engine {

class Component;

/// The handle of a started task. It may be dropped: the task runs on.
class Routine : public Wait {
public:
    Routine() = default;

    bool IsRunning() const;
    /// Ends the task where it waits. Its locals are cleaned up; no further step runs.
    void Stop();

    // Awaiting a routine ends when it ends and passes its failure on.
    bool IsOver() const { return !IsRunning(); }
    void End() const;

private:
    friend class Routines;
    friend void WaitFor(Run& run, std::coroutine_handle<> task, const Routine& wait);

    std::shared_ptr<Run> run;
};

void WaitFor(Run& run, std::coroutine_handle<> task, const Routine& wait);

/// Starts a task that belongs to nobody and runs at once up to its first wait. A
/// failure that nobody awaits is logged.
Routine Start(Task<> task);

/// All started tasks. The frame loop resumes those that are due.
class Routines {
public:
    static Routine Start(Task<> task, Component* owner);
    static void StopAll(const Component& owner);
    static void ResumeDue(); ///< step 5 of a frame
};

} // namespace engine
