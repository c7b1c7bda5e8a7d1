#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "data/CompassConfig.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NewRadarConfig.h"
#include "data/NoADPopupConfig.h"
#include "engine/app/Clock.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelManager.h"
#include "level/PopupWindowsMgr.h"
#include "services/IAPDefine.h"
#include "store/BannerManager.h"
#include "store/CoinPrice.h"
#include "store/ILConsts.h"
#include "store/ItemStoreConfig.h"
#include "store/ItemStoreViews.h"
#include "store/LevelStoreView.h"
#include "store/NoadsPopupView.h"
#include "store/ProductCategoryView.h"
#include "store/StoreCells.h"
#include "store/StoreDoor.h"
#include "store/StorePanels.h"
#include "store/StoreTest.h"
#include "store/SubscriptionConfig.h"
#include "store/SubscriptionRewards.h"
#include "store/SubscriptionView.h"

using namespace vistoro;

namespace {

class StoreViewsTest : public test::StoreTest {
protected:
    void Open()
    {
        StoreTest::Open();
        engine::Object::Create("LevelManager")->AddComponent<LevelManager>();
        engine::Object::Create("BannerManager")->AddComponent<BannerManager>();
        engine::Object::Create("PopupWindowsMgr")->AddComponent<PopupWindowsMgr>();
    }
    template <class View> static std::string TextOf(const engine::Ref<View>& view, const char* path)
    {
        return view->GetObject().Find(path)->template GetComponent<engine::Label>()->Text();
    }
    static bool Says(const engine::Object& view, std::string_view text)
    {
        return std::ranges::any_of(
            view.FindComponents<engine::Label>(true), [&](const auto& label) { return label->Text() == text; });
    }
};

} // namespace

/// Whoever declines one store comes to the next; only the last one leads back, so the clock waits.
TEST_F(StoreViewsTest, APlayerIsBackWhenTheLastStoreHasClosed)
{
    Open();
    std::string story;
    EventMgr::Instance().AddListener<StoreVisitEvent>(
        [&](const StoreVisitEvent& event) { story += event.isInside ? "in " : "out "; });
    StoreDoor::OpenProp(PropsType::Compass, [&] { story += "closed"; });
    const auto packs = Await<ItemStoreView1>();
    EXPECT_EQ(TextOf(packs, "Stack/Window/Content/Cells/Pack3/Count"), "x10");
    packs->Back();
    const auto single = Await<ItemFreeStoreView>();
    EXPECT_EQ(story, "in ");

    Manager().SetCoin(150);
    const auto cell = single->GetObject().FindComponent<CoinProductItem>();
    cell->OnCoinBuyBtnClick();
    Step(60);
    EXPECT_EQ(story, "in out closed");
    EXPECT_EQ(Manager().CompassCount(), 1);
    EXPECT_EQ(Manager().Coin(), 0) << "exactly enough is enough";
}

TEST_F(StoreViewsTest, ASecondTapOnTheWayToTheStoreBuysNothing)
{
    Open();
    Manager().SetCoin(100);
    ViewMgr::Instance()->ShowView<ItemStoreView3>({ .data = ViewDatas::Of(PropsType::Magnifier, engine::Action()) });
    Await<ItemStoreView3>()->OpenMore();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<LevelStoreView>(); }));
    const auto shelf = ViewMgr::Instance()->GetView<LevelStoreView>()->GetObject().FindComponent<ProductCategoryView>();
    const auto tapCoins = [&] {
        const auto button = engine::RectTransform::Of(shelf->GetObject().Find("One/Exchange"));
        engine::Touches::ScriptDown(engine::Camera::Interface()->WorldToScreen(button->Position()));
        Step(1);
        engine::Touches::ScriptUp();
        Step(60);
    };
    tapCoins();
    EXPECT_EQ(Manager().Coin(), 100);
    tapCoins();
    EXPECT_EQ(Manager().Coin(), 0);
}

