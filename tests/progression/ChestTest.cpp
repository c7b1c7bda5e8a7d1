#include "core/TimeUtil.h"
#include "core/ViewMgr.h"
#include "data/DataTest.h"
#include "data/GameRateConfig.h"
#include "data/NativeDataManager.h"
#include "data/NewRadarConfig.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "hud/LevelPauseView.h"
#include "level/GameTouchManager.h"
#include "level/QueueTaskManager.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "modes/findit/NewAreaUnlockView.h"
#include "progression/ChestConfig.h"
#include "progression/chest/ChestRewardView.h"
#include "progression/chest/ChestSystem.h"
#include "progression/chest/TreasureChestProgressView.h"
#include "support/LevelApp.h"
#include "support/ToldEvents.h"
#include "widgets/LevelScreen.h"

#include <limits>

using namespace vistoro;

namespace {

std::shared_ptr<ChestConfig> Config()
{
    return GameConfig::GetConfig<ChestConfig>();
}

class ChestTest : public vistoro::test::DataTest {
protected:
    ChestTest() { now = { 2026, 3, 2, 15 }; }

    /// With a first map that was opened.
    void Begin()
    {
        DataTest::Begin();
        Change([](PlayerData& player) { player.SetMapIsOpen("a"); });
    }
    void TearDown() override { Complained("[Upload]::用户未登录"); } // nobody has signed in

    static ChestSystem& Chests() { return ChestSystem::Instance(); }
    static int Grade() { return Chests().Progress().grade; }
};

/// The game with a first chest that a single find fills.
class LevelChestTest : public vistoro::test::LevelApp {
protected:
    void Begin()
    {
        BeginAtHome();
        Config()->chest_rewards = "1,12|40,12";
        Open(*Map().findit);
    }
    static void Find() { Level().FindItem(Level().ItemsInReach().front()); }
    static MapLevelFindIt& Level() { return dynamic_cast<MapLevelFindIt&>(*Map().findit->MapLevelBase()); }
    template <class T> bool StepTo()
    {
        return app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<T>(); }, 30);
    }
    static int Coins() { return PlayerDataMgr::Instance().Coin(); }
};

} // namespace

TEST_F(ChestTest, FindsBeyondAGradeCountForTheNext)
{
    Begin();
    EXPECT_FALSE(Chests().AddFindProgress(19));
    const auto filled = Chests().AddFindProgress(2);
    ASSERT_TRUE(filled);
    EXPECT_EQ(filled->grade, 1);
    EXPECT_EQ(filled->collectNum, 21);
    EXPECT_EQ(Grade(), 2);
    EXPECT_EQ(Chests().Progress().collect_num, 1);

    Chests().AddFindProgress(1000); // more than all the others need
    EXPECT_TRUE(Chests().CompleteChest());
    EXPECT_EQ(Grade(), 10);
    EXPECT_FALSE(Chests().AddFindProgress(1));
    int coins = 0;
    while (const auto reward = Chests().NextReward()) {
        ASSERT_TRUE(ChestSystem::Collect(*reward, reward->coins));
        coins += reward->coins;
    }
    EXPECT_EQ(coins, 12 * 3 + 14 + 12 * 2 + 14 * 2 + 30 * 2);
    EXPECT_EQ(Manager().Coin(), coins);
}

TEST_F(ChestTest, AFilledChestIsPaidOnceWheneverTheProgramIsKilled)
{
    Begin();
    Chests().AddFindProgress(20);
    Begin(); // killed before the player took it
    const auto reward = Chests().NextReward();
    ASSERT_TRUE(reward);
    EXPECT_TRUE(ChestSystem::Collect(*reward, 12));
    EXPECT_FALSE(ChestSystem::Collect(*reward, 60)) << "a film ends after all";
    Begin(); // killed before the list of owed chests was written
    EXPECT_EQ(Manager().Coin(), 12);
    EXPECT_FALSE(Chests().NextReward());
    Chests().AddFindProgress(30);
    Begin();
    ASSERT_TRUE(Chests().NextReward());
    EXPECT_EQ(Chests().NextReward()->grade, 2);

    // The player's data were lost, the chests were not.
    WriteData("NativeData/PlayerChestData.json", R"({ "unpaidGrades": [3], "paidBefore": 7, "grade": 4 })");
    WriteData("PlayerData/Data.json", "{}");
    Begin();
    ASSERT_TRUE(Chests().NextReward());
    EXPECT_TRUE(ChestSystem::Collect(*Chests().NextReward(), 12));
    EXPECT_FALSE(Chests().NextReward());
}

