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
        { { 2026, 4, 6, 0 }, true }, { { 2027, 4, 6, 0 }, true } };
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
}