TEST_F(StoreViewsTest, StoresThatMoveDownGoOutOfSight)
{
    Open();
    const auto heightAtTheEnd = [&](const engine::Ref<ViewBase>& store) {
        const auto text = store->GetObject().FindComponent<engine::Label>();
        float height = 0; // in pixels above the lower edge
        store->CloseSelf();
        while (store && store->PlayAniamtion()) {
            height = engine::Camera::Interface()->WorldToScreen(text->GetTransform().Position()).y;
            Step(1);
        }
        return height;
    };
    const auto magnifiers = ViewDatas::Of(PropsType::Magnifier, engine::Action());
    ViewMgr::Instance()->ShowView<ItemStoreView2>({ .data = magnifiers });
    EXPECT_LT(heightAtTheEnd(Await<ItemStoreView2>()), 0);
    ViewMgr::Instance()->ShowView<ItemStoreView3>({ .data = magnifiers });
    EXPECT_LT(heightAtTheEnd(Await<ItemStoreView3>()), 0);
}

TEST_F(StoreViewsTest, APressOnAPriceBuysItAndEndsTheOffer)
{
    Open();
    const auto buy = [&](const engine::TypeInfo& offer, std::string_view price) {
        ViewMgr::Instance()->ShowView(offer, { .data = ViewDatas::Of(PropsType::Compass) });
        Step(60);
        for (const auto& button : ViewMgr::Instance()->GetView(offer)->GetObject().FindComponents<engine::Button>()) {
            if (button->GetObject().Path().ends_with(price)) {
                button->Press();
            }
        }
        const std::string asked = Talvo::TalvoSDK::TryGetCurrentProductId();
        Step(90);
        return asked + (ViewMgr::Instance()->IsViewShow(offer) ? " stays" : "");
    };
    Store().settings.outcome = "UserCancelled";
    EXPECT_EQ(buy(engine::TypeOf<LevelStoreView>(), "/RemoveAdsPanel/Buy"), "zq.a.iap.noads.999 stays");
    Store().settings.outcome = Talvo::LocalStoreFront::Approve;
    EXPECT_EQ(buy(engine::TypeOf<LevelStoreView>(), "/Shelf1/Packs/ProductItem(Clone)"), "zq.a.iapc.hint.099");
    EXPECT_EQ(buy(engine::TypeOf<ItemStoreView1>(), "/Pack1"), "zq.a.iapc.compass.099");
    EXPECT_EQ(buy(engine::TypeOf<ItemStoreView2>(), "/Pack2"), "zq.a.iapc.compass.499");
    EXPECT_EQ(buy(engine::TypeOf<ItemStoreView3>(), "/Pack4"), "zq.a.iapc.compass.1999");
    EXPECT_EQ(buy(engine::TypeOf<NoadsPopupView>(), "/Buy"), "zq.a.iap.noads.999");
    EXPECT_TRUE(Manager().IsNoAD());
}

TEST_F(StoreViewsTest, TooFewCoinsBuyNothing)
{
    Open();
    Manager().SetCoin(99);
    StoreDoor::OpenProp(PropsType::Magnifier);
    Await<ItemStoreView1>()->Back();
    const auto single = Await<ItemFreeStoreView>();
    single->GetObject().FindComponent<CoinProductItem>()->OnCoinBuyBtnClick();
    Step(60);
    EXPECT_TRUE(ViewMgr::Instance()->IsViewShow<ItemFreeStoreView>());
    EXPECT_EQ(Manager().Coin(), 99);
    EXPECT_EQ(Manager().MagnifierCount(), 3);
}

TEST_F(StoreViewsTest, ARowMayBeginWithWhatWasTakenLast)
{
    Open();
    Manager().SetCoin(500);
    GameConfig::GetConfig<ItemStoreConfig>()->is_order_by_last_select = true;
    const auto openRow = [this](PropsType prop) {
        ViewMgr::Instance()->ShowView<ItemStoreView2>({ .data = ViewDatas::Of(prop) });
        return Await<ItemStoreView2>();
    };
    const auto order = [](const engine::Ref<ItemStoreView2>& store) {
        std::string names;
        const engine::Ref<engine::Object> row =
            store->GetObject().FindComponent<CoinProductItem>()->GetObject().Parent();
        for (int i = 0; i < row->ChildCount(); ++i) {
            names += row->Child(i)->Name() + " ";
        }
        return names;
    };
    const auto first = openRow(PropsType::Compass);
    EXPECT_EQ(order(first), "Offer Pack1 Pack2 Pack3 Film ForCoins ");
    first->GetObject().FindComponent<CoinProductItem>()->OnCoinBuyBtnClick();
    Step(60);
    const auto again = openRow(PropsType::Compass);
    EXPECT_EQ(order(again), "ForCoins Offer Pack1 Pack2 Pack3 Film ");
    again->CloseSelf();
    Step(60);
    EXPECT_EQ(order(openRow(PropsType::Magnifier)), "Offer Pack1 Pack2 Pack3 Film ForCoins ");
}

