#include "core/EventMgr.h"
#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/storage/Files.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "progression/ChestConfig.h"
#include "progression/ContinuousTaskRemoteConfig.h"
#include "progression/LevelQuestConfig.h"
#include "progression/quests/ContinuousTaskGuide.h"
#include "progression/quests/ContinuousTaskLogic.h"
#include "progression/quests/ContinuousTaskViewUI.h"
#include "progression/quests/LevelQuestShowTipEffectView.h"
#include "progression/quests/LevelQuestUI.h"
#include "progression/quests/LevelQuestUILogic.h"
#include "progression/quests/QuestEvents.h"
#include "sdk/outside/AdsMediation.h"
#include "support/LevelApp.h"
#include "widgets/CoinBar.h"
#include "widgets/LevelScreen.h"
#include "widgets/MoveEffect.h"

#include <set>

using namespace vistoro;

namespace {

class QuestsTest : public vistoro::test::LevelApp {
protected:
    void Open() { LevelApp::Open(*Map().findit); }
    static MapLevelFindIt& Level() { return dynamic_cast<MapLevelFindIt&>(*Map().findit->MapLevelBase()); }
    static int Coins() { return PlayerDataMgr::Instance().Coin(); }
    static std::shared_ptr<ContinuousTaskRemoteConfig> PerfectQuest()
    {
        return GameConfig::GetConfig<ContinuousTaskRemoteConfig>();
    }
    static std::shared_ptr<LevelQuestConfig> TimeQuest() { return GameConfig::GetConfig<LevelQuestConfig>(); }
    static void BeginBothAtOnce()
    {
        PerfectQuest()->function_open_find_count = 0;
        TimeQuest()->function_open_level_num_start = 1;
        TimeQuest()->find_count = 0;
    }
    static bool IsLevelOnTop() { return ViewMgr::GetTopView() == LevelScreen::Current(); }
    void Close(const char* view) ///< once it has come
    {
        ASSERT_TRUE(app->StepUntil([&] { return ViewMgr::Instance()->IsViewShow(ScreenNamed(view)); }, 10)) << view;
        Step(30);
        ViewMgr::Instance()->CloseView(ScreenNamed(view));
        ASSERT_TRUE(app->StepUntil(&IsLevelOnTop));
        Step(30);
    }
    void Restart() ///< as after a kill
    {
        app.reset();
        engine::Files::FinishWriting();
        Start();
        ASSERT_TRUE(StepToHome());
    }
};

} // namespace

TEST_F(QuestsTest, EachTargetInTimePaysMoreAndALateOneBeginsAnew)
{
    BeginAtHome();
    TimeQuest()->function_open = false; // no widget: the rules alone
    TimeQuest()->quest_level_datas = { { 60, 1 }, { 0, 5 } };
    Open();
    LevelQuestUILogic quest(&Level());
    int coins = Coins();
    for (const int reward : { 1, 5, 5 }) {
        ASSERT_TRUE(quest.RequestLevelQuest());
        EXPECT_EQ(quest.QuestData()->questAwardCoin, reward);
        EXPECT_EQ(Level().HintTarget()->Name(), quest.QuestData()->nameId + "(Clone)") << "the magnifier helps";
        EXPECT_FALSE(quest.FindItem("no such thing", 1));
        EXPECT_TRUE(quest.FindItem(quest.QuestData()->nameId, 1));
        EXPECT_EQ(Coins(), coins += reward);
    }
    quest.RequestLevelQuest();
    EXPECT_EQ(quest.RemainTime(), 1) << "no target without any time";
    quest.Pass(0.9f);
    EXPECT_FALSE(quest.IsOver());
    quest.Pass(0.2f);
    EXPECT_TRUE(quest.IsOver());
    quest.BeginAnew();
    EXPECT_FALSE(quest.QuestData()) << "what was lost pays nothing";
    quest.RequestLevelQuest();
    EXPECT_EQ(quest.QuestData()->questAwardCoin, 1);
    EXPECT_EQ(quest.RemainTime(), 60);
}

TEST_F(QuestsTest, ATargetComesAgainOnlyAfterAllOthers)
{
    BeginAtHome();
    Open();
    LevelQuestUILogic quest(&Level());
    const std::size_t kinds = Level().KindsInReach().size();
    std::set<std::string> asked;
    for (std::size_t i = 0; i < kinds; ++i) {
        quest.RequestLevelQuest();
        asked.insert(quest.QuestData()->nameId);
    }
    EXPECT_EQ(asked.size(), kinds);
    EXPECT_TRUE(quest.RequestLevelQuest());
}

