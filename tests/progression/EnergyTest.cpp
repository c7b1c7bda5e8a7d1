#include "data/DataTest.h"
#include "data/NativeDataManager.h"
#include "data/VitalityRemoteConfig.h"
#include "data/VitalitySystemData.h"
#include "progression/EnergySystem.h"

using namespace vistoro;

namespace {

class EnergyTest : public vistoro::test::DataTest {
protected:
    EnergyTest() { now = { 2026, 3, 5, 10 }; }

    /// Starts the game with this record.
    EnergySystem& Energy(const std::string& record = {})
    {
        if (!record.empty()) {
            WriteData("NativeData/EnergyData.json", record);
        }
        Begin();
        engine::Calendar::Set(now);
        return *engine::Object::Create("energy")->AddComponent<EnergySystem>();
    }
};

} // namespace

TEST_F(EnergyTest, ALevelCostsTenPointsAndOneComesBackEachMinute)
{
    EnergySystem& energy = Energy();
    EXPECT_EQ(energy.EnergyCount(), 60);
    EXPECT_EQ(energy.GetNextPointTime(), 0);
    energy.UseEnergyCount(EnergySystem::openLevelUseEnergyCount);
    EXPECT_EQ(energy.EnergyCount(), 50);
    EXPECT_EQ(energy.GetNextPointTime(), 60);
    Step(130, 0.25);
    EXPECT_NEAR(energy.GetNextPointTime(), 28, 1);
    Step(120, 0.25);
    EXPECT_EQ(energy.EnergyCount(), 51);
    energy.AddEnergy(100);
    EXPECT_TRUE(energy.IsEnergyFull());
    EXPECT_EQ(energy.EnergyCount(), 60);
}

TEST_F(EnergyTest, ItAlsoComesBackWhileTheGameIsClosed)
{
    struct Case {
        const char* record;
        int points;
    };
    const Case cases[] = {
        { R"({ "energy": 1200, "max_energy": 60, "saveTime": "2026-03-05T08:30:00" })", 60 },
        { R"({ "energy": 1200, "max_energy": 120, "saveTime": "2026-03-05T08:30:00" })", 110 },
        { R"({ "energy": 1200, "max_energy": 0, "saveTime": "2026-03-05T09:59:30" })", 20 },
        { R"({ "energy": -90, "max_energy": 60, "saveTime": "2026-03-05T10:00:00" })", 0 },
        { R"({ "energy": 1200, "max_energy": 60, "saveTime": "2040-01-01T00:00:00" })", 20 }, // under a wrong clock
        { R"({ "energy": 2147483647, "max_energy": 2147483647, "saveTime": "0009-01-01T00:00:00" })", 60 },
    };
    for (const Case& one : cases) {
        EXPECT_EQ(Energy(one.record).EnergyCount(), one.points) << one.record;
    }
    EnergySystem& energy = Energy(cases[4].record);
    Step(70, 1);
    EXPECT_EQ(energy.EnergyCount(), 21);
    engine::Calendar::Set({ 2026, 3, 5, 9 });
    Step(70, 1);
    EXPECT_EQ(energy.EnergyCount(), 22) << "the clock was set back";
}

TEST_F(EnergyTest, SubscribersHaveRoomForTwiceAsMuch)
{
    EnergySystem& energy = Energy();
    engine::Calendar::Set({ 2026, 3, 5, 11 }); // the store was full for an hour
    energy.SetEnergyMaxValue(true);
    Step(2, 1);
    EXPECT_EQ(energy.EnergyCount(), 120);
    energy.SetEnergyMaxValue(false);
    Step();
    EXPECT_EQ(energy.EnergyCount(), 60);
}

TEST_F(EnergyTest, VideosInARowGiveMoreUntilTheDayIsOver)
{
    Begin();
    const auto vitality = NativeDataManager::GetNativeData<VitalitySystemData>();
    EXPECT_EQ(vitality->VitalityCount(), 90);
    std::vector<int> given;
    while (vitality->GetTodayResidueWatchVideoCount() > 0 && given.size() < 10) {
        given.push_back(vitality->GetWatchVideoGetVitalityCount());
        vitality->WatchVideoSucceed();
    }
    EXPECT_EQ(given, (std::vector { 180, 190, 200, 210, 220, 220, 220 }));
    EXPECT_EQ(VitalitySystemData::GetResetWatchVideoCountTime(), "14:00:00");
    vitality->ReSetWatchVideoCount();
    EXPECT_EQ(vitality->GetWatchVideoGetVitalityGrade(), 1);

    engine::Calendar::Set({ 2026, 3, 6 }, false);
    EXPECT_EQ(VitalitySystemData::GetResetWatchVideoCountTime(), "00:00:00");
    EXPECT_EQ(vitality->GetTodayResidueWatchVideoCount(), 7);
    GameConfig::GetConfig<VitalityRemoteConfig>()->watch_video_count = -1;
    EXPECT_EQ(vitality->GetTodayResidueWatchVideoCount(), 1);
    GameConfig::GetConfig<VitalityRemoteConfig>()->video_grade.clear();
    EXPECT_EQ(vitality->GetWatchVideoGetVitalityCount(), 180);
}
