/*
 * Checks how the lists of maps and levels are loaded, cleaned, replaced and downloaded, and how
 * the time left until an unlock is worded. Most tests write NativeData/new_release.json, call
 * Begin() to load it, and then compare what AllConfigManager hands out with the ids that should be
 * left. The complaints raised on the way are counted too, so an entry can't vanish silently. The
 * download test runs a local HTTP server and needs LoadData() after an update before the new lists
 * show.
 */
#include "content/NetworkTools.h"
#include "content/TypesMapConfig.h"
#include "data/CDNConfig.h"
#include "data/ChallengeGameProgress.h"
#include "data/DataTest.h"
#include "data/NativeDataManager.h"
#include "modes/challenge/ChallengeRoad.h"

#include <httplib.h>

#include <thread>

using namespace vistoro;

namespace {

class LevelListsTest : public vistoro::test::DataTest {
protected:
    // Joins the map ids in list order, each followed by a blank, so that one string comparison
    // covers ids, order and number. Expected texts therefore end in a blank, as in "a e ", and an
    // empty list gives "".
    static std::string Maps(const std::shared_ptr<const MainConfige>& list)
    {
        std::string maps;
        for (const LevelData& level : list->LevelsData()) {
            maps += level.map_id + " ";
        }
        return maps;
    }
    // Each list is stored as text inside the outer JSON object, so a broken normal list still
    // leaves the file itself readable. The premium list is sound on purpose: seeing the shipped
    // premium maps instead of "stored" proves that one bad list discards both.
    static std::string Stored(const std::string& normal)
    {
        engine::Json data = engine::Json::Object();
        data.Set("normalData", normal);
        data.Set("premiumData", MapList({ "stored" }));
        return data.Print();
    }
};

} // namespace

TEST_F(LevelListsTest, ABrokenListSendsAllBackToTheShippedOnes)
{
    freeMaps.clear(); // this test stores the lists itself
    Begin();
    const std::string shipped = Maps(AllConfigManager::NormalConfige());
    const std::string shippedPremium = Maps(AllConfigManager::PremiumConfige());
    EXPECT_TRUE(shipped.starts_with("hawaii "));
    // This compares pointers, not contents: repeated calls must return the same joined list
    // object.
    EXPECT_EQ(AllConfigManager::NormalAndPremiumConfige(), AllConfigManager::NormalAndPremiumConfige());
    EXPECT_EQ(Maps(AllConfigManager::NormalAndPremiumConfige()), shipped + shippedPremium);
    ASSERT_NE(AllConfigManager::challengeTypesLevelConfig(), nullptr);
    ASSERT_NE(AllConfigManager::whereIsTypesLevelConfig(), nullptr);

    // These fail in different ways: cut-off text, valid JSON of the wrong kind, no maps, a single
    // map with an unusable id, a number in place of an array, and nesting deep enough to exhaust
    // the stack of a simple recursive parser.
    const std::string broken[] = { "{", "null", "[1]", R"({ "new_level_datas": [] })",
        R"({ "new_level_datas": [{ "map_id": "../../etc" }] })", R"({ "new_level_datas": 5 })",
        std::string(200'000, '[') };
    for (const std::string& text : broken) {
        WriteData("NativeData/new_release.json", Stored(text));
        Begin();
        EXPECT_EQ(Maps(AllConfigManager::NormalConfige()), shipped) << text.substr(0, 40);
        EXPECT_EQ(Maps(AllConfigManager::PremiumConfige()), shippedPremium) << text.substr(0, 40);
        // After a refused load nothing is left to read under the usual name, while the .bad file
        // has content. The next round writes the usual file anew.
        EXPECT_EQ(ReadData("NativeData/new_release.json"), "");
        EXPECT_NE(ReadData("NativeData/new_release.json.bad"), "");
        EXPECT_FALSE(TakeComplaints().empty());
    }
    Await(AllConfigManager::LoadEvents());
    EXPECT_NE(AllConfigManager::eventsTypesLevelConfig(), nullptr);
}

TEST_F(LevelListsTest, HostileMapsAreDroppedAndTheOthersStay)
{
    freeMaps = { "a", "../b", "c/d", "", "a", std::string(300, 'x'), "e" };
    Begin();
    EXPECT_EQ(Maps(AllConfigManager::NormalConfige()), "a e ");
    // Seven names go in and two survive. The five complaints are for "../b", "c/d", the empty
    // name, the second "a" and the name of 300 characters.
    EXPECT_EQ(TakeComplaints().size(), 5u);

    // What stands in addresses only may hold folders and blanks.
    freeMaps.clear();
    engine::Json lists = engine::Json::Object();
    // Map "a" stays although its thumbnail and base map name hold slashes, blanks and "%2F"; "b"
    // goes because of the "../" in its a_g, which is the one complaint.
    lists.Set("normalData", R"({ "new_level_datas": [
        { "map_id": "a", "thumbnail": "summer/the beach", "base_map": { "name": "x%2Fy/z 1", "a_g": "5" } },
        { "map_id": "b", "base_map": { "name": "b", "a_g": "../5" } }] })");
    lists.Set("premiumData", R"({ "new_level_datas": [] })");
    WriteData("NativeData/new_release.json", lists.Print());
    Begin();
    EXPECT_EQ(Maps(AllConfigManager::NormalAndPremiumConfige()), "a ") << "there may be no premium maps";
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(LevelListsTest, HostileLevelsOfOtherModesCostOnlyThemselves)
{
    freeMaps.clear();
    engine::Json lists = engine::Json::Object();
    // Only the first challenge level stays: the second has a bad map id, the third a bad a_g in
    // its adapter. Below, the card keyed "../dog" and the level named ".." go, while "owl" may
    // keep the slash in its name. That makes 2 + 1 + 1 = 4 complaints.
    lists.Set("challengeData", R"({ "allTypeBalloonLevels": [{ "ChallengeType": 1, "Levels": [
        { "map_id": "ocean", "level_id": "1" }, { "map_id": "../a" }, { "map_id": "ocean", "adapter": { "a_g": "/" } }] }] })");
    lists.Set("whereIsData", R"({ "allCard": { "cat": { "name": "cat.ab" }, "../dog": {}, "owl": { "name": "a/b" } },
        "allLevel": [{ "mapID": "ocean" }, { "mapID": "ocean", "level": { "name": ".." } }] })");
    WriteData("NativeData/new_release.json", lists.Print());
    Begin();
    EXPECT_EQ(AllConfigManager::challengeTypesLevelConfig()->allTypeBalloonLevels.at(0).Levels.size(), 1u);
    EXPECT_EQ(AllConfigManager::whereIsTypesLevelConfig()->allCard.size(), 2u);
    EXPECT_EQ(AllConfigManager::whereIsTypesLevelConfig()->allLevel.size(), 1u);
    EXPECT_EQ(TakeComplaints().size(), 4u);
}