TEST_F(QuestsTest, AFullStreakPaysOnceAlsoAfterAKill)
{
    BeginAtHome();
    PerfectQuest()->tasks_count = { 3, 2 };
    PerfectQuest()->complete_tasks_coin = { 4 };
    ContinuousTaskLogic quest("hawaii");
    EXPECT_EQ(quest.OnContinuousTaskClickError(), 0) << "there is nothing to lose";
    quest.OnFindTreasure(false, 1);
    quest.OnFindTreasure(false, 2);
    EXPECT_EQ(quest.OnContinuousTaskClickError(), 2);
    quest.OnFindTreasure(true, 3);
    quest.OnFindTreasure(false, 4);

    Restart();
    PerfectQuest()->tasks_count = { 3, 2 };
    PerfectQuest()->complete_tasks_coin = { 4 };
    const int coins = Coins();
    ContinuousTaskLogic again("hawaii");
    EXPECT_EQ(again.LevelData().GetFindCount(), 2) << "it goes on where it was";
    EXPECT_TRUE(again.OnFindTreasure(false, 5).isLast);
    EXPECT_EQ(Coins(), coins + 4 + 1) << "one of them was asked for";

    Restart();
    EXPECT_EQ(Coins(), coins + 5);
    PerfectQuest()->tasks_count = { 3, 2 };
    ContinuousTaskLogic next("hawaii");
    EXPECT_EQ(next.LevelData().GetFindCount(), 0);
    EXPECT_EQ(next.LevelData().GetCurrentTaskFindPointMax(), 2) << "the next task";
    next.OnFindTreasure(false, 6);
    next.OnCompleteTaskOnPassMap();

    Restart();
    EXPECT_EQ(ContinuousTaskLogic("hawaii").LevelData().GetFindCount(), 0) << "another play of the map";
}

TEST_F(QuestsTest, AFullStreakPaysOnceWhicheverFileAKillHasSpared)
{
    BeginAtHome();
    const int coins = Coins();
    WriteData("NativeData/ContinuousTask_hawaii_FindIt.json", R"({ "doneTasks": 1, "lastCoins": 7 })");
    ContinuousTaskLogic("hawaii");
    EXPECT_EQ(Coins(), coins + 7) << "the task was saved, its coins were not";
    ContinuousTaskLogic("hawaii");
    EXPECT_EQ(Coins(), coins + 7);

    PlayerDataMgr::Instance().ChangeTogether(
        [](PlayerData& player) { player.GetOrAddPlayerMapInfo("ocean").paidQuests = 1; });
    PerfectQuest()->tasks_count = { 1 };
    ContinuousTaskLogic quest("ocean");
    quest.OnFindTreasure(false, 1);
    EXPECT_EQ(Coins(), coins + 7) << "the coins were saved, the task was not";
    quest.OnFindTreasure(false, 2);
    const int twice = Coins();
    EXPECT_GT(twice, coins + 7);

    PlayerDataMgr::Instance().ChangeTogether(
        [](PlayerData& player) { player.GetOrAddPlayerMapInfo("newyork").paidQuests = 3; });
    ContinuousTaskLogic("newyork").OnFindTreasure(false, 1);
    EXPECT_GT(Coins(), twice) << "the record was damaged: no kill loses so many tasks";
}

TEST_F(QuestsTest, RecordsAndSettingsThatDontFitAreMended)
{
    BeginAtHome();
    WriteData("NativeData/ContinuousTask_hawaii_FindIt.json",
        R"({ "findTreasure": [0, 0, 1, 0], "taskListPoint": 7 })"); // of longer settings
    PerfectQuest()->tasks_count = { 5, 3 };
    EXPECT_EQ(ContinuousTaskLogic("hawaii").LevelData().GetFindCount(), 2) << "one find is missing at least";
    PerfectQuest()->tasks_count = {};
    PerfectQuest()->complete_tasks_coin = {};
    ContinuousTaskLogic builtIn("ocean");
    EXPECT_EQ(builtIn.LevelData().GetCurrentTaskFindPointMax(), 10);
    EXPECT_EQ(builtIn.LevelData().GetCanGetCoinCount(), 5);
    PerfectQuest()->tasks_count = { -1 };
    EXPECT_TRUE(ContinuousTaskLogic("newyork").OnFindTreasure(false, 1).isLast);
}