TEST_F(StoreViewsTest, ARowThatWasOpenBeforeTheStoreAnswersTakesItsPrices)
{
    settings.currency = "JPY";
    settings.answerSeconds = 3;
    BeginWithStore();
    engine::Object::Create("LevelManager")->AddComponent<LevelManager>();
    ViewMgr::Instance()->ShowView<ItemStoreView2>({ .data = ViewDatas::Of(PropsType::Magnifier) });
    const auto row = Await<ItemStoreView2>();
    EXPECT_FALSE(Talvo::TalvoSDK::IsIAPReady());
    ASSERT_TRUE(app->StepUntil([] { return Talvo::TalvoSDK::IsIAPReady(); }));
    for (const auto& text : row->GetObject().FindComponents<engine::Label>()) {
        EXPECT_EQ(text->Text().find('$'), std::string::npos) << text->GetObject().Path();
    }
}

TEST_F(StoreViewsTest, OffersSayWhatTheyCost)
{
    Open();
    const std::string month = IAPDefine::GetMonthSubscriptionID();
    EXPECT_EQ(ILConsts::GetBonusCoinSaveText(month), "Worth USD14.85 a\u00a0month");
    GameConfig::GetConfig<SubscriptionConfig>()->daily_bonus = 200;
    EXPECT_EQ(ILConsts::GetBonusCoinSaveText(month), "Worth USD29.7 a\u00a0month");
    EXPECT_EQ(ILConsts::GetSubscriptionProductDescText(month, "iap_subscription_1499"), "USD3.75 a week");
    EXPECT_NE(ILConsts::GetSubscriptionPurchaseDescText(month).find("$14.99 a month\n"), std::string::npos);
    EXPECT_THROW(ILConsts::GetSubscriptionTermsText("iap_subscription_1499", "1"), engine::Failure);
    GameConfig::GetConfig<SubscriptionConfig>()->discount = 85;
    EXPECT_EQ(CoinPrice::Reduced(50), 42);
    GameConfig::GetConfig<ItemStoreConfig>()->subscription = "iap_subscription_499";
    ViewMgr::Instance()->ShowView<ItemStoreView2>();
    EXPECT_TRUE(Says(Await<ItemStoreView2>()->GetObject(), "$4.99 a week"));
    SubscriptionOffer::Open("popup", "iap_subscription_9999");
    EXPECT_EQ(TextOf(Await<SubscriptionView>(), "Safe/Middle/Paper/Sheet/SubscriptionContent/Benefits/FreeDays/Text"),
        ILUtil::Translate("store.free_days"));
}

TEST_F(StoreViewsTest, NobodyIsSoldAnEndOfTheBannerThatStays)
{
    Open();
    GameConfig::GetConfig<InterstitialConfig>()->enable_remove_banner = false;
    SubscriptionOffer::Open("popup", IAPDefine::GetRemoveADName());
    EXPECT_EQ(TextOf(Await<SubscriptionView>(), "Safe/Middle/Paper/Sheet/SubscriptionContent/Terms"),
        ILUtil::Translate("iap/remove_ad_tip"));
    ViewMgr::Instance()->ShowView<LevelStoreView>();
    ViewMgr::Instance()->ShowView<NoadsPopupView>();
    ViewMgr::Instance()->ShowView<ItemStoreView2>();
    const engine::Ref<ViewBase> offers[] = { Await<SubscriptionView>(), Await<LevelStoreView>(),
        Await<NoadsPopupView>(), Await<ItemStoreView2>() };
    for (const engine::Ref<ViewBase>& offer : offers) {
        EXPECT_TRUE(Says(offer->GetObject(), "No ad breaks")) << offer->ViewName();
        EXPECT_FALSE(Says(offer->GetObject(), "No ads")) << offer->ViewName();
    }
}

