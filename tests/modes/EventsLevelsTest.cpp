#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/DataTest.h"
#include "data/EventsRemoteConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/async/MainThread.h"
#include "engine/storage/Files.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "modes/events/ThemeTypeMgr.h"
#include "support/FullDisk.h"

#include <filesystem>
#include <fstream>
#include <future>
#include <iterator>
#include <set>

using namespace vistoro;

namespace {

class EventsLevelsTest : public vistoro::test::DataTest {
protected:
    void BeginAt(const char* time)
    {
        Start(time);
        Events().Initialize();
        app->StepUntil([] { return Events().Initialized(); });
    }
    /// Starts the program at this time, with eight levels for each of the first themes.
    void Start(const char* time)
    {
        now = *engine::DateTime::FromIso(time);
        EventsTypesLevelConfig list;
        for (int theme = 1; theme <= themes; ++theme) {
            EventsTypeLevel& levels = list.allThemeLevels.emplace_back();
            levels.ThemeType = theme;
            for (int i = 0; i < levelsOfATheme; ++i) {
                const std::string map = i < levelsOnNewMaps ? "new" : "a";
                levels.Levels.push_back({ map, std::to_string(theme) + "_" + std::to_string(i), {} });
            }
        }
        engine::Json data = engine::Json::Parse(Lists());
        data.Set("eventsData", SerializeTools::EngineJsonObjToString(list));
        freeMaps.clear(); // the lists are written here
        WriteData("NativeData/new_release.json", data.Print());
        Begin();
        freeMaps = { "a" };
    }
    static EventsLevelsDataMgr& Events() { return EventsLevelsDataMgr::Instance(); }
    static std::vector<std::string> Levels()
    {
        std::vector<std::string> ids;
        for (const EventLevelData& level : Events().GetTodayLevelsData()->EventLevelDatas) {
            ids.push_back(level.scene_id);
        }
        return ids;
    }
    static void Run(int stars) { Events().EndRun(Events().BeginRun(), stars); }
    static void SetTime(const char* time) { engine::Calendar::Set(*engine::DateTime::FromIso(time), false); }

    int themes = 7, levelsOfATheme = 8, levelsOnNewMaps = 0;
};

} // namespace

TEST_F(EventsLevelsTest, TheMapThatOpensThemFetchesThemAhead)
{
    struct Case {
        ELevelType type;
        const char* map;
        int neededMaps;
        bool isReady;
    };
    const Case cases[] = { { ELevelType::Find_It, "a", 1, true }, { ELevelType::Find_It, "a", 2, false },
        { ELevelType::Match, "a", 1, false }, { ELevelType::Find_It, "premium", 1, false } };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.map + std::to_string(one.neededMaps));
        Start("2026-03-10T10:00:00");
        Events().Touch();
        GameConfig::GetConfig<EventsRemoteConfig>()->number_of_levels_required_to_unlock_the_events = one.neededMaps;
        EventMgr::Instance().Raise(EventCacheNextMap(one.type, one.map));
        EXPECT_EQ(app->StepUntil([] { return Events().Initialized(); }, 2), one.isReady);
    }
}

TEST_F(EventsLevelsTest, ADayLastsUntilThreeInTheMorningAndSurvivesRestarts)
{
    BeginAt("2026-03-10T10:00:00");
    const auto first = Levels();
    EXPECT_EQ(std::set(first.begin(), first.end()).size(), 5u);
    BeginAt("2026-03-10T22:00:00");
    Run(2);
    BeginAt("2026-03-11T02:59:00");
    EXPECT_EQ(Levels(), first);
    EXPECT_EQ(Events().GetTodayLevelsData()->TheLargestStar, 2);
    SetTime("2026-03-11T03:00:00");
    EXPECT_NE(Levels(), first);
    EXPECT_EQ(Events().GetTodayLevelsData()->TheLargestStar, 0);
}

TEST_F(EventsLevelsTest, NoDayIsEmptyWhenTheListLeavesThemesOut)
{
    themes = 1;
    BeginAt("2026-03-10T10:00:00");
    for (int day = 0; day < 10; ++day) {
        ASSERT_TRUE(Events().GetTodayLevelsData()) << day;
        engine::Calendar::Set(engine::Calendar::Now().AddDays(1), false);
    }
}

TEST_F(EventsLevelsTest, ARunKeepsTheDayInWhichItBegan)
{
    BeginAt("2026-03-11T02:50:00");
    Run(1);
    const EventsRun run = Events().BeginRun();
    SetTime("2026-03-11T03:10:00");
    Events().EndRun(run, 3);
    EXPECT_EQ(Events().GetTodayLevelsData()->TheLargestStar, 0) << "the new day has all its chests";
    BeginAt("2026-03-11T04:00:00");
    EXPECT_EQ(Player().Owed.size(), 3u) << "each chest of the old day once";
    Manager().CollectForgotten();
    EXPECT_EQ(Player().Coin, 10 + 20 + 30);
    TakeComplaints();
}

TEST_F(EventsLevelsTest, AKilledGameLosesNoChest)
{
    BeginAt("2026-03-10T10:00:00");
    // What is written later gets nowhere: the game is killed right after the run.
    std::promise<void> end;
    const std::shared_future<void> wait = end.get_future();
    for (int i = 0; i < 64; ++i) {
        engine::ThreadPool::Run([wait] { wait.wait(); });
    }
    Run(3);
    std::ifstream file(dataFolder / "PlayerData/Data.json");
    const std::string written { std::istreambuf_iterator<char>(file), {} };
    end.set_value();
    EXPECT_NE(written.find("daily_events_chest_three"), std::string::npos);
}