/// The last thing of the map is what the time quest asks for, and it fills the perfect quest's ring
/// and a chest.
TEST_F(QuestsTest, OneFindThatEndsEverythingIsRewardedStepByStep)
{
    BeginAtHome();
    PerfectQuest()->function_open_find_count = 0;
    PerfectQuest()->tasks_count = { 1000 };
    TimeQuest()->function_open_level_num_start = 1;
    TimeQuest()->find_count = 1000;
    GameConfig::GetConfig<ChestConfig>()->chest_rewards = "1000,12";
    Open();
    const auto isShown = [](const char* view) { return ViewMgr::Instance()->IsViewShow(ScreenNamed(view)); };
    while (Level().Areas().Count() > Level().CurrentLevelData().AllCount() - Level().GetPassLevelNeedFindCount() + 2) {
        Level().FindItem(Level().Areas().Objects().back());
    }
    TimeQuest()->find_count = 0;
    Level().FindItem(Level().Areas().Objects().back()); // the quest comes with this one
    ASSERT_TRUE(app->StepUntil([&] {
        const auto top = ViewMgr::GetTopView();
        const bool isTip = isShown("LevelQuestShowTipEffectView");
        if (!isTip && top != LevelScreen::Current()) {
            top->CloseSelf(); // a quarter has opened, or a lesson is due
        }
        return isTip;
    }));
    Step(30);
    ViewMgr::GetTopView()->CloseSelf();
    Step(30);

    PerfectQuest()->tasks_count = { 1 };
    GameConfig::GetConfig<ChestConfig>()->chest_rewards = "1,12";
    const int coins = Coins();
    Level().FindItem(Level().HintTarget());
    EXPECT_EQ(Coins(), coins + 5 + 1 + 1) << "paid before anything is shown";
    EXPECT_TRUE(Level().IsPassed());
    int shownCoins = coins;
    ASSERT_TRUE(app->StepUntil(
        [&] {
            if (const auto counter = LevelScreen::Current()->GetObject().FindComponent<LevelQuestCoinEndPos>()) {
                const int shown = std::stoi(counter->GetObject().FindComponent<engine::Label>()->Text());
                EXPECT_GE(shown, shownCoins) << "what came first is counted first";
                shownCoins = shown;
            }
            return isShown("TreasureChestProgressView");
        },
        30));
    EXPECT_EQ(shownCoins, coins + 7) << "both quests have had their turn";
    Claim("ChestNoBgView");
    EXPECT_FALSE(isShown("NewPictureView")) << "coins still fly";
    const engine::Object& widget = LevelScreen::Current()->GetObject().FindComponent<LevelQuestUI>()->GetObject();
    EXPECT_TRUE(widget.Find("Body/Dial/Done")->IsActive()) << "an empty ring would look unfinished";
    EXPECT_TRUE(app->StepUntil([&] { return isShown("NewPictureView"); }));
    EXPECT_EQ(Coins(), coins + 7 + 12);
}

TEST_F(QuestsTest, TheRingOfATargetsTimeLeavesMostFramesAsTheyWere)
{
    BeginAtHome();
    TimeQuest()->function_open_level_num_start = 1;
    TimeQuest()->find_count = 0;
    Open();
    Close("LevelQuestShowTipEffectView");
    const auto widget = LevelScreen::Current()->GetObject().FindComponent<LevelQuestUI>();
    const auto ring = widget->GetObject().Find("Body/Dial/Ring")->GetComponent<engine::Image>();
    std::set<float> shown;
    for (int frame = 0; frame < 60; ++frame) {
        Step();
        shown.insert(ring->FillAmount());
    }
    EXPECT_GT(shown.size(), 1U) << "it runs empty";
    EXPECT_LT(shown.size(), 10U) << "for each the whole level is drawn anew";
}

TEST_F(QuestsTest, ALessonBringsItsWidgetIntoSight)
{
    BeginAtHome();
    PerfectQuest()->function_open_find_count = 0;
    Open();
    const auto column = LevelScreen::Current()->GetObject().FindComponent<MoveEffect>();
    const auto widget = engine::RectTransform::Of(&ContinuousTaskViewUI::Instance()->GetObject());
    column->OverallMove(false);
    for (const bool isTop : { true, false }) {
        Step(60);
        EventMgr::Instance().Raise(SetContinuousTaskViewUIBgIsTop(isTop));
        Step(60);
        EXPECT_EQ(column->GetTransformShowType(widget), isTop ? MoveEffect::ShowType::show : MoveEffect::ShowType::hid);
    }
}

