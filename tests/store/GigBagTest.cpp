#include "core/EventMgr.h"
#include "data/CompassConfig.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/NewRadarConfig.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelQueue.h"
#include "sdk/ZPVConfig.h"
#include "store/GigBagData.h"
#include "store/GigBagManager.h"
#include "store/GigBagOffer.h"
#include "store/GigBagTipView.h"
#include "store/ItemStoreViews.h"
#include "store/StoreTest.h"
#include "support/FirstMapApp.h"
#include "support/ToldEvents.h"
#include "widgets/ItemGetEffectView.h"

using namespace vistoro;

namespace {

using FirstMapTest = test::FirstMapApp;

class GigBagTest : public test::StoreTest {
protected:
    void Open()
    {
        StoreTest::Open();
        engine::Object::Create("LevelManager")->AddComponent<LevelManager>();
        // Gift bags are for who has passed a map.
        Change([](PlayerData& player) { player.PlayerMapInfos["a"].mainPass = 1; });
    }
    void OpenAfter(double hours)
    {
        now = now.AddSeconds(hours * 3600);
        Open();
    }
    /// Its place on the ladder; 0 while there is none.
    static int Offered() { return GigBagManager::Instance().IsShowBag() ? GigBagManager::GetCurrentGigBag().level : 0; }
    void BuyBag() { Buy(GigBagManager::GetCurrentGigBag().code); }
    static GigBagRemoteConfig& Config() { return *GameConfig::GetConfig<GigBagRemoteConfig>(); }
};

} // namespace

TEST_F(GigBagTest, TheLadderGoesUpWithPurchasesAndDownWithTime)
{
    struct Start {
        double hours; ///< since the last one
        int offered;
        bool isBought;
    };
    constexpr Start Starts[] = {
        { 0, 3, true }, // a new account
        { 1, 5, true },
        { 1, 6, true },
        { 1, 6, false },
        { 47, 6, false }, // it still runs
        { 1, 5, false },
        { 48, 4, false },
        { 100, 3, false },
        { 48, 2, false },
        { 48, 2, false }, // who has paid lately doesn't go lower
        { 5 * 24, 1, false },
        { 48, 1, true },
        { 0, 3, false },
    };
    int number = 0;
    for (const Start& start : Starts) {
        OpenAfter(start.hours);
        EXPECT_EQ(Offered(), start.offered) << "start " << number;
        if (start.isBought) {
            BuyBag();
            EXPECT_EQ(Offered(), 0) << "start " << number;
        }
        ++number;
    }
    EXPECT_EQ(NativeDataManager::GetNativeData<GigBagManagerData>()->buyCount, 4);
}

TEST_F(GigBagTest, WhoHasPlayedForLongWithoutPayingBeginsAtTheFoot)
{
    const engine::DateTime created = now.AddDays(-20);
    Open();
    Talvo::ZPVConfig::Set_USER_CREATED_TIMESTAMP(std::to_string(std::int64_t(created.SecondsSinceEpoch()) * 1'000'000));
    EXPECT_EQ(Offered(), 1);
}

TEST_F(GigBagTest, ABagGivesWhatItShows)
{
    Open();
    ASSERT_EQ(Offered(), 3);
    GameConfig::GetConfig<NewRadarConfig>()->radar_open_type = NewRadarConfig::ERadarOpen::new_radar;
    BuyBag();
    EXPECT_EQ(Manager().MagnifierCount(), 3 + 6);
    EXPECT_EQ(Manager().BatteryCount(), 6);
    EXPECT_EQ(Manager().CompassCount(), 6);
    EXPECT_EQ(Manager().TimerCount(), 6);
    // Without the new radar nobody needs batteries.
    GameConfig::GetConfig<NewRadarConfig>()->radar_open_type = NewRadarConfig::ERadarOpen::radar;
    Buy("iapc_giftpack_499");
    EXPECT_EQ(Manager().MagnifierCount(), 9 + 6);
    EXPECT_EQ(Manager().BatteryCount(), 6);
    GameConfig::GetConfig<CompassConfig>()->is_open_compass = false;
    Buy("iapc_giftpack_099");
    EXPECT_EQ(Manager().MagnifierCount(), 15 + 3);
    EXPECT_EQ(Manager().CompassCount(), 6 + 3);
}

