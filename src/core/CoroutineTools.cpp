#include "core/CoroutineTools.h"

#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/types/Type.h"
#include "services/FirebaseUtil.h"

#include <deque>
#include <mutex>

namespace vistoro {

namespace {

/// Other threads may add at any time, also before the component exists.
struct MainThreadQueue {
    std::mutex mutex;
    std::deque<std::function<void()>> actions;
};

MainThreadQueue& Queue()
{
    static MainThreadQueue queue;
    return queue;
}

/// False when the call failed; the failure is reported then.
bool CallGuarded(const std::function<void()>& call)
{
    try {
        call();
        return true;
    } catch (...) {
        FirebaseUtil::LogException(std::current_exception());
        engine::Log::Exception(std::current_exception());
        return false;
    }
}

engine::Task<> CallLater(engine::Action action, float seconds)
{
    co_await engine::Seconds(seconds);
    action();
}

} // namespace

bool CallbackPasses::Add(engine::Action callback)
{
    if (std::find(callbacks.begin(), callbacks.end(), callback) != callbacks.end()) {
        return false;
    }
    callbacks.push_back(std::move(callback));
    return true;
}

bool CallbackPasses::Remove(const engine::Action& callback)
{
    const auto place = std::find(callbacks.begin(), callbacks.end(), callback);
    if (place == callbacks.end()) {
        return false;
    }
    callbacks.erase(place);
    return true;
}

void CallbackPasses::Run()
{
    std::erase_if(callbacks, [](const engine::Action& callback) { return !callback.IsAlive(); });
    for (position = 0; position < callbacks.size(); ++position) {
        const engine::Action callback = callbacks[position]; // the call may change the list
        if (!CallGuarded([&] { callback(); })) {
            Remove(callback);
        }
    }
}

void CoroutineTools::Describe(engine::Type<CoroutineTools>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::CreateOnNewSceneObject));
}

void CoroutineTools::OnCreate()
{
    ComponentSingleton::OnCreate();
    StartRoutine(RunMainThreadQueue());
    StartRoutine(RunRepeatedActions());
}

void CoroutineTools::OnUpdate()
{
    updateFunction.Run();
}

void CoroutineTools::AddPerSecondUpdateFunction(engine::Action function)
{
    if (perSecondUpdateFunction.IsEmpty()) {
        AddUpdateFunction({ this, &CoroutineTools::PerSecondUpdate });
    }
    perSecondUpdateFunction.Add(std::move(function));
}

void CoroutineTools::RemovePerSecondUpdateFunction(const engine::Action& function)
{
    perSecondUpdateFunction.Remove(function);
    if (perSecondUpdateFunction.IsEmpty()) {
        RemoveUpdateFunction({ this, &CoroutineTools::PerSecondUpdate });
    }
}

void CoroutineTools::PerSecondUpdate()
{
    time += engine::Clock::Step();
    if (time >= 1) {
        perSecondUpdateFunction.Run();
        time = 0;
    }
}

void CoroutineTools::StartActionOnMainThread(std::function<void()> action)
{
    const std::lock_guard lock(Queue().mutex);
    Queue().actions.push_back(std::move(action));
}

engine::Task<> CoroutineTools::RunMainThreadQueue()
{
    while (true) {
        std::function<void()> action;
        {
            const std::lock_guard lock(Queue().mutex);
            if (!Queue().actions.empty()) {
                action = std::move(Queue().actions.front());
                Queue().actions.pop_front();
            }
        }
        if (action) {
            CallGuarded(action);
        }
        co_await engine::Frames(1);
    }
}

engine::Task<> CoroutineTools::RunRepeatedActions()
{
    while (true) {
        // Those added meanwhile first run in the next frame.
        for (std::size_t i = 0, count = myActions.size(); i < count;) {
            const MyAction action = myActions[i];
            bool isFinished = false;
            if (!CallGuarded([&] { isFinished = action(); }) || isFinished) {
                myActions.erase(myActions.begin() + static_cast<std::ptrdiff_t>(i));
                --count;
            } else {
                ++i;
            }
        }
        co_await engine::Frames(1);
    }
}

void CoroutineTools::DelayInvoke(engine::Action action, float seconds)
{
    StartRoutine(CallLater(std::move(action), seconds));
}

} // namespace vistoro