TEST_F(StoreViewsTest, OpenOffersSayWhatThePublisherGivesNow)
{
    Open();
    ViewMgr::Instance()->ShowView<LevelStoreView>();
    const auto store = Await<LevelStoreView>();
    SubscriptionOffer::Open("popup", "iap_subscription_499");
    const auto offer = Await<SubscriptionView>();
    EXPECT_TRUE(Says(store->GetObject(), "100 coins every day"));
    Talvo::LocalCloudBackend::Instance().settings.remoteValues.Set(
        GameConfig::GetConfig<SubscriptionConfig>()->remoteKey(), R"({ "daily_bonus": 50 })");
    Talvo::TalvoSDK::FetchAllRemote(true);
    EXPECT_TRUE(app->StepUntil([&] { return Says(offer->GetObject(), "50 coins every day"); }));
    EXPECT_TRUE(Says(store->GetObject(), "50 coins every day"));
}

/// On a new phone the game has heard of none, but the store would charge at once.
TEST_F(StoreViewsTest, FreeDaysAreOfferedToWhomTheStoreGivesThem)
{
    const auto buttonOfTheYear = [this] {
        Open();
        SubscriptionOffer::Open("popup", "iap_subscription_9999");
        return TextOf(Await<SubscriptionView>(), "Safe/Middle/Paper/Sheet/SubscriptionContent/Buy/Label");
    };
    EXPECT_EQ(buttonOfTheYear(), "3 days free");
    app.reset();
    WriteData("Outside/purchases.json",
        R"([ { "productId": "zq.a.iap.subscription.9999", "transactionId": "1", "expires": 1, "isConfirmed": true } ])");
    EXPECT_EQ(buttonOfTheYear(), "Subscribe");
}

/// Coins, then the gift of the first month, then back to where the player was.
TEST_F(StoreViewsTest, AFirstMonthBringsItsRewardsOnce)
{
    Open();
    const int coins = Manager().Coin();
    bool isBought = false;
    StoreDoor::OpenSubscription("popup", [&] { isBought = true; });
    const auto offer = Await<SubscriptionView>();
    offer->Buy();
    const auto daily = Await<SubscriptionCoinPopupView>();
    GameConfig::GetConfig<SubscriptionConfig>()->daily_bonus = 50; // from tomorrow on
    daily->OnClaimBtnClick();
    EXPECT_FALSE(SubscriptionCoinPopupView::IsReady());
    const auto gift = Await<SubscriptionMonthReward>();
    EXPECT_FALSE(isBought);
    gift->OnClaimBtnClick();
    gift->OnClaimBtnClick();
    Step(5);
    EXPECT_TRUE(isBought);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<SubscriptionView>());
    EXPECT_EQ(Manager().Coin(), coins + 100);
    EXPECT_EQ(Manager().MagnifierCount(), 13);
    EXPECT_EQ(Manager().TimerCount(), 10);
}

/// Another device has taken the gift while this one was still offering it.
TEST_F(StoreViewsTest, AGiftThatIsAlreadyTakenBringsNothingAndStillCloses)
{
    Open();
    ViewMgr::Instance()->ShowView<SubscriptionMonthReward>();
    const auto gift = Await<SubscriptionMonthReward>();
    const int magnifiers = Manager().MagnifierCount();
    Manager().ChangeTogether([](PlayerData& player) { player.HasGetMonthSubReward = true; });
    gift->OnClaimBtnClick();
    Step(60);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<SubscriptionMonthReward>());
    EXPECT_EQ(Manager().MagnifierCount(), magnifiers);
}

