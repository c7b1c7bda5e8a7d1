#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/CoinRemoteConfig.h"
#include "data/DataTest.h"
#include "data/GameGlobalData.h"
#include "data/MainMapListViewManager.h"

#include <limits>

using namespace vistoro;

namespace {

constexpr const char* File = "PlayerData/Data.json";
constexpr auto Reward = PlayerDataMgr::GetItemType::reward_get;

class PlayerDataTest : public vistoro::test::DataTest {
protected:
    std::string AnalyticsLines() const
    {
        std::string lines;
        for (const engine::Json& entry : Talvo::LocalCloudBackend::Instance().analytics.Entries()) {
            lines += entry.Print() + "\n";
        }
        return lines;
    }
    /// Every map with an entry: its passes of both kinds.
    static std::string Progress()
    {
        std::string text;
        for (const auto& [map, info] : Player().PlayerMapInfos) {
            text += map + std::to_string(info.mainPass) + std::to_string(info.matchPass) + " ";
        }
        return text;
    }
};

} // namespace

TEST_F(PlayerDataTest, ANewPlayerHasThreeMagnifiersAndTheFirstMap)
{
    Begin();
    EXPECT_EQ(ReadData(File), R"({
  "UUID": null,
  "IsNoAd": false,
  "IsPayer": false,
  "HasTryFreeTrial": false,
  "Subscription": null,
  "PayMoney": 0.0,
  "PlayedLevelCount": 0,
  "MainLevel": 0,
  "Coin": 0,
  "MagnifierCount": 3,
  "TimerCount": 0,
  "BatteryCount": 0,
  "CompassCount": 0,
  "HasGetMonthSubReward": false,
  "AdvancedMap": [],
  "PlayerMapInfos": {
    "a": {
      "mainPass": 0,
      "matchPass": 0,
      "coinLevelUsedCount": 0,
      "isOpened": false,
      "paidQuests": 0,
      "mainPlays": 0,
      "matchPlays": 0
    }
  },
  "PaidChests": 0,
  "DailyCoinsTime": "0001-01-01T00:00:00",
  "EventsDrawn": 0,
  "EventsChests": 0,
  "GrantedPurchases": [],
  "Owed": [],
  "IsMonthGiftOwed": false
})");
}

TEST_F(PlayerDataTest, TheWalletNeverFallsBelowNothingAndNeverOverflows)
{
    Begin();
    PlayerDataMgr& manager = Manager();
    manager.AddCoin("gift", 30);
    int changes = 0;
    EventMgr::Instance().AddListener<CoinChangeEvent>([&](const CoinChangeEvent&) { ++changes; });
    manager.CostCoin("hint", 50);
    EXPECT_EQ(manager.Coin(), 0);
    EXPECT_EQ(changes, 1);
    manager.AddCoin_NotAnalytics(std::numeric_limits<int>::max());
    manager.AddCoin_NotAnalytics(5);
    EXPECT_EQ(manager.Coin(), std::numeric_limits<int>::max());
    EXPECT_EQ(GameGlobalData::Instance().NonIAPCoin(), std::numeric_limits<int>::max());

    manager.SetTimerCount(3);
    const std::vector<BonusItem> rewards { { PropsType::Coin, -100 }, { PropsType::Magnifier, 2 },
        { PropsType::Hourglasses, -5 } };
    std::vector<PropsType> told;
    EventMgr::Instance().AddListener<EventPropNumChange>(
        [&](const EventPropNumChange& event) { told.push_back(event.propsType); });
    manager.GetBonus(rewards, "chest", Reward, true);
    EXPECT_EQ(manager.MagnifierCount(), 5);
    EXPECT_EQ(manager.TimerCount(), 0);
    EXPECT_EQ(manager.Coin(), std::numeric_limits<int>::max());
    EXPECT_EQ(told, (std::vector { PropsType::Magnifier, PropsType::Hourglasses }));

    Begin();
    EXPECT_EQ(Manager().MagnifierCount(), 5);
    TakeComplaints(); // nobody has signed in to the cloud
}