/// It could never be opened, and would lock the challenges behind it.
TEST_F(LevelListsTest, ALevelGoesWithTheMapThatItIsPlayedOn)
{
    freeMaps.clear();
    engine::Json lists = engine::Json::Object();
    lists.Set("normalData", MapList({ "a" }));
    lists.Set("premiumData", MapList({ "p" }));
    // "gone" is in neither map list, so level 2 is dropped. "p" is only in the premium list, which
    // is enough to keep level 3.
    lists.Set("challengeData", R"({ "allTypeBalloonLevels": [{ "ChallengeType": 1, "Levels": [
        { "map_id": "a", "level_id": "1" }, { "map_id": "gone", "level_id": "2" }, { "map_id": "p", "level_id": "3" }] }] })");
    lists.Set("whereIsData", R"({ "allLevel": [{ "mapID": "gone" }, { "mapID": "a" }] })");
    WriteData("NativeData/new_release.json", lists.Print());
    Begin();
    const auto& challenges = AllConfigManager::challengeTypesLevelConfig()->allTypeBalloonLevels.at(0).Levels;
    ASSERT_EQ(challenges.size(), 2u);
    EXPECT_EQ(challenges[1].level_id, "3");
    // The stored progress of 3 exceeds the two levels that remain, so Passed() has to cap it at 2.
    NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress")
        ->SetChallengeTypePassLevel(ChallengeType::Balloon, 3);
    EXPECT_EQ(ChallengeRoad::Passed(ChallengeType::Balloon), 2) << "nobody has passed more than there are";
    EXPECT_EQ(AllConfigManager::whereIsTypesLevelConfig()->allLevel.size(), 1u);
}