/// A game that is killed in between has neither lost the coins nor got a prop for nothing.
TEST_F(StoreViewsTest, ATradeReachesTheDiskWhole)
{
    Open();
    Manager().SetCoin(500);
    const auto stored = [this] {
        engine::Files::FinishWriting();
        return ReadData("PlayerData/Data.json");
    };
    std::vector<std::string> meanwhile;
    EventMgr::Instance().AddListener<EventPropNumChange>(
        [&](const EventPropNumChange&) { meanwhile.push_back(stored()); });

    ViewMgr::Instance()->ShowView<ItemFreeStoreView>({ .data = ViewDatas::Of(PropsType::Compass) });
    const auto cell = Await<ItemFreeStoreView>()->GetObject().FindComponent<CoinProductItem>();
    std::string before = stored();
    cell->OnCoinBuyBtnClick();
    EXPECT_EQ(meanwhile, std::vector { before });
    EXPECT_NE(stored(), before);

    ViewMgr::Instance()->ShowView<SubscriptionMonthReward>();
    const auto gift = Await<SubscriptionMonthReward>();
    meanwhile.clear();
    before = stored();
    gift->OnClaimBtnClick();
    EXPECT_EQ(meanwhile, (std::vector { before, before }));
    EXPECT_NE(stored(), before);
}

TEST_F(StoreViewsTest, ADayBringsItsCoinsOnceAlsoWhenTheGameIsKilled)
{
    constexpr const char* Record = "NativeData/PlayerSubscriptionData.json";
    Open();
    Buy("iap_subscription_499");
    Step(2, 1); // records are written every second
    engine::Files::FinishWriting();
    const std::string before = ReadData(Record);
    ViewMgr::Instance()->ShowView<SubscriptionCoinPopupView>();
    Await<SubscriptionCoinPopupView>()->OnClaimBtnClick();
    EXPECT_EQ(Manager().Coin(), 100);
    app.reset();
    WriteData(Record, before); // as if the game was killed when only the coins were on the disk

    Open();
    EXPECT_EQ(Manager().Coin(), 100);
    EXPECT_FALSE(SubscriptionCoinPopupView::IsReady());
    engine::Calendar::Set(now.AddDays(1)); // the game stays open
    EXPECT_TRUE(SubscriptionCoinPopupView::IsReady());
}

TEST_F(StoreViewsTest, TheGiftOfTheFirstMonthWaitsUntilItIsTaken)
{
    Open();
    EXPECT_FALSE(SubscriptionMonthReward::IsReady());
    Buy("iap_subscription_1499");
    app.reset();
    std::filesystem::remove(dataFolder / "NativeData/PlayerSubscriptionData.json"); // the game was killed before that

    now = now.AddDays(40);
    Open();
    EXPECT_FALSE(TalvoSDKService::Instance().IsSubscribed());
    EXPECT_TRUE(SubscriptionMonthReward::IsReady());
    ViewMgr::Instance()->ShowView<SubscriptionMonthReward>();
    Await<SubscriptionMonthReward>()->OnClaimBtnClick();
    Open();
    EXPECT_FALSE(SubscriptionMonthReward::IsReady());
}

TEST_F(StoreViewsTest, ASubscriptionFromAnotherDeviceBringsNoSecondGift)
{
    WriteData("Outside/purchases.json", R"([ { "productId": "zq.a.iap.subscription2.1499", "transactionId": "1",
        "expires": 4102444800, "isConfirmed": true } ])");
    Open();
    ASSERT_TRUE(app->StepUntil([&] { return !Manager().Subscription().empty(); }, 5));
    EXPECT_TRUE(TalvoSDKService::Instance().IsSubscribed());
    EXPECT_FALSE(SubscriptionMonthReward::IsReady());
}

