#include "core/DialogView.h"
#include "core/NoWifiPopupView.h"
#include "core/ViewAttribute.h"
#include "core/WaitLoadingView.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "hud/LevelPauseView.h"
#include "level/LevelManager.h"
#include "support/GameViews.h"
#include "support/LevelApp.h"

namespace vistoro {
namespace {

constexpr auto Queue = QueueTaskScenesType::Normal;

class MissingPopup : public WaitLoadingView {
public:
    static void Describe(engine::Type<MissingPopup>& type)
    {
        type.Base<WaitLoadingView>();
        type.Attribute(ViewAttribute("Views/MissingPopup"));
    }
};

class PopupQueueTest : public test::ViewsTest {
protected:
    PopupQueueTest() { engine::Object::Create("LevelManager")->AddComponent<LevelManager>(); }

    void Add(LevelPopSort sort, char name)
    {
        LevelManager::Instance()->AddActionInQueueTask([this, name] { calls += name; }, sort, Queue);
    }

    QueueTaskManager& queues = QueueTaskManager::Instance();
    std::string calls;
};

TEST_F(PopupQueueTest, TheMostImportantGoesFirstOneATrigger)
{
    queues.LockQueueTaskList(Queue);
    queues.LockQueueTaskList(Queue);
    Add(LevelPopSort::Rate, 'r');
    Add(LevelPopSort::AreaUnlock, 'u');
    Add(LevelPopSort::AD, 'a');
    Add(LevelPopSort::Rate, 'R'); // in the place of the first
    queues.UnlockQueueTaskList(Queue, true);
    EXPECT_EQ(calls, "");
    queues.UnlockQueueTaskList(Queue, true);
    EXPECT_EQ(calls, "a"); // actions hold nothing, and start nothing
    queues.TriggerQueueTask(Queue);
    queues.TriggerQueueTask(Queue);
    EXPECT_EQ(calls, "auR");
    EXPECT_TRUE(queues.QueueTaskListIsFinished(Queue));
}

TEST_F(PopupQueueTest, PopupsShowOneAfterAnother)
{
    const auto manager = LevelManager::Instance();
    engine::Action next;
    const LevelPopupView::CloseCallback keep = [&](const engine::Action& go) { next = go; };
    manager->AddPopupViewInQueueTask(
        LevelPopSort::Rate, LevelPopupView(engine::TypeOf<DialogView>(), keep, ViewDatas::Of("yes", "no")), Queue);
    manager->AddPopupViewInQueueTask(LevelPopSort::AD, LevelPopupView(engine::TypeOf<MissingPopup>()), Queue);
    manager->AddPopupViewInQueueTask(LevelPopSort::NoADPopup, LevelPopupView(engine::TypeOf<NoWifiPopupView>()), Queue);
    WaitFor<DialogView>()->CloseSelf();
    Step(10);
    EXPECT_FALSE(views->IsViewShow<NoWifiPopupView>()); // until the dialog's owner lets go
    next();
    // The one that cannot be loaded comes first and holds nobody.
    WaitFor<NoWifiPopupView>();
    EXPECT_GE(TakeComplaints().size(), 1u);
}

TEST_F(PopupQueueTest, APopupThatWasLoadingWhenItsQueueWasClearedStaysAway)
{
    const auto manager = LevelManager::Instance();
    manager->AddPopupViewInQueueTask(LevelPopSort::AD, LevelPopupView(engine::TypeOf<NoWifiPopupView>()), Queue);
    ASSERT_FALSE(views->IsViewShow<NoWifiPopupView>());
    queues.ClearQueueTaskList(Queue); // the player has left
    manager->AddPopupViewInQueueTask(
        LevelPopSort::Rate, LevelPopupView(engine::TypeOf<DialogView>(), ViewDatas::Of("yes", "no")), Queue);
    WaitFor<DialogView>();
    Step(10);
    EXPECT_FALSE(views->IsViewShow<NoWifiPopupView>());
    if (const auto missed = views->GetView<NoWifiPopupView>()) {
        EXPECT_FALSE(missed->ViewCanvasGroup()->BlocksInput()) << "nobody sees it, yet it takes all touches";
    }
}

TEST_F(PopupQueueTest, AnInvitationWaitsUntilNoFingerIsAboutToTap)
{
    LevelPopupView invitation(engine::TypeOf<NoWifiPopupView>());
    invitation.isUnasked = true;
    invitation.ShowByQueueTask(Queue);
    for (int taps = 0; taps < 4; ++taps) {
        Step(60);
        engine::Touches::ScriptTap({ 5, 5 });
    }
    Step(100);
    EXPECT_FALSE(views->IsViewShow<NoWifiPopupView>());
    EXPECT_TRUE(queues.IsLocked(Queue)) << "what comes after it waits, too";
    Step(40);
    EXPECT_TRUE(views->IsViewShow<NoWifiPopupView>());
}

TEST_F(PopupQueueTest, ALockFromBeforeTheLevelFreesNobody)
{
    std::optional<QueueLock> fromHome(Queue);
    queues.ClearQueueTaskList(Queue); // a level opens
    const QueueLock lesson(Queue);
    Add(LevelPopSort::Rate, 'r');
    fromHome.reset();
    EXPECT_EQ(calls, "");
}

TEST_F(PopupQueueTest, TheEndOfALockBearsWithWhatComesNextAndStartsNothingWhileTheGameEnds)
{
    const auto fail = [this] {
        calls += 'f';
        throw engine::InvalidOperation("it can't open");
    };
    {
        const QueueLock lock(Queue);
        LevelManager::Instance()->AddActionInQueueTask({ fail }, LevelPopSort::AD, Queue);
    }
    EXPECT_EQ(calls, "f");
    EXPECT_EQ(TakeComplaints().size(), 1u);
    {
        const QueueLock lock(Queue);
        Add(LevelPopSort::Rate, 'r');
        engine::App::Quit();
    }
    EXPECT_EQ(calls, "f");
}

class CoveredLevelTest : public test::LevelApp {
protected:
    template <class T> void Show(ViewRequest<T> request = {})
    {
        ViewMgr::Instance()->ShowView<T>(std::move(request));
        ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<T>(); }));
        Step(60); // it has come in
    }
    void Add(LevelPopSort sort, char name)
    {
        const auto turn = [this, name] {
            const QueueLock othersWait(Queue);
            calls += name;
        };
        LevelManager::Instance()->AddActionInQueueTask(turn, sort, Queue);
    }

    std::string calls;
};