TEST_F(ChestTest, ANewLadderBeginsAtTwoInTheMorning)
{
    struct Case {
        int openDays, closedDays;
        engine::DateTime begin, later;
        bool isOpen;
        int grade;
        const char* left;
    };
    const Case cases[] = {
        { 1, 0, { 2026, 3, 2, 15 }, { 2026, 3, 3, 1, 59, 59 }, true, 2, "00:00:01" },
        { 1, 0, { 2026, 3, 2, 15 }, { 2026, 3, 3, 2 }, true, 1, "24:00:00" },
        { 1, 0, { 2026, 3, 2, 1 }, { 2026, 3, 2, 1, 30 }, true, 2, "24:30:00" },
        { 1, 2, { 2026, 3, 2, 15 }, { 2026, 3, 3, 10 }, false, 1, "40:00:00" },
        { 1, 2, { 2026, 3, 2, 15 }, { 2026, 3, 5, 2 }, true, 1, "24:00:00" },
        { 7, 1, { 2026, 3, 2, 15 }, { 2026, 3, 1, 15 }, true, 2, "155:00:00" }, // the clock was set back
        { 0, -4, { 2026, 3, 2, 15 }, { 2026, 3, 2, 16 }, true, 2, "10:00:00" },
        { 2147483647, 0, { 2026, 3, 2, 15 }, { 2036, 3, 2, 15 }, true, 2, nullptr },
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.later.ToIso());
        now = one.begin;
        Begin();
        Config()->duration_day = one.openDays;
        Config()->cold_time_day = one.closedDays;
        NativeDataManager::GetNativeData<PlayerChestData>({}, true);
        Chests().AddFindProgress(20);
        engine::Calendar::Set(one.later, false);
        Chests().RefreshChestStatus();
        EXPECT_EQ(Chests().Progress().isOpen, one.isOpen);
        EXPECT_EQ(Grade(), one.grade);
        if (one.left != nullptr) {
            EXPECT_EQ(TimeUtil::Countdown(Chests().Progress().SecondsLeft()), one.left);
        }
    }
}

TEST_F(ChestTest, AClosedLadderOpensAgainUnderAClockThatWasSetBack)
{
    Begin();
    Config()->duration_day = 7;
    Config()->cold_time_day = 1;
    Chests().RefreshChestStatus();
    engine::Calendar::Set({ 2026, 3, 20, 12 }, false);
    Chests().RefreshChestStatus();
    engine::Calendar::Set({ 2026, 3, 27, 12 }, false);
    Chests().RefreshChestStatus();
    ASSERT_FALSE(Chests().Progress().isOpen);
    engine::Calendar::Set({ 2026, 3, 10, 12 }, false);
    Chests().RefreshChestStatus();
    EXPECT_EQ(TimeUtil::Countdown(Chests().Progress().SecondsLeft()), "14:00:00");
    engine::Calendar::Set({ 2026, 3, 11, 2 }, false);
    Chests().RefreshChestStatus();
    EXPECT_TRUE(Chests().Progress().isOpen);
}

TEST_F(ChestTest, ALadderThatMakesNoSenseIsReplaced)
{
    struct Case {
        const char* text;
        int grades, firstFinds, lastCoins;
    };
    const Case cases[] = { { "3,5|4,6", 2, 3, 6 }, { "0,5|4,-6", 2, 1, 0 }, { "", 10, 20, 30 }, { "3,5|4", 10, 20, 30 },
        { "3,5|x,6", 10, 20, 30 }, { "99999999999,5", 10, 20, 30 } };
    for (const Case& one : cases) {
        ChestConfig config;
        config.chest_rewards = one.text;
        EXPECT_EQ(config.ChestGradeNum(), one.grades) << one.text;
        EXPECT_EQ(config.GetChestRewardConfig(-2).collectTreasureNum, one.firstFinds) << one.text;
        EXPECT_EQ(config.GetChestRewardConfig(99).num, one.lastCoins) << one.text;
        EXPECT_EQ(Complained("is no ladder of chests"), one.grades == 10) << one.text;
    }
}

TEST_F(ChestTest, AnEmptyChestIsNobodysReward)
{
    Begin();
    Config()->chest_rewards = "1,0|2,12|9,0";
    EXPECT_FALSE(Chests().AddFindProgress(1));
    EXPECT_EQ(Grade(), 2);
    EXPECT_TRUE(Chests().AddFindProgress(2));
    const auto reward = Chests().NextReward();
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->coins, 12);
    const auto record = NativeDataManager::GetNativeData<PlayerChestData>();
    record->AddFindCount(1);
    record->AddFindCount(std::numeric_limits<int>::max()); // from a developer
    EXPECT_TRUE(Chests().CompleteChest());
}