TEST_F(LevelListsTest, NewerListsAreFetchedOnceAndCountFromTheNextLoadOn)
{
    httplib::Server server;
    // Atomic because the handler counts on the server's threads while the test reads the number on
    // its own.
    std::atomic<int> requests = 0;
    std::string normal = "{ broken";
    server.Get(".*", [&](const httplib::Request& request, httplib::Response& response) {
        ++requests;
        // The path excludes the query, so this still matches when the generation behind the "?"
        // changes.
        const bool isNormal = request.path.ends_with("/normal");
        response.set_content(isNormal               ? normal
                : request.path.ends_with("premium") ? MapList({ "v" })
                                                    : "{}",
            "text/json");
    });
    // Binding comes before the thread starts, so the port chosen by the system is known when the
    // address is built below.
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread serving([&] { server.listen_after_bind(); });

    Begin();
    auto cdn = std::make_shared<CDNConfig>();
    cdn->main = "http://127.0.0.1:" + std::to_string(port) + "/";
    cdn->replace = { cdn->main };
    GameConfig::RegisterConfig(cdn);
    NetworkTools::AddDownloader(2);
    TypesMapConfig paths;
    paths.normal = "lists/normal?generation=2&v=1";
    paths.premium = "lists/premium?generation=2";
    paths.challenge = paths.events = paths.where_is = "lists/other?generation=2";
    int updates = 0;
    // Only the first call carries a callback, so a successful round raises the counter by one
    // although two updates were started.
    const auto update = [&] {
        paths.ConfigUpdate(engine::Action([&] { ++updates; }));
        paths.ConfigUpdate(); // in the background; it takes nobody's turn
    };
    update();
    const auto isRefused = [&] {
        const auto complaints = TakeComplaints();
        return std::any_of(complaints.begin(), complaints.end(),
            [](const std::string& line) { return line.find("资源下载失败") != line.npos; });
    };
    // Waiting for the failure message first gives the zero below its meaning: the broken list was
    // refused, and the callback did not run.
    EXPECT_TRUE(app->StepUntil(isRefused));
    EXPECT_EQ(updates, 0);

    normal = MapList({ "n" });
    update();
    EXPECT_TRUE(app->StepUntil([&] { return updates == 1; }));
    // The callback reports the finished download only. The lists in use stay as they were until
    // LoadData() runs.
    EXPECT_EQ(Maps(AllConfigManager::NormalConfige()), "a b c d e ");
    Await(AllConfigManager::LoadData());
    EXPECT_EQ(Maps(AllConfigManager::NormalAndPremiumConfige()), "n v ");

    const int before = requests;
    update();
    EXPECT_TRUE(app->StepUntil([&] { return updates == 2; }));
    EXPECT_EQ(requests, before) << "they are here already";

    // Whatever its tag looks like, a new list is a new list.
    int seen = 2;
    for (const char* generation : { "3&v=1", "4/5", "4/6" }) {
        paths.normal = std::string("lists/normal?generation=") + generation;
        normal = MapList({ "n" + std::to_string(++seen) });
        update();
        EXPECT_TRUE(app->StepUntil([&] { return updates == seen; }));
        Await(AllConfigManager::LoadData());
        EXPECT_EQ(Maps(AllConfigManager::NormalConfige()), "n" + std::to_string(seen) + " ") << generation;
    }
    TakeComplaints(); // each download says when it is done
    // Stopping the server lets listen_after_bind() return, without which join() would wait
    // forever. The thread must be joined before it is destroyed, or the program terminates.
    server.stop();
    serving.join();
}

TEST_F(LevelListsTest, ACountdownIsShortOrExact)
{
    now = { 2026, 3, 5, 10 };
    Begin();
    struct Case {
        const char* time;
        const char* text;
    };
    // Measured from 5 March 2026, 10:00. From a full day on, days and hours are shown and the rest
    // is cut off: 13:59:59 beyond the last day reads "13h". Below that the time is exact to the
    // second, a past time gives zeros, and a time with dashes or a month 13 gives an empty text.
    const Case cases[] = { { "20260308T150000", "3d 5h" }, { "20260305T190503", "09:05:03" },
        { "20260306T100000", "1d 0h" }, { "20260305T090000", "00:00:00" }, { "99991231T235959", "2,912,379d 13h" },
        { "2026-03-05", "" }, { "20261305T190503", "" } };
    for (const Case& one : cases) {
        LevelData level;
        level.unlock_time = one.time;
        EXPECT_EQ(level.GetTimeString(), one.text) << one.time;
    }
}
