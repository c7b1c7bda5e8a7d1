#pragma once

#include "core/ComponentSingleton.h"
#include "engine/types/Callback.h"

#include <deque>
#include <functional>
#include <vector>

namespace vistoro {

/// Callbacks that run once a frame or once a second for whoever registered them.
/// The list may change while it runs: what is added is called in the same pass,
/// and whoever moves into the place of a removed one waits for the next.
class CallbackPasses {
public:
    void Add(engine::Action callback); ///< nothing when an equal one is there
    void Remove(const engine::Action& callback);
    bool IsEmpty() const { return callbacks.empty(); }
    /// A callback that fails is reported and removed; one whose object is gone is dropped.
    void Run();

private:
    std::vector<engine::Action> callbacks;
};

/// The game's clockwork: it lives for the whole run and calls others, so that
/// countdowns, downloads and delayed steps outlive the screens that start them.
/// All times are scaled game time.
class CoroutineTools : public ComponentSingleton<CoroutineTools> {
public:
    static void Describe(engine::Type<CoroutineTools>& type);

    void AddUpdateFunction(engine::Action function) { updateFunction.Add(std::move(function)); }
    void RemoveUpdateFunction(const engine::Action& function) { updateFunction.Remove(function); }

    /// Called when at least a second has passed since the last time; the excess is dropped.
    void AddPerSecondUpdateFunction(engine::Action function);
    void RemovePerSecondUpdateFunction(const engine::Action& function);

    /// Any thread. One queued action runs in each frame, the oldest first.
    static void StartActionOnMainThread(std::function<void()> action);

    void DelayInvoke(engine::Action action, float seconds);

    /// Called in every frame until it sets `isFinished`.
    using MyAction = engine::Callback<void(bool& isFinished)>;
    void AddAction(MyAction action); ///< nothing when an equal one is there

    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Task<> RunMainThreadQueue();
    engine::Task<> RunRepeatedActions();
    void PerSecondUpdate();

    CallbackPasses updateFunction, perSecondUpdateFunction;
    std::deque<std::function<void()>> actions; // of `StartActionOnMainThread`
    std::vector<MyAction> myActions;
    float time = 0; // seconds since the last per-second pass
};

} // namespace vistoro
