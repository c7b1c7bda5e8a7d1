#include "data/AdvancedMapRemoteConfig.h"
#include "data/DataTest.h"
#include "data/FirstMap.h"
#include "data/GameGlobalData.h"
#include "data/MainMapListViewManager.h"
#include "data/MapMainLevelData.h"
#include "data/NativeDataManager.h"
#include "data/VoluntarilyDiscountData.h"
#include "data/WhereIsRemoteConfig.h"
#include "home/maps/MapSlots.h"
#include "modes/MainLevel.h"

#include <fstream>
#include <sstream>

using namespace vistoro;

namespace {

class MapOrderTest : public vistoro::test::DataTest {
protected:
    MapOrderTest()
    {
        now = { 2026, 3, 5, 10 };
        freeMaps = { "a", "b", "c", "d" };
    }
    static std::string Order(EMainType list)
    {
        std::string order;
        for (const std::string& map : MainMapListViewManager::Instance().GetShowMapList(list)) {
            order += map + " ";
        }
        return order;
    }
    static std::string Free() { return Order(EMainType::Free); }
    static void FindSomethingIn(const std::string& map)
    {
        MapMainLevelData::Of(map)->findItemID = { "cup-1" };
        MapMainLevelData::Of(map)->Save(true);
    }
};

} // namespace

TEST_F(MapOrderTest, TheFirstOrderBeginsWithWhatWasPassedAndThenStays)
{
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "c": { "isOpened": true }, "b": { "mainPass": 1 } } })");
    Begin();
    EXPECT_EQ(Free(), "b c a d ");
    MainMapListViewManager::Instance().ExchangeFreeMapPos("a", "d");
    MainMapListViewManager::Instance().ExchangeFreeMapPos("a", "unknown");
    freeMaps = { "new", "a", "b", "d" }; // "c" was taken back
    Begin();
    EXPECT_EQ(Free(), "b d a new ");
    EXPECT_EQ(Player().GetMainLevel(), 1);
}

/// The player may have paid for it, and the game may be killed right after the choice.
TEST_F(MapOrderTest, AChosenMapIsOnTheDiskAtOnce)
{
    Begin();
    EXPECT_EQ(Free(), "a b c d ");
    MainMapListViewManager::Instance().ExchangeFreeMapPos("a", "d");
    std::stringstream onDisk;
    onDisk << std::ifstream(dataFolder / "NativeData/MainMapListViewData.json").rdbuf();
    EXPECT_LT(onDisk.str().find("\"d\""), onDisk.str().find("\"a\"")) << onDisk.str();
}

TEST_F(MapOrderTest, AMapThatOpensDuringARunCanBeChosenInIt)
{
    freeMaps = { "a", "b", "soon:20260305T110000", "too:20260305T110000" };
    Begin();
    EXPECT_EQ(Free(), "a b soon ");
    engine::Calendar::Set({ 2026, 3, 5, 11, 1 }, false);
    MainMapListViewManager::Instance().ExchangeFreeMapPos("b", "too");
    EXPECT_EQ(Free(), "a too soon b ");
}

TEST_F(MapOrderTest, OneMapIsAnnouncedAtATimeAndNoneThatIsFarAhead)
{
    freeMaps = { "far:20260312T100001", "a", "odd:soon", "soon:20260308T100000", "later:20260309T100000" };
    Begin();
    EXPECT_EQ(Free(), "a soon ");
    now = { 2026, 3, 8, 10 }; // this very moment it is still closed
    Begin();
    EXPECT_EQ(Free(), "a soon ");
    now = { 2026, 3, 8, 10, 0, 1 };
    Begin();
    EXPECT_EQ(Free(), "a soon far ") << "in the order of the level list";
    EXPECT_EQ(TakeComplaints().size(), 3u) << "once in each start";
}