/// Nobody pays for the end of the ads twice: as a subscription and for good, or before the first one is approved.
TEST_F(StoreViewsTest, OffersCloseWhenTheyAreSoldElsewhere)
{
    Open();
    Store().settings.outcome = Talvo::LocalStoreFront::ApproveLater;
    const engine::TypeInfo* const offers[] = { &engine::TypeOf<NoadsPopupView>(),
        &engine::TypeOf<SubscriptionPopView>(), &engine::TypeOf<SubscriptionView>() };
    const auto open = [&](const engine::TypeInfo& offer) {
        ViewMgr::Instance()->ShowView(offer);
        Step(60);
        return ViewMgr::Instance()->IsViewShow(offer);
    };
    for (const engine::TypeInfo* offer : offers) {
        EXPECT_TRUE(open(*offer)) << offer->Name();
    }
    EXPECT_TRUE(NoADPopupConfig::HasSeePopup());
    Buy("iap_subscription_499");
    Step(60);
    for (const engine::TypeInfo* offer : offers) {
        EXPECT_FALSE(ViewMgr::Instance()->IsViewShow(*offer)) << offer->Name();
    }
    bool isBack = false;
    StoreDoor::OpenSubscription("popup", {}, [&] { isBack = true; });
    StoreDoor::BuyNoAds({});
    Step(60);
    EXPECT_TRUE(isBack);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<SubscriptionView>());
    EXPECT_EQ(Store().Purchases().size(), 1u);
}

/// Whoever has run out of hints needs no store any more; one who looks around sees the new number.
TEST_F(StoreViewsTest, StoresFollowAPurchaseThatArrivesLate)
{
    Open();
    Store().settings.outcome = Talvo::LocalStoreFront::ApproveLater;
    Buy("iapc_hint_099");
    ViewMgr::Instance()->ShowView<LevelStoreView>();
    const auto all = Await<LevelStoreView>();
    ViewMgr::Instance()->ShowView<ItemStoreView1>({ .data = ViewDatas::Of(PropsType::Magnifier) });
    Await<ItemStoreView1>();
    const auto shelves = all->GetObject().FindComponents<ProductCategoryView>(true);
    EXPECT_EQ(TextOf(shelves.at(0), "One/Remaining"), "You have: 3");
    engine::Calendar::Set(now.AddSeconds(61), false);
    Step(60);
    EXPECT_EQ(TextOf(shelves[0], "One/Remaining"), "You have: 5");
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ItemStoreView1>());
    ViewMgr::Instance()->ShowView<SubscriptionMonthReward>();
    Await<SubscriptionMonthReward>()->OnClaimBtnClick();
    EXPECT_EQ(TextOf(shelves[0], "One/Remaining"), "You have: 15");

    // Without the new radar nobody needs batteries; nor compasses that are switched off.
    const auto sold = [&] {
        return std::ranges::count_if(shelves, [](const auto& shelf) { return shelf->GetObject().IsActive(); });
    };
    EXPECT_EQ(sold(), 4);
    auto& remote = Talvo::LocalCloudBackend::Instance().settings.remoteValues;
    remote.Set(GameConfig::GetConfig<NewRadarConfig>()->remoteKey(), R"({ "radar_open_type": 1 })");
    remote.Set(GameConfig::GetConfig<CompassConfig>()->remoteKey(), R"({ "is_open_compass": false })");
    Talvo::TalvoSDK::FetchAllRemote(true);
    EXPECT_TRUE(app->StepUntil([&] { return sold() == 2; }));
}

TEST_F(StoreViewsTest, NoAdsAreNotSoldAgainToWhoGetsThemBackWithTheirProgress)
{
    Open();
    ViewMgr::Instance()->ShowView<LevelStoreView>();
    const auto offer = Await<LevelStoreView>()->GetObject().FindComponent<StoreRemoveAdsPanel>(true);
    EXPECT_TRUE(offer->GetObject().IsActive());
    Manager().SetIsNoAD(true);
    EventMgr::Instance().Raise(OnRestoreSuccess());
    EXPECT_FALSE(offer->GetObject().IsActive());
}

/// On a new phone the store tells of them after a while.
TEST_F(StoreViewsTest, NoAdsAreNotSoldAgainToWhoGetsThemBackFromTheStore)
{
    Open();
    Buy("iap_noads_999");
    Manager().SetIsNoAD(false);
    ViewMgr::Instance()->ShowView<LevelStoreView>();
    const auto offer = Await<LevelStoreView>()->GetObject().FindComponent<StoreRemoveAdsPanel>(true);
    ASSERT_TRUE(offer->GetObject().IsActive());
    Talvo::TalvoSDK::Restore();
    ASSERT_TRUE(app->StepUntil([] { return Manager().IsNoAD(); }, 2));
    EXPECT_FALSE(offer->GetObject().IsActive());
}