TEST_F(CoveredLevelTest, AllWaitForThePauseAndComeInTheirOrder)
{
    BeginAtHome();
    Open(*Map().findit);
    Show<LevelPauseView>();
    Add(LevelPopSort::Rate, 'r');
    Step(5);
    Add(LevelPopSort::AreaUnlock, 'u');
    ViewMgr::Instance()->CloseView<LevelPauseView>();
    Step(60);
    EXPECT_EQ(calls, "ur");
}

TEST_F(CoveredLevelTest, WhatClosesOverThePauseOrComesAfterItLetsNothingElseCome)
{
    BeginAtHome();
    Open(*Map().findit);
    Show<LevelPauseView>();
    Show<DialogView>({ .data = ViewDatas::Of("yes", "no"), .closed = [lock = std::make_shared<QueueLock>(Queue)] {} });
    Add(LevelPopSort::Rate, 'r');
    ViewMgr::Instance()->CloseView<DialogView>();
    Step(60);
    EXPECT_EQ(calls, "");
    ViewMgr::Instance()->CloseView<LevelPauseView>();
    Show<NoWifiPopupView>();
    EXPECT_EQ(calls, "");
    ViewMgr::Instance()->CloseView<NoWifiPopupView>();
    Step(60);
    EXPECT_EQ(calls, "r");
}

TEST_F(CoveredLevelTest, WhatWaitsWhenThePlayerLeavesHoldsNothingInTheNextLevel)
{
    BeginAtHome();
    Open(*Map().findit);
    Show<LevelPauseView>();
    Add(LevelPopSort::Rate, 'r');
    ViewMgr::Instance()->GetView<LevelPauseView>()->Quit();
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    Step(60);
    Open(*Map().findit);
    Add(LevelPopSort::AreaUnlock, 'u');
    Step(10);
    EXPECT_EQ(calls, "u");
    Show<LevelPauseView>();
    Add(LevelPopSort::Rate, 'R'); // and the game ends
}

} // namespace
} // namespace vistoro
