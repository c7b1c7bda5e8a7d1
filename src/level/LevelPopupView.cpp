#include "level/LevelPopupView.h"

#include "core/GameLog.h"
#include "core/ViewBase.h"
#include "core/ViewMgr.h"
#include "engine/app/Clock.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/input/Touches.h"

namespace vistoro {

namespace {

constexpr float Stillness = 2; // seconds without a touch, before a popup that nobody has asked for

/// Ends sooner when the popup is no longer due.
engine::Task<> AskWhenStill(const engine::TypeInfo* view, ViewRequest<> request)
{
    const auto isSettled = [isDue = request.isDue, still = 0.0f]() mutable {
        still = engine::Touches::All().empty() ? still + engine::Clock::Step() : 0;
        return still >= Stillness || !isDue();
    };
    co_await engine::Until(isSettled);
    ViewMgr::Instance()->ShowView(*view, std::move(request));
}

} // namespace

void LevelPopupView::ShowOnce(std::function<bool()> isSeen, std::function<void()> setSeen)
{
    isDue = [isSeen = std::move(isSeen)] { return !isSeen(); };
    openCallBack = [setSeen = std::move(setSeen)](const engine::Ref<ViewBase>&) { setSeen(); };
}

void LevelPopupView::ShowByQueueTask(QueueTaskScenesType scenesType) const
{
    GameLog::LogFormat("关卡内{0}弹窗显示", viewType->Name());
    QueueTaskManager& queues = QueueTaskManager::Instance();
    queues.LockQueueTaskList(scenesType);

    const auto isInTime = [&queues, scenesType, round = queues.Round(scenesType)] {
        return queues.Round(scenesType) == round;
    };
    const engine::Action next = [&queues, scenesType, isInTime] {
        if (isInTime()) {
            queues.UnlockQueueTaskList(scenesType, true);
        }
    };
    engine::Action closed = next;
    if (closeCallback) {
        closed = [closeCallback = closeCallback, next] { closeCallback(next); };
    }
    const OpenCallBack opened = [openCallBack = openCallBack](const engine::Ref<ViewBase>& view) {
        if (view) { // else it had nothing to show
            view->SwallowFirstTaps();
        }
        openCallBack(view);
    };
    // A level may begin or end while the view loads. If it doesn't show then, the next one has its turn.
    ViewRequest<> request { .data = datas, .before = before, .opened = opened, .closed = closed, .failed = next };
    request.isDue = [isInTime, isDue = isDue] { return isInTime() && (!isDue || isDue()); };
    if (isUnasked) {
        engine::Start(AskWhenStill(viewType, std::move(request)));
    } else {
        ViewMgr::Instance()->ShowView(*viewType, std::move(request));
    }
}

} // namespace vistoro
