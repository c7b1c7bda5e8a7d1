#include "sdk/facade/WorkFacade.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "sdk/CoroutineHelper.h"

#include <algorithm>
#include <vector>

namespace Talvo {

namespace {

struct Updaters {
    std::vector<std::shared_ptr<IUpdater>> running; // null: removed
    engine::Routine frames;
};

bool IsOver(const std::shared_ptr<IUpdater>& updater)
{
    return updater == nullptr || updater->State() == UpdaterState::Kill;
}

engine::Task<> UpdateEachFrame()
{
    auto& running = engine::PerRun<Updaters>().running;
    while (!running.empty()) {
        co_await engine::Frames(1);
        for (std::size_t i = 0; i < running.size(); ++i) { // an update may register others
            const std::shared_ptr<IUpdater> updater = running[i];
            if (updater != nullptr && updater->State() == UpdaterState::Running) {
                engine::App::Guard([&] { updater->OnUpdate(); });
            }
        }
        std::erase_if(running, IsOver);
    }
}

} // namespace

void ThreadHandler::AddAction(std::function<void()> action)
{
    if (action) {
        const std::lock_guard lock(mutex);
        actions.push_back(std::move(action));
    }
}

std::function<void()> ThreadHandler::TakeNext()
{
    const std::lock_guard lock(mutex);
    if (actions.empty()) {
        return {};
    }
    std::function<void()> next = std::move(actions.front());
    actions.pop_front();
    return next;
}

void ThreadHandler::OnUpdate()
{
    while (const std::function<void()> action = TakeNext()) {
        engine::App::Guard(action);
    }
}

engine::Routine WorkFacade::Delay(double seconds, engine::Action callback)
{
    return CoroutineHelper::StartDelayed(seconds, std::move(callback));
}

engine::Routine WorkFacade::DoCoroutine(engine::Task<> routine)
{
    return CoroutineHelper::Begin(std::move(routine));
}

void WorkFacade::RunOnMainThread(std::function<void()> action)
{
    if (action) {
        engine::MainThread::Post(std::move(action));
    }
}

void WorkFacade::RegisterUpdater(std::shared_ptr<IUpdater> updater)
{
    if (updater) {
        AddUpdater(updater);
        updater->Start();
    }
}

void WorkFacade::AddUpdater(std::shared_ptr<IUpdater> updater)
{
    Updaters& updaters = engine::PerRun<Updaters>();
    updaters.running.push_back(std::move(updater));
    if (!updaters.frames.IsRunning()) {
        updaters.frames = CoroutineHelper::Begin(UpdateEachFrame());
    }
}

void WorkFacade::RemoveUpdater(const std::shared_ptr<IUpdater>& updater)
{
    auto& running = engine::PerRun<Updaters>().running;
    if (const auto found = std::ranges::find(running, updater); found != running.end()) {
        *found = nullptr; // the frame may be on its way through them
    }
}

void WorkFacade::Try(const std::function<void()>& method,
    const std::function<void(const std::exception_ptr&)>& onException, const std::function<void()>& onFinal)
{
    if (!method) {
        return;
    }
    std::exception_ptr unhandled;
    try {
        method();
    } catch (...) {
        const std::exception_ptr failure = std::current_exception();
        engine::Log::Exception(failure);
        try {
            if (onException) {
                onException(failure);
            }
        } catch (...) {
            unhandled = std::current_exception();
        }
    }
    if (onFinal) {
        onFinal();
    }
    if (unhandled) {
        std::rethrow_exception(unhandled);
    }
}

} // namespace Talvo