TEST_F(ChestTest, OnlySomePlayersHaveChests)
{
    Begin();
    Config()->open_level = 2;
    Manager().UnlockNewMap();
    EXPECT_FALSE(Chests().IsEnable()) << "the second map is unlocked, but was never opened";
    EXPECT_EQ(Chests().Progress().SecondsLeft(), 0) << "their first ladder is still to begin";
    EXPECT_FALSE(Chests().AddFindProgress(20));
    EXPECT_FALSE(Chests().NextReward());
    Config()->open_level = 1;
    EXPECT_TRUE(Chests().IsEnable());
}

TEST_F(LevelChestTest, TheFindThatFillsItBringsItsCoinsOnce)
{
    Begin();
    const int before = Coins();
    Find();
    EXPECT_FALSE(GameTouchManager::Instance()->HaveUIMask) << "the search goes on while its spark flies";
    ASSERT_TRUE(StepTo<TreasureChestProgressView>());
    ViewMgr::Instance()->GetView<TreasureChestProgressView>()->Back();
    EXPECT_TRUE(ViewMgr::Instance()->IsViewShow<TreasureChestProgressView>()) << "nobody leaves their coins";
    Claim("ChestNoBgView");
    EXPECT_EQ(Coins(), before + 12);
    const auto beside = LevelScreen::Current()->GetObject().Find("Safe/LevelChestWidget");
    const auto isInSight = [&] { return beside->GetComponent<engine::CanvasGroup>()->Alpha() > 0; };
    EXPECT_FALSE(isInSight()) << "the chest is in the player's hands";
    EXPECT_TRUE(app->StepUntil(isInSight, 30));
    EXPECT_TRUE(ViewMgr::Instance()->IsViewShow<TreasureChestProgressView>()) << "it comes back unseen";
    EXPECT_EQ(beside->Find("Center/Bar/Label")->GetComponent<engine::Label>()->Text(), "0/40");
    EXPECT_TRUE(app->StepUntil([] { return ViewMgr::GetTopView() == LevelScreen::Current(); }, 30));
    Find();
    Step(300);
    EXPECT_EQ(ViewMgr::GetTopView(), LevelScreen::Current());
    EXPECT_EQ(Coins(), before + 12);
}

TEST_F(LevelChestTest, WhatAFilmBringsIsCountedUpBeforeItFlies)
{
    servesAds = true;
    Begin();
    const int before = Coins();
    Find();
    ASSERT_TRUE(StepTo<ChestNoBgView>());
    const auto screen = ViewMgr::Instance()->GetView<ChestNoBgView>()->GetObject().Find("Safe");
    const auto number = [&](const char* label) {
        return std::stoi(screen->Find(label)->GetComponent<engine::Label>()->Text());
    };
    const auto film = screen->Find("CoinClaim/FilmClaim");
    ASSERT_TRUE(app->StepUntil([&] { return film->IsActiveInTree(); }, 30));
    film->GetComponent<engine::Button>()->Press();
    const int offered = number("CoinClaim/FilmClaim/Count");
    ASSERT_GT(offered, 12);
    ASSERT_TRUE(SeeFilm());
    EXPECT_EQ(Coins(), before + offered) << "whoever ends the game now has them";
    EXPECT_LT(number("Chest/Count"), offered);
    EXPECT_TRUE(app->StepUntil([&] { return number("Chest/Count") == offered; }, 1));
    EXPECT_TRUE(screen->Find("Chest/Chest/Coins")->IsActiveInTree());
    EXPECT_EQ(number("CoinBar/Frame/Label"), before) << "none has landed";
    EXPECT_TRUE(app->StepUntil([&] { return number("CoinBar/Frame/Label") == before + offered; }));
    EXPECT_TRUE(app->StepUntil([] { return ViewMgr::GetTopView() == LevelScreen::Current(); }, 30));
    EXPECT_EQ(Coins(), before + offered);
}

TEST_F(LevelChestTest, AWindowThatTurnsWhileTheChestFliesLeavesItInItsPlace)
{
    Begin();
    ViewMgr::Instance()->LoadView<ChestNoBgView>({ .isSync = true });
    const auto chest =
        engine::RectTransform::Of(ViewMgr::Instance()->GetView<ChestNoBgView>()->GetObject().Find("Safe/Chest"));
    const engine::Vector2 place = chest->AnchoredPosition();
    Find();
    ASSERT_TRUE(StepTo<ChestNoBgView>());
    Step(20);
    EXPECT_NE(chest->AnchoredPosition(), place);
    engine::Screen::SetWindowSize(650, 1000);
    Step(120);
    EXPECT_EQ(chest->AnchoredPosition(), place);
}

