#include "core/EventMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "level/GameTouchManager.h"
#include "level/LevelEvents.h"
#include "level/UseMagnifier.h"
#include "props/GetNewRadarView.h"
#include "props/NewRadarHelpView.h"
#include "props/NewRadarItem.h"
#include "props/NewRadarManager.h"
#include "props/NewRadarProp.h"
#include "props/NewRadarTip.h"
#include "props/PropBar.h"
#include "props/ScenesImageTipBg.h"
#include "support/FirstMapApp.h"
#include "widgets/LevelScreen.h"

using namespace vistoro;
using engine::Object;
using engine::Ref;
using engine::Vector2;
using engine::Vector3;
using Kind = EventKinds::ERadar2Activation;

namespace {

class NewRadarTest : public vistoro::test::FirstMapApp {
protected:
    void Play()
    {
        Begin();
        GameConfig::GetConfig<NewRadarConfig>()->radar_level_datas_new = { { 0, 60 }, { 2, 30 }, { 3, 10 } };
        EnterMap();
    }
    static NewRadarManager& Radar() { return *NewRadarManager::Current(); }
    static Ref<NewRadarProp> Button()
    {
        const Ref<Object> button = PropBar::GetRadarProp()->Button(PropType::NewRadarProp);
        return button ? button->GetComponent<NewRadarProp>() : nullptr;
    }
    static std::string ShownLevel()
    {
        for (const auto& label : Button()->GetObject().FindComponents<engine::Label>()) {
            if (label->Text().starts_with("LV.")) {
                return label->Text();
            }
        }
        return {};
    }
};

} // namespace

TEST_F(NewRadarTest, ItsLessonLeadsToAStartAndALevelForFree)
{
    Play();
    FindAny();
    EXPECT_FALSE(Button());
    FindAny();
    ASSERT_TRUE(Button());
    ASSERT_TRUE(Tap("NewRadarAndGlassGuide", "Prop"));
    ASSERT_TRUE(app->StepUntil([] { return IsShown("NewRadarHelpView"); }, 5)) << "the first time it explains itself";
    ViewMgr::Instance()->CloseView<NewRadarHelpView>();
    ViewMgr::Instance()->GetView<NewRadarTip>()->Back();
    EXPECT_TRUE(IsShown("NewRadarTip"));

    ASSERT_TRUE(Tap("NewRadarTip", "Use"));
    EXPECT_TRUE(Radar().IsActivate());
    EXPECT_EQ(Radar().NewRadarLevel(), 0);
    Step(60);
    std::string levelAtNextPopup;
    LevelManager::Instance()->AddActionInQueueTask(engine::Action([&] { levelAtNextPopup = ShownLevel(); }),
        LevelPopSort::ContinuousTaskGuide, QueueTaskScenesType::Normal);
    ASSERT_TRUE(Tap("NewRadarTip", "Use"));
    EXPECT_EQ(Radar().NewRadarLevel(), 1);
    EXPECT_EQ(ShownLevel(), "LV.1") << "until its picture has landed";
    Step(300);
    EXPECT_EQ(levelAtNextPopup, "LV.2") << "others wait for the flight";
    EXPECT_FALSE(IsShown("NewRadarTip"));
    EXPECT_FALSE(IsShown("RadarImageFlyEffect"));
    EXPECT_EQ(ShownLevel(), "LV.2");
}

