#include "home/notices/NoticeManager.h"

#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "home/BackgroundView.h"
#include "home/maps/MainHalfPageView.h"
#include "home/notices/NewMapView.h"
#include "home/settings/SettingView.h"
#include "support/LevelApp.h"

namespace vistoro {
namespace {

class NoticesTest : public test::LevelApp {
protected:
    static bool IsTold() { return ViewMgr::Instance()->IsViewShow<NewMapView>(); }
};

TEST_F(NoticesTest, AnOpenMapIsPresentedOnceWhenHomeIsInFront)
{
    WriteData("NativeData/NoticeData.json", R"({ "noticeMap": ["gone", "newyork", "ocean"] })");
    Start();
    ASSERT_TRUE(StepToHome());
    const auto views = ViewMgr::Instance();
    views->ShowView<MainHalfPageView>({ .isSync = true });
    Step(150);
    EXPECT_FALSE(IsTold()) << "something else is in front";
    views->CloseView<MainHalfPageView>();

    ASSERT_TRUE(app->StepUntil(&IsTold));
    EXPECT_TRUE(QueueTaskManager::Instance().IsLocked(QueueTaskScenesType::MainEffect)) << "other popups wait";
    views->GetView<NewMapView>()->OnPlay();
    EXPECT_TRUE(app->StepUntil([&] { return views->IsViewShow<TipView>(); })) << "the one before it is not passed yet";
    EXPECT_TRUE(IsTold());
    EXPECT_FALSE(NoticeManager::Instance().IsAddNoticeMap("newyork"));
    EXPECT_TRUE(NoticeManager::Instance().IsAddNoticeMap("ocean")) << "one at a time";

    views->CloseView<NewMapView>();
    ASSERT_TRUE(app->StepUntil(&IsTold));
    views->CloseView<NewMapView>();
    Step(150);
    EXPECT_FALSE(IsTold());
    EXPECT_FALSE(QueueTaskManager::Instance().IsLocked(QueueTaskScenesType::MainEffect));
    EXPECT_TRUE(NoticeManager::Instance().IsAddNoticeMap("gone")) << "it may come back";
}

TEST_F(NoticesTest, WhoOpensALevelWhileTheNewsLoadHearsThemLater)
{
    WriteData("NativeData/NoticeData.json", R"({ "noticeMap": ["newyork"] })");
    BeginAtHome();
    const auto views = ViewMgr::Instance();
    ASSERT_TRUE(app->StepUntil([&] { return views->ViewIsLoading(engine::TypeOf<NewMapView>()); }));
    views->ShowView<SettingView>(); // tapped in the same moment
    Open(*Map().findit);
    EXPECT_FALSE(IsTold());
    EXPECT_FALSE(views->IsViewShow<SettingView>());
    EXPECT_TRUE(NoticeManager::Instance().IsAddNoticeMap("newyork")) << "nobody has seen it";

    Leave();
    views->ShowView<BackgroundView>();
    EXPECT_TRUE(app->StepUntil(&IsTold));
    EXPECT_FALSE(NoticeManager::Instance().IsAddNoticeMap("newyork"));
}

} // namespace
} // namespace vistoro