TEST_F(LevelChestTest, TapsHurryTheLadderAlongAndCostNoCoins)
{
    Begin();
    const int before = Coins();
    Find();
    ASSERT_TRUE(StepTo<TreasureChestProgressView>());
    const auto ladder = ViewMgr::Instance()->GetView<TreasureChestProgressView>();
    Step(30);
    ladder->OnSkip();
    Step(2);
    EXPECT_TRUE(ViewMgr::Instance()->IsViewShow<ChestNoBgView>());
    Claim("ChestNoBgView");
    ASSERT_TRUE(app->StepUntil([] { return !ViewMgr::Instance()->IsViewShow<ChestNoBgView>(); }, 30));
    for (const auto& row : ladder->GetObject().FindComponents<TreasureChestProgressItem>()) {
        EXPECT_EQ(row->GetObject().Find("Card/State/Lock")->IsActive(), row->ChestGrade() == 2)
            << "it opens before their eyes";
    }
    ladder->OnSkip();
    Step(40);
    EXPECT_EQ(ViewMgr::GetTopView(), LevelScreen::Current());
    EXPECT_EQ(Coins(), before + 12);
}

TEST_F(LevelChestTest, ItsLadderWaitsForThePauseToClose)
{
    Begin();
    std::optional<QueueLock> reward(QueueTaskScenesType::Normal); // of a quest, which plays first
    Find();
    Step(300);
    ViewMgr::Instance()->ShowView<LevelPauseView>();
    ASSERT_TRUE(StepTo<LevelPauseView>());
    reward.reset();
    Step(120);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<TreasureChestProgressView>());
    ViewMgr::Instance()->CloseView<LevelPauseView>();
    EXPECT_TRUE(StepTo<TreasureChestProgressView>());
}

TEST_F(LevelChestTest, QuickTapsOnAChestAreToldOnce)
{
    Begin();
    ViewMgr::Instance()->ShowView<TreasureChestProgressView>();
    ASSERT_TRUE(StepTo<TreasureChestProgressView>());
    const auto ladder = ViewMgr::Instance()->GetView<TreasureChestProgressView>();
    const auto chests = ladder->GetObject().FindComponents<TreasureChestProgressItem>();
    ASSERT_EQ(chests.size(), 2U);
    const std::size_t before = test::ToldEvents().size();
    for (const auto& chest : { chests[0], chests[0], chests[1] }) {
        ladder->ShowBubbleWindow(chest);
    }
    EXPECT_EQ(test::ToldEvents().substr(before), "chest_clk  item_name 2\nchest_clk  item_name 1\n");
}

TEST_F(LevelChestTest, TheMapIsPassedAfterTheChestThatItsLastFindHasFilled)
{
    BeginAtHome();
    GameConfig::GetConfig<NewRadarConfig>()->open_magnifiers_guide = false; // it would wait for an answer
    GameConfig::GetConfig<GameRateConfig>()->treasures_no = 0; // and so would this
    Open(*Map().findit);
    const auto lastFinds = [] { return Level().Areas().Objects(); };
    Config()->chest_rewards = std::to_string(Level().ResidueTreasureCount()) + ",12";
    while (!lastFinds().empty() && !Level().IsPassed()) {
        Level().FindItem(lastFinds().back());
    }
    const auto passes = [] {
        return PlayerDataMgr::Instance().playerData->GetMapPassCount(ELevelType::Find_It, "hawaii");
    };
    const auto closeAreas = [] {
        if (const auto area = ViewMgr::Instance()->GetView<NewAreaUnlockView>(); area && area->IsActived()) {
            area->OnCloseButton();
        }
        return ViewMgr::Instance()->IsViewShow<ChestNoBgView>();
    };
    ASSERT_TRUE(app->StepUntil(closeAreas, 60));
    EXPECT_EQ(passes(), 0);
    Claim("ChestNoBgView");
    EXPECT_TRUE(app->StepUntil([&] { return passes() == 1; }, 30));
}

TEST_F(LevelChestTest, AChestThatWasLeftBehindWaitsInTheNextLevel)
{
    Begin();
    const int before = Coins();
    Find();
    Step(30); // its spark is under way
    Leave();
    Config()->close_level = 0; // there are no more, but this one was earned
    Open(*Map().findit);
    Claim("ChestView");
    EXPECT_EQ(Coins(), before + 12);
    EXPECT_TRUE(app->StepUntil([] { return !ViewMgr::Instance()->IsViewShow<ChestView>(); }, 30));
    Step(300);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ChestView>());
}