TEST_F(QuestsTest, InALessonTheWidgetsThatLieAboveItOpenNothing)
{
    BeginAtHome();
    BeginBothAtOnce();
    Open();
    Close("ContinuousTaskGuide");
    Close("LevelQuestShowTipEffectView");

    const auto widgets = LevelScreen::Current()->GetObject().FindComponents<QuestWidget>();
    ASSERT_EQ(widgets.size(), 2U);
    const ViewDatas lesson =
        ViewDatas::Of(engine::Ref<engine::RectTransform>(), std::vector<std::string> { "quest.perfect.special" }, true);
    for (const auto& widget : widgets) {
        const auto button = widget->GetObject().FindComponent<engine::Button>();
        ViewMgr::Instance()->ShowView<ContinuousTaskGuide>({ .data = lesson, .isSync = true });
        Step(30);
        button->Press();
        Step(30);
        EXPECT_EQ(ViewMgr::GetTopView(), ViewMgr::Instance()->GetView<ContinuousTaskGuide>());
        Close("ContinuousTaskGuide");
        button->Press();
        EXPECT_TRUE(app->StepUntil([] { return !IsLevelOnTop(); }));
        Step(30);
        ViewMgr::GetTopView()->Close();
        ASSERT_TRUE(app->StepUntil(&IsLevelOnTop));
    }
}

TEST_F(QuestsTest, TheLessonPointsAtItsWidgetInAWindowOfAnyShape)
{
    BeginAtHome();
    PerfectQuest()->function_open_find_count = 0;
    Open();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<ContinuousTaskGuide>(); }, 10));
    const auto arrow = ViewMgr::Instance()->GetView<ContinuousTaskGuide>()->GetObject().Find("Arrow");
    const auto widget = LevelScreen::Current()->GetObject().FindComponent<ContinuousTaskViewUI>();
    const engine::RectTransform& ring = *engine::RectTransform::Of(&widget->GetObject());
    for (const int width : { 650, 450 }) {
        engine::Screen::SetWindowSize(width, 1000);
        Step(2);
        EXPECT_NEAR(ring.ToLocal(arrow->GetTransform().Position()).y, ring.GetRect().y, 1) << width;
    }

    ViewMgr::Instance()->GetView<ContinuousTaskGuide>()->CloseSelf();
    Step(5);
    EXPECT_TRUE(widget->GetComponent<engine::Canvas>()) << "the dark, which is on its way out, never covers it";
    Step(30);
    EXPECT_FALSE(widget->GetComponent<engine::Canvas>());
}

TEST_F(QuestsTest, PagesOfRulesEndAboveTheBannerInAWideWindow)
{
    BeginAtHome();
    engine::Screen::SetWindowSize(650, 1000);
    const float banner = Talvo::AdsMediation::Current().BannerHeight() * 650 / 360;
    for (const char* page : { "LevelQuestRuleView", "CoinRuleView", "EventsTipView", "WhereIsTipView",
             "NewRadarHelpView", "VitalityInfoTipView", "VitalityGradeTipView" }) {
        ViewMgr::Instance()->LoadView(ScreenNamed(page), { .isSync = true });
        Step(60); // it has popped up
        const auto& view = ViewMgr::Instance()->GetView(ScreenNamed(page))->GetObject();
        const auto window = engine::RectTransform::Of(view.Find("Window"));
        EXPECT_GE(window->BoundsThrough(engine::Camera::Interface()->ToScreen()).y, banner) << page;
    }
}

TEST_F(QuestsTest, ALessonWhoseTurnDidNotComeIsGivenInTheNextVisit)
{
    BeginAtHome();
    BeginBothAtOnce();
    Open();
    Close("ContinuousTaskGuide");
    Close("LevelQuestShowTipEffectView");
    Level().FindItem(Level().HintTarget());
    Leave();
    Open();
    Close("LevelQuestShowTipEffectView");
    Level().FindItem(Level().HintTarget());
    Close("ContinuousTaskGuide");
}

TEST_F(QuestsTest, LeavingInTheMiddleOfARewardHoldsNothingUp)
{
    BeginAtHome();
    PerfectQuest()->function_open_find_count = 0;
    PerfectQuest()->tasks_count = { 1 };
    for (const int frames : { 20, 100, 150 }) { // the spark flies, the coins fly, they land
        Open();
        Level().FindItem(Level().Areas().Objects().back());
        Step(frames);
        Leave();
    }
    Open();
    bool hasRun = false;
    LevelManager::Instance()->AddActionInQueueTask(
        [&] { hasRun = true; }, LevelPopSort::Rate, QueueTaskScenesType::Normal);
    Step(60);
    EXPECT_TRUE(hasRun);
}
