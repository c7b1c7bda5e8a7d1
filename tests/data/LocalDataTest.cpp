#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/SimpleRedData.h"
#include "engine/app/Clock.h"
#include "support/GameApp.h"

using namespace vistoro;

namespace {

class LocalDataTest : public vistoro::test::GameApp {
protected:
    LocalDataTest()
    {
        options.firstScene.clear();
        options.beforeFirstScene = [this, before = options.beforeFirstScene] {
            engine::Calendar::Set(today);
            before();
        };
    }
    void StartOn(const engine::DateTime& day)
    {
        today = day;
        Start();
    }
    engine::DateTime today { 2026, 3, 5, 10 };
};

} // namespace

TEST_F(LocalDataTest, ADayIsNewOnlyOnceAndAMonthLaterAgain)
{
    struct Case {
        engine::DateTime day;
        bool isNew;
    };
    const Case cases[] = { { { 2026, 3, 5, 10 }, true }, { { 2026, 3, 5, 23 }, false }, { { 2026, 3, 6, 0 }, true },
        { { 2026, 4, 6, 0 }, true }, { { 2027, 4, 6, 0 }, true }, { { 2040, 1, 1, 9 }, true },
        { { 2040, 1, 1, 10 }, false }, { { 2027, 4, 7, 0 }, true } };
    for (const Case& start : cases) {
        StartOn(start.day);
        EXPECT_EQ(GameGlobalData::LocalData().IsNewDay(), start.isNew) << start.day.ToIso();
    }
    EXPECT_TRUE(SimpleRedData::IsShowChallengeRed());
}

TEST_F(LocalDataTest, ManyChangesAreOneWriteAndTheNewestIsStored)
{
    StartOn(today);
    LocalData& data = GameGlobalData::LocalData();
    for (int i = 0; i < 10; ++i) {
        data.playerRateNums = i;
        data.AsyncSaveData();
    }
    Step();
    data.playerRateNums = 20; // while the first text is on its way
    data.AsyncSaveData();
    Step(3);
    GameGlobalData::Instance().SetIAPCoin(-5);
    StartOn(today);
    EXPECT_EQ(GameGlobalData::LocalData().playerRateNums, 20);
    EXPECT_EQ(GameGlobalData::Instance().IAPCoin(), 0);

    GameGlobalData::LocalData().playerRateNums = 30;
    GameGlobalData::LocalData().AsyncSaveData();
    engine::App::Quit();
    Step();
    StartOn(today);
    EXPECT_EQ(GameGlobalData::LocalData().playerRateNums, 30) << "the player left before the next frame";
}

TEST_F(LocalDataTest, ADayOfEventsBeginsAtThree)
{
    StartOn({ 2026, 3, 6, 2, 30 });
    GameConfig::GetConfig<EventsRemoteConfig>()->number_of_levels_required_to_unlock_the_events = 0;
    GameGlobalData::Instance().InitEvent();
    SimpleRedData::SetIsShowEventRed(false); // the player has seen that night's
    GameGlobalData::Instance().InitEvent();
    EXPECT_FALSE(SimpleRedData::IsShowEventRed());
    engine::Calendar::Set({ 2026, 3, 6, 3, 5 });
    GameGlobalData::Instance().InitEvent();
    EXPECT_TRUE(SimpleRedData::IsShowEventRed());
    SimpleRedData::SetIsShowEventRed(false);
    GameGlobalData::Instance().InitEvent();
    EXPECT_FALSE(SimpleRedData::IsShowEventRed()) << "once a day";
    engine::Calendar::Set({ 2026, 3, 7, 9 });
    GameGlobalData::Instance().SeeEvent(); // who was at home all night
    GameGlobalData::Instance().InitEvent();
    EXPECT_FALSE(SimpleRedData::IsShowEventRed());
}

TEST_F(LocalDataTest, TheRatingWaitsForFindsAndDays)
{
    StartOn(today);
    LocalData& data = GameGlobalData::LocalData();
    data.MinusRateFindTreasureNo();
    EXPECT_EQ(data.showRateNeedFindTreasureNo, 24);
    data.RecordRateData(true);
    EXPECT_FALSE(data.IsMoreLastRatePopDays());
    engine::Calendar::Set({ 2026, 3, 12, 9, 59 });
    EXPECT_FALSE(data.IsMoreLastRatePopDays());
    engine::Calendar::Set({ 2026, 3, 12, 10, 1 });
    EXPECT_TRUE(data.IsMoreLastRatePopDays());
    engine::Calendar::Set({ 2026, 3, 1, 10 });
    EXPECT_TRUE(data.IsMoreLastRatePopDays()) << "the clock was wrong then";
}

TEST_F(LocalDataTest, AnOldVersionsEventsGoOnceAndTodaysStay)
{
    constexpr const char* File = "AllLevelAssets/Events/level";
    const auto isKept = [&] {
        StartOn(today);
        GameGlobalData::LocalData();
        return std::filesystem::exists(dataFolder / File);
    };
    WriteData(File, "old");
    EXPECT_FALSE(isKept());
    WriteData(File, "today's");
    EXPECT_TRUE(isKept());

    app.reset();
    std::filesystem::remove_all(dataFolder);
    EXPECT_FALSE(isKept());
    WriteData(File, "today's");
    EXPECT_TRUE(isKept()) << "there was no old version";
    WriteData("GameGlobalData/LocalData.json", "{");
    EXPECT_TRUE(isKept()) << "who has lost the note has lost no more than that";
    TakeComplaints();
}