TEST_F(NewRadarTest, ATargetsCircleGoesWithAFindInItAndTheNextScanTakesItsTime)
{
    WriteData("NativeData/GuideData.json",
        R"({ "isNewInit": true, "isRadarGuide": true, "guideRadar2": true, "isShowRadarTip": true })");
    Play();
    ASSERT_TRUE(Button());
    Radar().ActivateRadar(Kind::UseItem);
    ASSERT_TRUE(Radar().IsCanShowNewRadarItem()) << "the first one waits at once";
    Button()->OnButtonClick();
    Step(90);
    ASSERT_TRUE(Radar().IsShowNewRadarItem());
    Button()->OnButtonClick();
    Step(30);
    for (const int width : { 650, 450 }) { // on the way there, and when it has come
        engine::Screen::SetWindowSize(width, 1000);
        Step();
        const auto tip = LevelScreen::Current()->GetObject().FindComponent<ScenesImageTipBg>();
        ASSERT_TRUE(tip);
        const Vector2 rim = engine::Camera::Main()->WorldToScreen(Radar().GetNewRadarItem()->TipPosition());
        EXPECT_NEAR(engine::Camera::Interface()->WorldToScreen(tip->GetTransform().Position()).y, rim.y, 1) << width;
    }

    const Vector2 middle = Radar().GetNewRadarItem()->GetTransform().Position().XY();
    const auto away = [&](const Ref<Object>& item) { return (item->GetTransform().Position().XY() - middle).Length(); };
    const auto items = Level().ItemsInReach();
    const auto [nearest, farthest] = std::minmax_element(
        items.begin(), items.end(), [&](const auto& a, const auto& b) { return away(a) < away(b); });
    EXPECT_LE(away(*nearest), 3.0f);
    Find(*farthest);
    EXPECT_TRUE(Radar().IsShowNewRadarItem());
    Find(*nearest);
    EXPECT_FALSE(Radar().IsShowNewRadarItem());

    // Two finds make a level of 30 s, once the picture of it has flown.
    EXPECT_EQ(Radar().NewRadarLevel(), 1);
    ASSERT_TRUE(app->StepUntil([] { return Radar().Time() > 1; }, 10));
    app->SetFocus(false);
    app->Step(60); // in another window, where it scans nothing
    app->SetFocus(true);
    EXPECT_FALSE(Radar().IsCanShowNewRadarItem());
    EXPECT_TRUE(app->StepUntil([] { return Radar().IsCanShowNewRadarItem(); }, 31));

    // It calls until it is tapped, but nobody who is in another window.
    const auto isHeard = [] { return IsHeard("radar"); };
    EXPECT_TRUE(app->StepUntil(isHeard, 7));
    app->SetFocus(false);
    EXPECT_TRUE(app->StepUntil([&] { return !isHeard(); }, 5));
    EXPECT_FALSE(app->StepUntil(isHeard, 10));
    app->SetFocus(true);

    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
    EXPECT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::NoLoad; }, 10));
}

TEST_F(NewRadarTest, WhoAsksForItWhileTheMagnifierFliesSeesBoth)
{
    WriteData("NativeData/GuideData.json", R"({ "isNewInit": true, "isRadarGuide": true })");
    Play();
    Radar().ActivateRadar(Kind::UseItem);
    ASSERT_TRUE(Level().MagnifierFindItem());
    Step(20);
    Button()->OnButtonClick();
    Step(120);
    const Ref<engine::Camera> camera = engine::Camera::Main();
    const Vector3 circle = Radar().GetNewRadarItem()->GetTransform().Position();
    const Vector2 wanted = GameTouchManager::Instance()->JudgeWhetherCameraIsOut(circle, camera->Size()).XY();
    EXPECT_LT((camera->GetTransform().Position().XY() - wanted).Length(), 0.01f) << "the last wish counts";
    EXPECT_TRUE(LevelManager::Instance()->UseMagnifier()->IsShowing()) << "the magnifier was paid for";
}

TEST_F(NewRadarTest, AfterTheLastFindItCallsNobody)
{
    WriteData("NativeData/GuideData.json", R"({ "isNewInit": true, "isRadarGuide": true, "guideRadar2": true })");
    Play();
    Radar().ActivateRadar(Kind::UseItem);
    while (Level().ResidueTreasureCount() > 1) {
        Level().FindItem(Level().ItemsInReach().front());
    }
    EXPECT_TRUE(Radar().IsCanShowNewRadarItem());
    Level().FindItem(Level().ItemsInReach().front());
    EXPECT_FALSE(Radar().IsCanShowNewRadarItem());
    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
    EXPECT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::NoLoad; }, 10));
}

TEST_F(NewRadarTest, WhoLeavesWithAStartedRadarIsAskedFirst)
{
    WriteData("NativeData/GuideData.json", R"({ "isNewInit": true, "isRadarGuide": true })");
    Play();
    int left = 0, asked = 0;
    const engine::Action leave([&left] { ++left; });
    EventMgr::Instance().AddListener<LevelLeaveEvent>(
        [&](const LevelLeaveEvent& event) { asked += event.leave ? 1 : 0; });
    const auto tryToLeave = [&] {
        engine::Action action = leave;
        EventMgr::Instance().Raise(LevelLeaveEvent(action));
        action();
    };
    tryToLeave();
    EXPECT_EQ(left, 1);
    Radar().ActivateRadar(Kind::UseItem);
    for (const auto& [answer, leaves] : { std::pair("No", 1), std::pair("Yes", 2) }) {
        tryToLeave();
        ASSERT_TRUE(Tap("NewRadarExitTip", answer));
        Step(30);
        EXPECT_EQ(left, leaves);
        EXPECT_EQ(asked, leaves) << "others may ask, too, but only after it";
    }
}