TEST_F(MapOrderTest, AMapThatIsPublishedBeforeTheAnnouncedOneCanBePlayed)
{
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "a": { "mainPass": 1 } } })");
    freeMaps = { "a", "soon:20260308T100000" };
    Begin();
    EXPECT_EQ(Free(), "a soon ");
    freeMaps.push_back("extra");
    Begin();
    EXPECT_EQ(Free(), "a extra soon ");
    EXPECT_TRUE(GameGlobalData::MainFreeMapIsUnlocked("extra"));

    Manager().ChangeTogether([](PlayerData& player) { player.SetMapIsOpen("extra"); });
    freeMaps = { "a", "extra:20260308T100000", "b" };
    Begin();
    EXPECT_EQ(Free(), "a b extra ") << "it was put off when the player had begun it";
    EXPECT_TRUE(GameGlobalData::MainFreeMapIsUnlocked("b"));
}

TEST_F(MapOrderTest, AMapThatComesBackIsAsFarAsItWas)
{
    WriteData(
        "PlayerData/Data.json", R"({ "PlayerMapInfos": { "a": { "mainPass": 1 }, "b": { "mainPass": 1 }, "c": {} } })");
    Begin();
    FindSomethingIn("c");
    freeMaps = { "d", "e" };
    Begin();
    EXPECT_EQ(Free(), "d e ");
    freeMaps = { "a", "b", "c", "d", "e" };
    Begin();
    EXPECT_EQ(Free(), "a b d e c ");
    EXPECT_EQ(GameGlobalData::Instance().GetViewMapID(EMainType::Free, Player().GetMainLevel()), "d") << "the next one";
    EXPECT_TRUE(GameGlobalData::MainFreeMapIsUnlocked("d"));
    EXPECT_FALSE(GameGlobalData::MainFreeMapIsUnlocked("e"));
    EXPECT_TRUE(GameGlobalData::MainFreeMapIsUnlocked("c")) << "the player is in the middle of it";
}

TEST_F(MapOrderTest, WhatAMapHasOpenedStaysOpenWithoutIt)
{
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "a": { "mainPass": 1 }, "b": {} } })");
    for (const auto& [free, premium] : { std::pair(freeMaps, premiumMaps),
             std::pair(std::vector<std::string> { "b", "c" }, std::vector<std::string> { "p" }),
             std::pair(std::vector<std::string> { "b", "c" }, std::vector<std::string> { "p", "a" }) }) {
        freeMaps = free;
        premiumMaps = premium;
        Begin();
        SCOPED_TRACE(Free() + "| " + Order(EMainType::Advanced));
        EXPECT_TRUE(GameConfig::GetConfig<WhereIsRemoteConfig>()->WhereIsOpen());
        EXPECT_TRUE(FirstMap::IsPassed());
        EXPECT_TRUE(GameGlobalData::MainFreeMapIsUnlocked("b"));
    }
}

TEST_F(MapOrderTest, NobodyPaysForAMapThatWasTheirsWhenItWasFree)
{
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "a": { "mainPass": 1 }, "b": {}, "c": {} } })");
    Begin();
    FindSomethingIn("b");
    freeMaps = { "d" };
    premiumMaps = { "p", "c", "b", "a" };
    Begin();
    EXPECT_EQ(Order(EMainType::Advanced), "a b p c ");
    const auto turns = NativeDataManager::GetNativeData<VoluntarilyDiscountData>();
    turns->discountMapId = "c";
    turns->upDateDiscountMapIdTime = {};
    EXPECT_EQ(GameConfig::GetConfig<AdvancedMapRemoteConfig>()->AutoDiscountMap(), "p");
}

/// Else they would lose what comes with the first map: compass, perfect quests, album.
TEST_F(MapOrderTest, WhoHasPassedTheFirstMapNeedsNoOtherOneLater)
{
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "a": { "mainPass": 1 } } })");
    Begin();
    freeMaps.insert(freeMaps.begin(), "new");
    Begin();
    EXPECT_TRUE(FirstMap::IsPassed());
}