/// The ladder comes from the publisher, and may be another one by the time a bag is shown or delivered.
TEST_F(GigBagTest, AnotherLadderTakesNothingFromThePlayer)
{
    Open();
    EXPECT_EQ(Offered(), 3);
    Config().gig_bags = { { "iapc_giftpack_499", 2, 2, 2, 2, 50, 2 } };
    EXPECT_EQ(GigBagManager::GetCurrentGigBag().level, 2);
    EXPECT_EQ(GigBagManager::GetCurrentDiscountBigMoney(), "$9.98");
    Buy("iapc_giftpack_999");
    EXPECT_EQ(Manager().CompassCount(), 6);
    Config().gig_bags = { { "iapc_giftpack_499", 2, 2, 2, 2, 50, 2 }, { "iapc_giftpack_799", 4, 4, 4, 4, 50, 3 } };
    EXPECT_EQ(GigBagManager::GetCurrentBigMoney(), "$4.99") << "this game doesn't know the other one";
    Config().gig_bags.clear();
    EXPECT_EQ(GigBagManager::GetCurrentGigBag().level, 3);
}

TEST_F(GigBagTest, AnotherLadderThatArrivesUnderAnOpenOfferShowsWhatIsSold)
{
    Open();
    ASSERT_EQ(Offered(), 3);
    ViewMgr::Instance()->ShowView<GigBagTipView>({ .data = ViewDatas::Of(false) });
    const auto offer = Await<GigBagTipView>()->GetObject().FindComponent<GigBagOffer>();
    Talvo::LocalCloudBackend::Instance().settings.remoteValues.Set(
        Config().remoteKey(), R"({ "gig_bags": [ { "code": "iapc_giftpack_499", "compass_count": 2, "level": 1 } ] })");
    Talvo::TalvoSDK::FetchAllRemote(true);
    ASSERT_TRUE(app->StepUntil([] { return Config().gig_bags.size() == 1; }));
    Step(2);
    std::string texts;
    for (const auto& label : offer->GetObject().FindComponents<engine::Label>()) {
        texts += label->Text() + "\n";
    }
    EXPECT_NE(texts.find("$4.99"), std::string::npos) << texts;
    EXPECT_NE(texts.find("x2"), std::string::npos) << texts;
}

TEST_F(GigBagTest, ABagHoldsWhatItHeldWhenItWasBought)
{
    Open();
    ASSERT_EQ(Offered(), 3);
    Store().settings.outcome = Talvo::LocalStoreFront::ApproveLater;
    GigBagManager::BuyGig([] {}, {});
    ASSERT_TRUE(app->StepUntil(&GigBagManager::IsSold));
    Config().gig_bags = { { "iapc_giftpack_999", 1, 1, 1, 1, 60, 3 } };
    engine::Calendar::Set(now.AddSeconds(61), false);
    ASSERT_TRUE(app->StepUntil([] { return Manager().CompassCount() > 0; }));
    EXPECT_EQ(Manager().CompassCount(), 6);
}

TEST_F(GigBagTest, AnOfferCountsItsTimeDown)
{
    Open();
    ASSERT_EQ(Offered(), 3);
    const auto after = [this](double hours) {
        engine::Calendar::Set(now.AddSeconds(hours * 3600), false);
        return GigBagOffer::TimeLeft();
    };
    EXPECT_EQ(after(0), "2d 0h");
    EXPECT_EQ(after(18.5), "1d 5h");
    EXPECT_EQ(after(24), "24:00:00");
    EXPECT_EQ(after(47.99), "00:00:36");
    EXPECT_EQ(after(-30), "2d 0h") << "the clock was set back";
}