TEST_F(NewRadarTest, ItsButtonShowsALevelThatCameByFinds)
{
    WriteData("NativeData/GuideData.json", R"({ "isNewInit": true, "isRadarGuide": true, "isShowRadarTip": true })");
    Play();
    GameConfig::GetConfig<NewRadarConfig>()->pop_window_show_count = 1;
    EXPECT_EQ(ShownLevel(), "LV.1");
    FindAny();
    FindAny();
    ASSERT_TRUE(app->StepUntil([] { return IsShown("NewRadarTip"); }, 5)) << "its page opens by itself";
    Step(60);
    ViewMgr::Instance()->GetView<NewRadarTip>()->Back();
    Step(30);
    EXPECT_FALSE(Radar().IsActivate());
    EXPECT_EQ(ShownLevel(), "LV.2");
}

TEST_F(NewRadarTest, ABatteryStartsItAndTheNextOneLiftsIt)
{
    WriteData("NativeData/GuideData.json", R"({ "isNewInit": true, "isRadarGuide": true, "isShowRadarTip": true })");
    Play();
    ViewMgr::Instance()->ShowView<GetNewRadarView>({ .data = ViewDatas::Of(GetNewRadarView::Mode::Guide) });
    ASSERT_TRUE(Tap("GetNewRadarView", "Use"));
    Step(240);
    EXPECT_TRUE(Radar().IsActivate());
    EXPECT_EQ(Radar().NewRadarLevel(), 0);
    EXPECT_EQ(PlayerDataMgr::Instance().BatteryCount(), 2) << "three were a gift";

    const Ref<Object> bubble = Button()->GetObject().Find("Tip");
    EXPECT_TRUE(bubble->IsActive()) << "it has found something";
    ViewMgr::Instance()->ShowView<NewRadarTip>();
    ASSERT_TRUE(Tap("NewRadarTip", "Use"));
    EXPECT_FALSE(bubble->IsActive());
    Step(240);
    EXPECT_TRUE(bubble->IsActive()) << "nobody has touched the picture";
    EXPECT_EQ(Radar().NewRadarLevel(), 1);
    EXPECT_EQ(PlayerDataMgr::Instance().BatteryCount(), 1);
}

TEST_F(NewRadarTest, CirclesLieWhereThePictureIsOpen)
{
    Start();
    engine::Random::SetSeed(7);
    const Vector2 tile { 10, 17 };
    struct Case {
        std::vector<int> openAreas;
        Vector2 target;
        bool canMove; ///< else the circle is drawn right around it
    };
    for (const Case& each :
        { Case { { 1 }, { 10, 17 }, true }, Case { { 1 }, { 30, 17 }, false }, Case { { 1, 2 }, { 30, 17 }, true },
            Case { { 1, 2, 3 }, { 10, 50 }, true }, Case { { 1, 2, 3 }, { 30, 50 }, false },
            Case { { 1, 2, 3, 4 }, { 30, 50 }, true }, Case { { 1 }, { 1, 1 }, true },
            Case { { 1, 3 }, { 30, 17 }, false }, Case { { 3, 4 }, { 30, 17 }, false } }) {
        const auto region = NewRadarManager::Region(each.openAreas, tile, 2);
        int moved = 0;
        for (int i = 0; i < 50; ++i) {
            const Vector2 point = NewRadarManager::GetPoint(each.target, region, 3);
            EXPECT_LE((point - each.target).Length(), 3.001f);
            moved += point != each.target;
        }
        EXPECT_EQ(moved > 25, each.canMove)
            << each.openAreas.size() << " open: " << each.target.x << " " << each.target.y;
    }
}

TEST(NewRadarConfigTest, AFetchedTableThatCantServeDoesNoHarm)
{
    NewRadarConfig config;
    EXPECT_EQ(config.GetToLevelNeedFindCount(9), 50);
    EXPECT_EQ(config.GetCurrentLevelTime(9), 60);
    config.radar_level_datas_new = { { 0, 100 } };
    EXPECT_EQ(config.GetGuideFindCount(), 40);
    config.radar_level_datas_new = { { 0, 0 }, { 7, -5 }, { -3, 60 } };
    EXPECT_EQ(config.GetGuideFindCount(), 7);
    EXPECT_EQ(config.GetCurrentLevelTime(1), 1);
    EXPECT_EQ(config.GetToLevelNeedFindCount(2), 1);
}
