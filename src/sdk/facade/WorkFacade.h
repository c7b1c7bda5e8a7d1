#pragma once

#include "engine/async/Routine.h"
#include "engine/types/Callback.h"

#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>

namespace Talvo {

enum class UpdaterState { Prepare, Running, Pause, Kill };

/// Work that wants a share of every frame, as long as its state is `Running`. `Kill` ends it for good.
class IUpdater {
public:
    virtual ~IUpdater() = default;
    virtual UpdaterState State() const = 0;
    virtual void Start() = 0;
    virtual void OnUpdate() = 0;
};

/// Work that other threads leave for the frames of the game. One that is registered runs all of it each frame,
/// also what that adds.
class ThreadHandler : public IUpdater {
public:
    void AddAction(std::function<void()> action); ///< any thread
    UpdaterState State() const override { return state; }
    void Start() override { state = UpdaterState::Running; }
    void OnUpdate() override;

private:
    std::function<void()> TakeNext(); ///< none: all is done

    UpdaterState state = UpdaterState::Prepare;
    std::mutex mutex;
    std::deque<std::function<void()>> actions;
};

/// Work that belongs to no screen and outlives them all.
class WorkFacade {
public:
    /// In seconds of the game; 0: the next frame.
    static engine::Routine Delay(double seconds, engine::Action callback);
    static engine::Routine DoCoroutine(engine::Task<> routine);
    static void KillCoroutine(engine::Routine routine) { routine.Stop(); }

    static void RunOnMainThread(std::function<void()> action); ///< any thread; in a later frame
    static void AddActionToMainThread(std::function<void()> action) { RunOnMainThread(std::move(action)); }

    static void RegisterUpdater(std::shared_ptr<IUpdater> updater); ///< and starts it
    static void AddUpdater(std::shared_ptr<IUpdater> updater); ///< starts when its owner says so
    static void RemoveUpdater(const std::shared_ptr<IUpdater>& updater);

    /// A failure is logged and given to `onException`; what that throws reaches the caller, after `onFinal`.
    static void Try(const std::function<void()>& method,
        const std::function<void(const std::exception_ptr&)>& onException = {},
        const std::function<void()>& onFinal = {});
};

} // namespace Talvo