/// Finds bring an offer now and then, three a day. One that comes too late says so.
TEST_F(GigBagTest, LevelsOfferABagThreeTimesADay)
{
    Open();
    ASSERT_EQ(Offered(), 3);
    Config().gift_level_auto_pop_enable = true;
    const auto find = [](int count) {
        EventMgr::Instance().Raise(GigOnFindItem(true, count));
        return NativeDataManager::GetNativeData<GigBagPopData>()->showPopCount;
    };
    EXPECT_EQ(find(154), 0);
    EXPECT_EQ(find(155), 1);
    EXPECT_EQ(find(156), 1);
    find(155), find(155);
    EXPECT_EQ(find(155), 3);
    engine::Calendar::Set(now.AddDays(365), false); // the same day of another year
    EXPECT_EQ(find(155), 1);

    const auto popup = Await<GigBagTipView>();
    EXPECT_FALSE(popup->GetObject()
                     .FindComponent<GigBagOffer>()
                     ->GetObject()
                     .Find("Buttons/Buy")
                     ->GetComponent<engine::Button>()
                     ->IsInteractable());
}

TEST_F(FirstMapTest, BringsTheFirstBagToWhoHasNeverBeenHome)
{
    Begin();
    GameConfig::GetConfig<GigBagRemoteConfig>()->gift_level_auto_pop_enable = true;
    GameConfig::GetConfig<GigBagRemoteConfig>()->gift_pop_first = 1;
    EnterMap();
    FindAny();
    EXPECT_TRUE(app->StepUntil([] { return IsShown("GigBagTipView"); }));
}

TEST_F(GigBagTest, WhoBuysTheBagInTheStoreGetsNoOfferOnTheWayBack)
{
    Open();
    ASSERT_EQ(Offered(), 3);
    Config().gift_level_auto_pop_enable = true;
    {
        const QueueLock reward(QueueTaskScenesType::Normal); // of a quest, which plays first
        EventMgr::Instance().Raise(GigOnFindItem(true, Config().gift_pop_circulate));
        BuyBag();
    }
    Step(60);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<GigBagTipView>());
}

TEST_F(GigBagTest, ABagThatWaitsForApprovalIsNotOfferedOnceMore)
{
    Open();
    ASSERT_EQ(Offered(), 3);
    ViewMgr::Instance()->ShowView<GigBagTipView>({ .data = ViewDatas::Of(false) });
    const auto popup = Await<GigBagTipView>();
    Store().settings.outcome = Talvo::LocalStoreFront::ApproveLater;
    popup->GetObject().FindComponent<GigBagOffer>()->Buy();
    EXPECT_TRUE(app->StepUntil([] { return !ViewMgr::Instance()->IsViewShow<GigBagTipView>(); }));
    EXPECT_EQ(Offered(), 0);
}

/// What was bought flies to the player, and the store that had the bag closes.
TEST_F(GigBagTest, ABagBelowAStoreClosesIt)
{
    Open();
    bool isBack = false;
    ViewMgr::Instance()->ShowView<ItemStoreView1>(
        { .data = ViewDatas::Of(PropsType::Compass, [&] { isBack = true; }) });
    const auto store = Await<ItemStoreView1>();
    const auto bag = store->GetObject().FindComponent<GigBagOffer>();
    ASSERT_TRUE(bag);
    EXPECT_NE(test::ToldEvents().find("item_store_giftpack_view"), std::string::npos);
    bag->Buy();
    Await<ItemGetEffectView>();
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ItemStoreView1>());
    EXPECT_TRUE(isBack);
    EXPECT_EQ(Manager().CompassCount(), 6);

    bool isTurn = false; // of the next popup
    LevelQueue::Add(LevelPopSort::Rate, engine::Action([&] { isTurn = true; }), QueueTaskScenesType::Normal);
    EXPECT_FALSE(isTurn);
    EXPECT_TRUE(app->StepUntil([&] { return isTurn; }));
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ItemGetEffectView>());
}
