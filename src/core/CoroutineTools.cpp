#include "core/CoroutineTools.h"

#include "core/CrashReports.h"
#include "engine/app/Clock.h"
#include "engine/async/MainThread.h"
#include "engine/types/Type.h"

namespace vistoro {

void CallbackPasses::Add(engine::Action callback)
{
    if (std::find(callbacks.begin(), callbacks.end(), callback) == callbacks.end()) {
        callbacks.push_back(std::move(callback));
    }
}

void CallbackPasses::Remove(const engine::Action& callback)
{
    std::erase(callbacks, callback);
}

void CallbackPasses::Run()
{
    std::erase_if(callbacks, [](const engine::Action& callback) { return !callback.IsAlive(); });
    for (std::size_t i = 0; i < callbacks.size(); ++i) {
        const engine::Action callback = callbacks[i]; // the call may change the list
        if (!CrashReports::Guard([&] { callback(); })) {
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
    AddUpdateFunction({ this, &CoroutineTools::PerSecondUpdate });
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
    if (time < 1) {
        return;
    }
    perSecondUpdateFunction.Run();
    time = 0;
    if (perSecondUpdateFunction.IsEmpty()) { // the last ones failed, or their objects are gone
        RemoveUpdateFunction({ this, &CoroutineTools::PerSecondUpdate });
    }
}

void CoroutineTools::StartActionOnMainThread(std::function<void()> action)
{
    engine::MainThread::Run([action = std::move(action)] { Instance()->actions.push_back(action); });
}

engine::Task<> CoroutineTools::RunMainThreadQueue()
{
    while (true) {
        co_await engine::Frames(1);
        if (!actions.empty()) {
            const std::function<void()> action = std::move(actions.front());
            actions.pop_front();
            CrashReports::Guard(action);
        }
    }
}

void CoroutineTools::AddAction(MyAction action)
{
    if (std::find(myActions.begin(), myActions.end(), action) == myActions.end()) {
        myActions.push_back(std::move(action));
    }
}

engine::Task<> CoroutineTools::RunRepeatedActions()
{
    while (true) {
        co_await engine::Frames(1);
        // Those added meanwhile first run in the next frame.
        for (std::size_t i = 0, count = myActions.size(); i < count;) {
            const MyAction action = myActions[i];
            bool isFinished = !action.IsAlive();
            if (!CrashReports::Guard([&] { action(isFinished); }) || isFinished) {
                myActions.erase(myActions.begin() + static_cast<std::ptrdiff_t>(i));
                --count;
            } else {
                ++i;
            }
        }
    }
}

void CoroutineTools::DelayInvoke(engine::Action action, float seconds)
{
    StartRoutine(engine::CallAfter(engine::Seconds(seconds), std::move(action)));
}

} // namespace vistoro