/// The player's file needs more room than the record of a day.
TEST_F(EventsLevelsTest, ChestsThatFindNoRoomOnTheDiskStayToBeWon)
{
    BeginAt("2026-03-10T10:00:00");
    PlayerDataMgr::Instance().ChangeTogether([](PlayerData& player) {
        for (int i = 0; i < 100; ++i) { // who has played for long
            player.PlayerMapInfos["map" + std::to_string(i)].mainPass = 1;
        }
    });
    engine::Files::FinishWriting();
    {
        const engine::test::FullDisk disk(std::filesystem::file_size(dataFolder / "PlayerData/Data.json") - 1);
        Run(2);
        app.reset(); // the game is killed
        engine::Files::FinishWriting();
    }
    BeginAt("2026-03-10T11:00:00");
    EXPECT_EQ(Events().GetTodayLevelsData()->TheLargestStar, 0);
    TakeComplaints();
}

TEST_F(EventsLevelsTest, AGameKilledBetweenTheChestsAndTheDaysRecordPaysThemOnce)
{
    BeginAt("2026-03-10T10:00:00");
    Run(1);
    const std::string file = "PlayerData/EventsTodayLevels.json", before = ReadData(file);
    Run(3);
    app.reset();
    WriteData(file, before);
    BeginAt("2026-03-10T10:05:00");
    Run(3);
    EXPECT_EQ(Player().Owed.size(), 3u) << "one for each chest";
    Events().ForceRefreshTodayLevelData();
    EXPECT_EQ(Events().GetTodayLevelsData()->TheLargestStar, 0) << "new levels have all their chests";
}

TEST_F(EventsLevelsTest, ADayKeepsItsThemeWhenTheRecordOfThemesIsLost)
{
    const std::string file = "PlayerData/ThemeType.json";
    BeginAt("2026-03-10T10:00:00");
    const auto first = Levels();
    const EThemeType theme = ThemeTypeMgr::Instance().CurDayType();
    for (const char* damage : { "", "{", "null", "{}" }) {
        app.reset();
        std::filesystem::remove(dataFolder / file);
        if (*damage != 0) {
            WriteData(file, damage);
        }
        BeginAt("2026-03-10T11:00:00");
        EXPECT_EQ(Levels(), first) << damage;
        EXPECT_EQ(ThemeTypeMgr::Instance().CurDayType(), theme) << damage;
    }
    TakeComplaints();
}

TEST_F(EventsLevelsTest, WhoPlaysOnlyAtNightHasNewDaysToo)
{
    BeginAt("2026-03-10T01:00:00");
    Run(3);
    const auto first = Levels();
    BeginAt("2026-03-11T01:00:00");
    EXPECT_NE(Levels(), first);
    EXPECT_EQ(Events().GetTodayLevelsData()->TheLargestStar, 0);
    TakeComplaints();
}

TEST_F(EventsLevelsTest, ADayLastsAlsoUnderAClockThatIsDecadesAhead)
{
    BeginAt("2050-03-10T10:00:00");
    Run(2);
    EXPECT_EQ(Events().GetTodayLevelsData()->TheLargestStar, 2);
}

TEST_F(EventsLevelsTest, AThemeWithFewLevelsKeepsItsDay)
{
    levelsOfATheme = 3;
    BeginAt("2026-03-10T10:00:00");
    const auto first = Levels();
    EXPECT_EQ(first.size(), 3u);
    Run(1);
    BeginAt("2026-03-10T11:00:00");
    EXPECT_EQ(Levels(), first);
    EXPECT_EQ(Events().GetTodayLevelsData()->TheLargestStar, 1);
}

/// The list of events is read later than that of maps, and may be newer.
TEST_F(EventsLevelsTest, MapsThatThisRunDoesNotKnowYetHaveNoPartInTheDay)
{
    levelsOnNewMaps = 3;
    BeginAt("2026-03-10T10:00:00");
    const auto& levels = Events().GetTodayLevelsData()->EventLevelDatas;
    EXPECT_EQ(std::ranges::count(levels, "a", &EventLevelData::map_id), 5);
}

TEST_F(EventsLevelsTest, ADayStaysWholeWhenNewMapsTakeThePlaceOfItsOwn)
{
    levelsOfATheme = 5;
    BeginAt("2026-03-10T10:00:00");
    const auto morning = Levels();
    Run(2);
    levelsOnNewMaps = 3;
    BeginAt("2026-03-10T18:00:00");
    EXPECT_EQ(Levels(), morning);
    EXPECT_EQ(Events().GetTodayLevelsData()->TheLargestStar, 2);
}

TEST_F(EventsLevelsTest, EveryThemeHasItsDayBeforeOneComesAgain)
{
    const auto record = [this] {
        return SerializeTools::JsonStringToObj<ThemeType>(ReadData("PlayerData/ThemeType.json"));
    };
    for (const bool restarts : { false, true }) {
        BeginAt("2026-03-10T10:00:00");
        for (int day = 0; day < 50; ++day) {
            if (restarts) {
                Begin();
            }
            const ThemeType before = record();
            ThemeTypeMgr::Instance().RefreshCurDayType();
            const ThemeType after = record();
            EXPECT_EQ(std::set(after.usedType.begin(), after.usedType.end()).size(), after.usedType.size());
            const bool isSpareDay = after.usedType == before.usedType;
            EXPECT_TRUE(!isSpareDay || after.curDayType == EThemeType::botany);
            EXPECT_TRUE(!before.usedType.empty() || after.curDayType != before.curDayType);
        }
    }
}