TEST_F(MapOrderTest, AMapThatWasBoughtStaysOpenWhenItBecomesFree)
{
    WriteData("PlayerData/Data.json", R"({ "AdvancedMap": ["p"] })");
    freeMaps.push_back("p");
    Begin();
    EXPECT_TRUE(GameGlobalData::MainFreeMapIsUnlocked("p"));
    EXPECT_FALSE(GameGlobalData::MainFreeMapIsUnlocked("d"));
}

TEST_F(MapOrderTest, AMapThatWasBoughtStaysOpenWhenItIsPutOff)
{
    WriteData("PlayerData/Data.json", R"({ "AdvancedMap": ["p"] })");
    premiumMaps = { "p:20271201T100000", "q:20271201T100000", "x" };
    Begin();
    EXPECT_EQ(Order(EMainType::Advanced), "p x ");
    EXPECT_TRUE(MainLevel::GetMainLevel("p", EMainType::Advanced)->IsUnLock());
    EXPECT_FALSE(MainLevel::GetMainLevel("q", EMainType::Advanced)->IsUnLock());
}

TEST_F(MapOrderTest, APageWithoutPremiumMapsPromisesSome)
{
    premiumMaps.clear();
    Begin();
    EXPECT_EQ(MapSlots::Count(EMainType::Advanced), 1);
}

TEST_F(MapOrderTest, OwnedPremiumMapsComeFirstThenTheOnesAtADiscount)
{
    premiumMaps = { "x", "p1", "p2", "p3", "y", "z" };
    WriteData("PlayerData/Data.json",
        R"({ "AdvancedMap": ["p3", "p2", "p1"], "PlayerMapInfos": { "p1": { "mainPass": 1 }, "p3": { "mainPass": 2 } } })");
    Begin();
    const auto turns = NativeDataManager::GetNativeData<VoluntarilyDiscountData>();
    turns->discountMapId = "y";
    turns->upDateDiscountMapIdTime = now;
    EXPECT_EQ(Order(EMainType::Advanced), "p3 p1 p2 y x z ");

    const auto prices = GameConfig::GetConfig<AdvancedMapRemoteConfig>();
    const MapProductCoin price = prices->GetMapProductCoin("y");
    EXPECT_EQ(price.Cost(), 3500);
    EXPECT_EQ(price.DiscountRate(), 30);
    EXPECT_FALSE(prices->GetMapProductCoin("x").IsDiscount());

    prices->not_auto_discount_map_list = { "z" };
    prices->discount_map_list = { { "z", 50, "20260305T090000", "20260305T110000" }, { "x", 10, "odd", "" } };
    EXPECT_EQ(prices->GetMapProductCoin("z").Cost(), 2500);
    prices->discount_map_list[0].discount = 33.3f;
    EXPECT_EQ(prices->GetMapProductCoin("z").Cost(), 1665);
    prices->discount_map_list[0].discount = 100;
    EXPECT_FALSE(prices->GetMapProductCoin("z").IsDiscount()) << "nothing would be saved";
    EXPECT_TRUE(prices->GetMapProductCoin("x").EndTime().IsNone()) << "it can't be read";
    prices->OnFetchConfigSuccess();
    EXPECT_EQ(TakeComplaints().size(), 1u);
    prices->premium_map_default_coin = 0;
    EXPECT_EQ(prices->GetMapProductCoin("free").DiscountRate(), 0);
    prices->premium_map_default_coin = 5000;
    prices->discount_map_list[0].discount = 50;
    engine::Calendar::Set({ 2026, 3, 5, 20, 1 }, false);
    EXPECT_FALSE(prices->GetMapProductCoin("z").IsDiscount());
    EXPECT_TRUE(prices->GetMapProductCoin("x").IsDiscount()) << "the next one that isn't owned";
    turns->upDateDiscountMapIdTime = { 2040, 1, 1 };
    EXPECT_TRUE(prices->GetMapProductCoin("y").IsDiscount()) << "its turn began under a wrong clock";
}
