#include "data/AnalyticsData.h"
#include "data/AnalyticsEventsData.h"
#include "data/BeCommonRemoteConfig.h"
#include "data/ChallengeGameProgress.h"
#include "data/DataTest.h"
#include "data/GameGlobalData.h"
#include "data/MapMainLevelData.h"
#include "data/NativeDataManager.h"
#include "data/PlayCountMgr.h"
#include "data/PlayerIAPPayData.h"
#include "engine/storage/Preferences.h"
#include "sdk/ProductSetting.h"

using namespace vistoro;

namespace {

class SmallRecordsTest : public vistoro::test::DataTest {
protected:
    SmallRecordsTest()
    {
        now = { 2026, 3, 5, 10 };
        Begin();
    }
};

} // namespace

TEST_F(SmallRecordsTest, TryingAMapAgainIsNoNewPlayUntilItWasPassed)
{
    PlayCountMgr& plays = PlayCountMgr::Instance();
    plays.TryAddFinditPlayCount("a");
    plays.TryAddFinditPlayCount("a");
    Begin();
    PlayCountMgr::Instance().TryAddFinditPlayCount("a");
    EXPECT_EQ(PlayCountMgr::Instance().GetFinditPlayCount("a"), 1);
    PlayCountMgr::Instance().SetFinditPass("a");
    Begin();
    PlayCountMgr::Instance().TryAddFinditPlayCount("a");
    EXPECT_EQ(PlayCountMgr::Instance().GetFinditPlayCount("a"), 2);
    EXPECT_EQ(PlayCountMgr::Instance().GetMatchPlayCount("a"), 0);
}

TEST_F(SmallRecordsTest, FindsStayWhenTheThingsOfTheirLevelGetOtherIds)
{
    const auto finds = MapMainLevelData::Of("a");
    finds->findItemID = { "owl-1", "owl-9", "fox-2" };
    finds->findAnimationTreasures = { "kiteRide12" };
    finds->IntegrationData({ "owl-1", "owl-2", "owl-3", "kite-34" }, { { "kiteRide12", "kite-34" } });
    Begin();
    EXPECT_EQ(MapMainLevelData::Of("a")->findItemID, (std::vector<std::string> { "owl-1", "kite-34", "owl-2" }));
}

TEST_F(SmallRecordsTest, TheOfferOfTheDayIsNewAlsoOnTheSameDayOfAnotherYear)
{
    const auto progress = NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
    EXPECT_FALSE(progress->IsOpenChallengeLevelDay());
    progress->isOpenChallengeLevel = true;
    progress->openChallengeLevelTime = now;
    EXPECT_TRUE(progress->IsOpenChallengeLevelDay());
    engine::Calendar::Set({ 2027, 3, 5, 10 }, false);
    EXPECT_FALSE(progress->IsOpenChallengeLevelDay());

    progress->SetChallengeTypeLoadedProgress(ChallengeType::Thief, 4);
    progress->SetChallengeTypeLoadedProgress(ChallengeType::Thief, 2);
    EXPECT_TRUE(progress->GetIsReplay(ChallengeType::Thief, 4));
    EXPECT_FALSE(progress->GetIsReplay(ChallengeType::Thief, 5));
}

TEST_F(SmallRecordsTest, APaymentCountsForWholeDaysToTheSecond)
{
    const auto payments = NativeDataManager::GetNativeData<PlayerIAPPayData>();
    Talvo::ProductSetting product;
    product.Price = 4.99;
    payments->RecordPlayerPay(product);
    engine::Calendar::Set({ 2026, 3, 12, 10 }, false);
    EXPECT_EQ(payments->GetPayAmountInPeriodTime(7), 4.99);
    engine::Calendar::Set({ 2026, 3, 12, 10, 0, 1 }, false);
    EXPECT_EQ(payments->GetPayAmountInPeriodTime(7), 0);
}

TEST_F(SmallRecordsTest, TheFirstMapsAreEasierUntilTheyWerePassedOften)
{
    const auto common = GameConfig::GetConfig<BeCommonRemoteConfig>();
    EXPECT_EQ(common->GetDecreasePassTreasure("b", EMainType::Free), 0);
    common->main_decrease = { 5, 2, 1, 3 };
    EXPECT_EQ(common->GetDecreasePassTreasure("b", EMainType::Free), 5);
    EXPECT_EQ(common->GetDecreasePassTreasure("d", EMainType::Free), 0);
    EXPECT_EQ(common->GetDecreasePassTreasure("b", EMainType::Advanced), 0);
    struct Case {
        int fewer, things, needed;
    };
    for (const Case& one :
        { Case { 5, 40, 35 }, { 40, 40, 1 }, { 2'000'000'000, 40, 1 }, { -9, 40, 40 }, { 5, 0, 0 } }) {
        common->main_decrease.decrease_pass_treasure = one.fewer;
        EXPECT_EQ(common->GetPassCount("b", EMainType::Free, one.things), one.needed) << one.fewer;
    }
    Change([](PlayerData& player) { player.PlayerMapInfos["b"].mainPass = 2; });
    EXPECT_EQ(common->GetDecreasePassTreasure("b", EMainType::Free), 0);
}

TEST_F(SmallRecordsTest, AFreeMapOpensWithThePassOfTheOneBefore)
{
    EXPECT_TRUE(GameGlobalData::MainFreeMapIsUnlocked("a"));
    EXPECT_FALSE(GameGlobalData::MainFreeMapIsUnlocked("c"));
    Change([](PlayerData& player) { player.PlayerMapInfos["b"].mainPass = 1; });
    EXPECT_TRUE(GameGlobalData::MainFreeMapIsUnlocked("c"));
    EXPECT_FALSE(GameGlobalData::MainFreeMapIsUnlocked("e"));
    Change([](PlayerData& player) { player.PlayerMapInfos["e"].mainPass = 1; });
    EXPECT_TRUE(GameGlobalData::MainFreeMapIsUnlocked("e")) << "the order was another one";
}

TEST_F(SmallRecordsTest, WhatAnalyticsRemembersStartsAnewWhenItIsDamaged)
{
    AnalyticsData::GetAnalyticsData(GameType::Match, "a").PassMap();
    EXPECT_TRUE(AnalyticsData::GetAnalyticsData(GameType::Match, "a").GetHasPassed());
    EXPECT_FALSE(AnalyticsData::GetAnalyticsData(GameType::FindIt, "a").GetHasPassed());
    AnalyticsEventsData::GetAnalyticsData().SetPassCount(4);
    EXPECT_EQ(AnalyticsEventsData::GetAnalyticsData().PassCount(), 4);

    for (const char* damaged : { "", "null", "{ \"cut" }) {
        engine::Preferences::SetText("Match_a_anlytics_data", damaged);
        engine::Preferences::SetText(AnalyticsEventsData::prefKey, damaged);
        EXPECT_FALSE(AnalyticsData::GetAnalyticsData(GameType::Match, "a").GetHasPassed()) << damaged;
        EXPECT_EQ(AnalyticsEventsData::GetAnalyticsData().PassCount(), 1) << damaged;
    }
    TakeComplaints();
}