TEST_F(PlayerDataTest, ADamagedFileIsSetAsideAndWhatThePlayerOwnsComesBack)
{
    Begin();
    Manager().SetCoin(70);
    Manager().SetCompassCount(2);
    Manager().OnBuySubscription("monthly");
    Manager().AddAdvancedMap("p");
    Manager().AddPlayerPayMoney(4.99);
    Manager().CompleteLevel(ELevelType::Find_It, EMainType::Free, "a");
    Manager().ChangeTogether([](PlayerData&) {
        Manager().SetCoin(0);
        throw engine::InvalidOperation("what was changed doesn't count");
    });
    TakeComplaints();

    const std::string damaged[] = { "", "null", "[]", "{ \"Coin\": 7", "\xff\xfe\0\x01", R"({ "Coin": "many" })",
        R"({ "Coin": 99999999999999 })", R"({ "PlayerMapInfos": [1, 2] })", "\"" + std::string(20'000'000, 'x'),
        std::string(200'000, '[') };
    for (const std::string& text : damaged) {
        WriteData(File, text);
        Begin();
        const std::string name = text.substr(0, 40);
        EXPECT_EQ(Manager().Coin(), 70) << name;
        EXPECT_EQ(Manager().CompassCount(), 2) << name;
        EXPECT_EQ(Manager().Subscription(), "monthly") << name;
        EXPECT_TRUE(Manager().HasTryFreeTrial()) << name;
        EXPECT_TRUE(Player().AdvancedMap.Contains("p")) << name;
        EXPECT_EQ(Player().PayMoney, 4.99) << name;
        EXPECT_EQ(Player().PlayerMapInfos.At("a").mainPass, 1) << name;
        EXPECT_EQ(ReadData("PlayerData/Data.json.bad"), text) << name;
        const std::vector<std::string> said = TakeComplaints();
        ASSERT_EQ(said.size(), 1u) << name;
        EXPECT_LT(said[0].size(), 500u) << "the file itself is nobody's business";
    }

    app.reset();
    std::filesystem::remove(dataFolder / File);
    Begin();
    EXPECT_EQ(Manager().Coin(), 70) << "the file is missing";
    app.reset();
    std::filesystem::remove(dataFolder / File);
    std::filesystem::create_directories(dataFolder / File / "a folder in its place");
    Begin();
    EXPECT_EQ(Manager().Coin(), 70);
    Manager().SetCoin(71);
    Begin();
    EXPECT_EQ(Manager().Coin(), 71) << "it gives way to the file";
    TakeComplaints();
}

TEST_F(PlayerDataTest, LosingThePreferencesAndThenTheFileCostsNothing)
{
    Begin();
    Manager().SetCoin(70);
    Manager().CompleteLevel(ELevelType::Find_It, EMainType::Free, "a");
    app.reset();
    std::filesystem::remove(dataFolder / "Preferences.db");
    Begin();
    WriteData(File, "damaged");
    Begin();
    EXPECT_EQ(Manager().Coin(), 70);
    EXPECT_EQ(Manager().GetMainLevel(), 2);
    TakeComplaints();
}

TEST_F(PlayerDataTest, OldFilesAndOddValuesAreTakenAsFarAsTheyGo)
{
    WriteData(File, R"({ "MainLevel": 3, "Coin": -5, "AdvancedMap": null, "PlayerMapInfos": { "b": { "matchPass": 2,
        "isOpened": true } }, "Unknown": 1 })");
    Begin();
    EXPECT_EQ(Progress(), "b12 a10 c10 ");
    EXPECT_TRUE(Player().PlayerMapInfos.At("b").isOpened);
    EXPECT_EQ(Manager().Coin(), 0);
    EXPECT_EQ(Manager().MagnifierCount(), 3);
    freeMaps = { "x", "y", "b" };
    Begin();
    EXPECT_EQ(Progress(), "b12 a10 c10 ") << "another list passes no other maps";

    WriteData(File, R"({ "PlayerMapInfos": null })");
    Begin();
    EXPECT_EQ(Progress(), "x00 ");
}

TEST_F(PlayerDataTest, AFailedSaveIsRepeatedUntilItSucceeds)
{
    Begin();
    engine::Files::FinishWriting();
    std::filesystem::remove_all(dataFolder / "PlayerData");
    std::ofstream(dataFolder / "PlayerData") << "in the way";
    Manager().SetCoin(8);
    Step(30);
    std::filesystem::remove(dataFolder / "PlayerData");
    EXPECT_TRUE(app->StepUntil([&] { return ReadData(File).find("\"Coin\": 8") != std::string::npos; }));
    TakeComplaints();
}

TEST_F(PlayerDataTest, PassingAMapOpensTheNextInTheOrderOfTheList)
{
    Begin();
    MainMapListViewManager::Instance().ExchangeFreeMapPos("b", "d");
    const auto pass = [](const char* map, ELevelType type = ELevelType::Find_It, EMainType list = EMainType::Free) {
        Manager().CompleteLevel(type, list, map);
        return Progress();
    };
    EXPECT_EQ(pass("a", ELevelType::Match), "a01 ");
    EXPECT_EQ(pass("a"), "a11 d00 ") << "the next one opens, and no question adds another";
    EXPECT_EQ(pass("a"), "a21 d00 ");
    EXPECT_EQ(pass("p", ELevelType::Find_It, EMainType::Advanced), "a21 d00 p10 ");
    EXPECT_EQ(pass("e"), "a21 d00 p10 e10 ") << "the last one opens nothing";
    EXPECT_EQ(Manager().GetMainLevel(), 3);
    EXPECT_EQ(Player().PlayedLevelCount, 5);
    Manager().UnlockNewMap();
    EXPECT_TRUE(Player().PlayerMapInfos.Contains("c"));
    EXPECT_THROW(PlayerData().PassMap(ELevelType::Challenge, "a"), engine::ArgumentFailure);
    TakeComplaints();
}

TEST_F(PlayerDataTest, OneVisitOfACoinLevelUsesPassesOfBothKinds)
{
    Begin();
    GameConfig::GetConfig<CoinRemoteConfig>()->findit_pass_count = 3;
    Change([](PlayerData& player) { player.PlayerMapInfos.Set("a", { 7, 2, 2, false }); });
    EXPECT_EQ(Player().MainAvailableCount("a"), 1);
    EXPECT_EQ(Player().MatchAvailableCount("a"), 0);
    Change([](PlayerData& player) { player.PlayerMapInfos.At("a").coinLevelUsedCount = 3; });
    EXPECT_EQ(Player().MainAvailableCount("a"), 0);
    EXPECT_EQ(Player().GetMainAvailableCount("unknown", 4), 4);
}
