#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NoADPopupConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Preferences.h"
#include "hud/LevelPauseView.h"
#include "level/LevelManager.h"
#include "level/QueueTaskManager.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/LocalAdsMediation.h"
#include "services/TalvoSDKService.h"
#include "store/ADExtension.h"
#include "store/BannerManager.h"
#include "store/ItemStoreViews.h"
#include "store/LevelStoreView.h"
#include "store/StoreCells.h"
#include "store/SubscriptionView.h"
#include "store/ads/ADLoadingView.h"
#include "store/ads/ADTipView.h"
#include "store/ads/ConsentView.h"
#include "store/ads/TestAds.h"
#include "support/LevelApp.h"
#include "support/ToldEvents.h"
#include "widgets/LevelScreen.h"

using namespace vistoro;

namespace {

class AdPolicyTest : public vistoro::test::LevelApp {
protected:
    AdPolicyTest() { servesAds = true; }
    static engine::Ref<engine::Object> Banner()
    {
        return engine::Scenes::FindComponent<TestAds>()->GetObject().Find("Banner");
    }
};

} // namespace

TEST_F(AdPolicyTest, AnAdComesWhenItsTimeHasComeAndTheLevelWaits)
{
    BeginAtHome();
    GameConfig::GetConfig<InterstitialConfig>()->inter_cold = 5;
    GameConfig::GetConfig<InterstitialConfig>()->new_user_time = 0;
    Open(*Map().findit);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ADTipView>());
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<ADTipView>(); }, 10));
    const int seen = NoADPopupConfig::SeeInterNum();
    ASSERT_TRUE(app->StepUntil([] { return Talvo::LocalAdsMediation::Instance().IsFilmOpen(); }, 5));
    EXPECT_EQ(engine::Clock::Scale(), 0);
    EXPECT_TRUE(SeeFilm());
    EXPECT_EQ(engine::Clock::Scale(), 1);
    EXPECT_EQ(NoADPopupConfig::SeeInterNum(), seen + 1);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ADTipView>());
}

/// On a phone it shows up to some seconds after it was asked to: a tap on the level would hit it.
TEST_F(AdPolicyTest, NobodyPlaysOnUntilTheAnnouncedAdShows)
{
    BeginAtHome();
    Open(*Map().findit);
    const auto isStill = [] { return engine::Clock::Scale() == 0; };
    const auto announce = [&](double secondsUntilAd) {
        Talvo::LocalAdsMediation::Instance().settings.displaySeconds = secondsUntilAd;
        ASSERT_TRUE(app->StepUntil([] { return Talvo::TalvoSDK::IsInterstitialAdReady(); }, 5));
        ADExtension::TryShowInterstitialViewAD({});
        ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<ADTipView>(); }));
        ASSERT_TRUE(app->StepUntil([] { return !ViewMgr::Instance()->IsViewShow<ADTipView>(); }, 2));
    };
    const auto tapPause = [&] {
        const engine::Ref<engine::Object> pause = LevelScreen::Current()->GetObject().Find("Safe/Pause");
        engine::Touches::ScriptTap(engine::Camera::Interface()->WorldToScreen(pause->GetTransform().Position()));
        Step(30);
        return ViewMgr::Instance()->IsViewShow<LevelPauseView>();
    };
    announce(2);
    EXPECT_FALSE(tapPause());
    EXPECT_TRUE(isStill());
    EXPECT_TRUE(SeeFilm());
    EXPECT_FALSE(isStill());

    announce(10);
    EXPECT_TRUE(app->StepUntil([&] { return !isStill(); }, 3.1)) << "nobody is kept from playing for longer";
    EXPECT_TRUE(tapPause());
    ViewMgr::Instance()->CloseView<LevelPauseView>();
    EXPECT_TRUE(SeeFilm());
    EXPECT_FALSE(isStill());

    Talvo::LocalAdsMediation::Instance().settings.isDisplayFailing = true;
    announce(0);
    EXPECT_TRUE(app->StepUntil([&] { return !isStill(); }, 0.1));
    EXPECT_TRUE(Complained("InterstitialFailedToDisplayEvent"));
}

TEST_F(AdPolicyTest, NoAdComesToWhoHasBoughtThemOffWhileItWaited)
{
    BeginAtHome();
    Open(*Map().findit);
    ViewMgr::Instance()->ShowView<LevelStoreView>();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<LevelStoreView>(); }));
    bool isSeen = false;
    GameConfig::GetConfig<EventsRemoteConfig>()->events_interstitial_cd = 0;
    LevelManager::Instance()->ShowEventsInterstitialAD([&] { isSeen = true; });
    EXPECT_FALSE(isSeen);
    PlayerDataMgr::Instance().SetIsNoAD(true);
    ViewMgr::Instance()->CloseView<LevelStoreView>();
    EXPECT_FALSE(app->StepUntil([] { return Talvo::LocalAdsMediation::Instance().IsFilmOpen(); }, 3));
    EXPECT_TRUE(isSeen) << "what waits for its end goes on";
}

TEST_F(AdPolicyTest, TheOfferInALevelIsReportedAsThatOne)
{
    BeginAtHome();
    GameConfig::GetConfig<InterstitialConfig>()->inter_cold = 5;
    GameConfig::GetConfig<InterstitialConfig>()->new_user_time = 0;
    NoADPopupConfig::SetSeeInterNum(GameConfig::GetConfig<NoADPopupConfig>()->inter_num);
    Open(*Map().findit);
    auto other = std::make_optional<QueueLock>(QueueTaskScenesType::Normal); // has its turn when the offer is due
    app->StepUntil([] { return false; }, 6);
    ViewMgr::Instance()->ShowView<LevelStoreView>();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<LevelStoreView>(); }));
    other.reset();
    Step(60);
    ViewMgr::Instance()->CloseView<LevelStoreView>();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<SubscriptionView>(); }, 10));
    EXPECT_NE(vistoro::test::ToldEvents().find("iap_imp  item_category \"popup_subscribe\""), std::string::npos);
    const engine::Ref<engine::Object> buy = engine::Scenes::FindObject("SubscriptionContent/Buy");
    Step(30);
    buy->GetComponent<engine::Button>()->Press(); // the second of two quick taps, meant for the picture
    EXPECT_EQ(Talvo::TalvoSDK::TryGetCurrentProductId(), "");
}

TEST_F(AdPolicyTest, TheBannerHasItsRoomAndGoesWhenTheAdsAreBoughtOff)
{
    Start();
    Talvo::LocalAdsMediation::Instance().settings.loadSeconds = 3; // the player is home earlier
    ASSERT_TRUE(StepToHome());
    EXPECT_GT(BannerManager::GetBannerHeight(), 0) << "or the tabs would move under a finger once it has loaded";
    EXPECT_FALSE(Banner()->IsActive()) << "a tap on its way to what lay there would hit it";
    ASSERT_TRUE(app->StepUntil([] { return Banner()->IsActive(); }, 5));
    {
        const NoBanner view;
        BannerManager::Instance()->ShowBanner();
        EXPECT_FALSE(Banner()->IsActive()) << "a view above the screen needs the room";
    }
    EXPECT_FALSE(app->StepUntil([] { return Banner()->IsActive(); }, 0.5)) << "a second tap on its button would hit it";
    EXPECT_TRUE(app->StepUntil([] { return Banner()->IsActive(); }, 0.5));
    BannerManager::Instance()->HideBanner();
    EXPECT_FALSE(Banner()->IsActive());
    EXPECT_GT(BannerManager::GetBannerHeight(), 0) << "the next one has its room";
    PlayerDataMgr::Instance().SetIsNoAD(true);
    EXPECT_EQ(BannerManager::GetBannerHeight(), 0);
    GameConfig::GetConfig<InterstitialConfig>()->enable_remove_banner = false;
    EXPECT_EQ(BannerManager::GetBannerHeight(), 0) << "it was bought off for good";
    BannerManager::Instance()->ShowBanner();
    EXPECT_FALSE(Banner()->IsActive());
}

TEST_F(AdPolicyTest, NoRoomIsKeptForABannerThatNeverComes)
{
    WriteData("PlayerData/Data.json", R"({ "IsNoAd": true })");
    WriteData("Outside/cloud.json", R"({ "remoteValues": { "zq_inter_config": "{\"enable_remove_banner\":false}" } })");
    BeginAtHome();
    EXPECT_FALSE(app->StepUntil([] { return BannerManager::GetBannerHeight() > 0; }, 15));
}

/// On a new phone it shows until the store has answered, and the restore that follows takes as long again.
TEST_F(AdPolicyTest, TheBannerGoesWithTheStoresFirstWordOfASubscription)
{
    WriteData("Outside/purchases.json", R"([ { "productId": "zq.a.iap.subscription2.499", "transactionId": "1",
        "expires": 4102444800, "isConfirmed": true } ])");
    WriteData("Outside/store.json", R"({ "answerSeconds": 20 })");
    BeginAtHome();
    ASSERT_TRUE(app->StepUntil([] { return Banner()->IsActive(); }, 17));
    ASSERT_TRUE(app->StepUntil([] { return TalvoSDKService::Instance().IsSubscribed(); }, 20));
    EXPECT_FALSE(Banner()->IsActive());
    EXPECT_EQ(BannerManager::GetBannerHeight(), 0);
}

TEST_F(AdPolicyTest, AFilmPaysEvenIfItsWindowHasClosed)
{
    BeginAtHome();
    const int magnifiers = PlayerDataMgr::Instance().MagnifierCount();
    ViewMgr::Instance()->ShowView<ItemFreeStoreView>({ .data = ViewDatas::Of(PropsType::Magnifier) });
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<ItemFreeStoreView>(); }, 5));
    const engine::Ref<ViewBase> store = ViewMgr::Instance()->GetView<ItemFreeStoreView>();
    store->GetObject().FindComponent<FreeProductItem>()->ShowAD();
    ASSERT_TRUE(app->StepUntil([] { return Talvo::LocalAdsMediation::Instance().IsFilmOpen(); }, 5));
    engine::Destroy(&store->GetObject()); // a pack that was waiting for approval has arrived
    EXPECT_TRUE(SeeFilm());
    EXPECT_EQ(PlayerDataMgr::Instance().MagnifierCount(), magnifiers + 1);
}

TEST_F(AdPolicyTest, TwoTapsGoOneStepOnWhereTheAnnouncementLoadsSlowly)
{
    WriteData("device.json", R"({ "memory": 2000 })"); // which keeps no views ready
    BeginAtHome();
    ASSERT_TRUE(app->StepUntil(&Talvo::TalvoSDK::IsInterstitialAdReady, 15));
    int steps = 0;
    ADExtension::ShowInterstitialBefore([&] { ++steps; });
    ADExtension::ShowInterstitialBefore([&] { ++steps; });
    EXPECT_TRUE(SeeFilm());
    EXPECT_EQ(steps, 1);
}

TEST_F(AdPolicyTest, ASecondTapOnAFilmsButtonDoesNotHitTheFilm)
{
    BeginAtHome();
    const auto isReady = [] { return Talvo::LocalAdsMediation::Instance().IsReady(Talvo::AdFormat::Rewarded, {}); };
    ASSERT_TRUE(app->StepUntil(isReady, 15));
    ADExtension::ShowADLoadingView("main_radar", {}, {});
    Step(30);
    EXPECT_TRUE(isReady()) << "it isn't shown yet";
    EXPECT_TRUE(SeeFilm());
}

TEST_F(AdPolicyTest, WhoeverWaitsForAFilmGetsTheFirstThereIs)
{
    Start();
    Talvo::LocalAdsMediation& ads = Talvo::LocalAdsMediation::Instance();
    ads.settings.isRefusing = true;
    ASSERT_TRUE(StepToHome());
    app->StepUntil([] { return false; }, 40); // the next load is far away
    ADExtension::ShowADLoadingView("main_radar", {}, {});
    app->StepUntil([] { return false; }, 2); // still none
    ads.settings.isRefusing = false;
    EXPECT_TRUE(SeeFilm());
}

TEST_F(AdPolicyTest, AFilmThatOpensLateIsTheOnlyOne)
{
    BeginAtHome();
    Talvo::LocalAdsMediation& ads = Talvo::LocalAdsMediation::Instance();
    ASSERT_TRUE(app->StepUntil(&Talvo::TalvoSDK::IsRewardAdReady, 15));
    ads.settings.displaySeconds = 9;
    int rewards = 0;
    const auto ask = [&] { ADExtension::ShowADLoadingView("main_radar", [&] { ++rewards; }, {}); };
    ask();
    app->StepUntil([] { return false; }, 6);
    ViewMgr::Instance()->CloseView<ADLoadingView>(); // "Cancel"
    Step(30);
    ask();
    EXPECT_TRUE(SeeFilm());
    EXPECT_EQ(rewards, 1);
    EXPECT_FALSE(SeeFilm());
}

TEST_F(AdPolicyTest, AFilmThatIsAboutToOpenIsNotCalledOff)
{
    BeginAtHome();
    Talvo::LocalAdsMediation& ads = Talvo::LocalAdsMediation::Instance();
    const auto isReady = [&ads] { return ads.IsReady(Talvo::AdFormat::Rewarded, {}); };
    ASSERT_TRUE(app->StepUntil(isReady, 15));
    ads.settings.loadSeconds = 7;
    ADExtension::ShowADLoadingView("main_radar", {}, {});
    ASSERT_TRUE(SeeFilm());
    ADExtension::ShowADLoadingView("main_radar", {}, {});
    ASSERT_TRUE(app->StepUntil(isReady, 15));
    const engine::Ref<engine::Object> cancel =
        ViewMgr::Instance()->GetView<ADLoadingView>()->GetObject().Find("Cancel");
    EXPECT_TRUE(cancel->IsActive()) << "the wait was long";
    ads.settings.isDisplayFailing = true;
    ASSERT_TRUE(app->StepUntil([&] { return !cancel->IsActive(); }, 1));
    Step(30);
    EXPECT_TRUE(isReady()) << "a finger on its way to that button would tap the film";
    ASSERT_TRUE(app->StepUntil([&] { return !isReady(); }, 1));
    EXPECT_FALSE(cancel->IsActive());
    EXPECT_TRUE(app->StepUntil([&] { return cancel->IsActive(); }, 1)) << "it can't be shown";
    EXPECT_TRUE(Complained("OnRewardedAdFailedToDisplayEvent"));
}

TEST_F(AdPolicyTest, ThePlayerIsAskedOnceAndNoAdComesBefore)
{
    asksForConsent = true;
    Start();
    ASSERT_TRUE(
        app->StepUntil([] { return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<ConsentView>(); }));
    const auto press = [](const char* button) {
        const engine::Ref<ViewBase> view = ViewMgr::Instance()->GetView<ConsentView>();
        view->GetObject().Find(std::string("Window/Buttons/") + button)->GetComponent<engine::Button>()->Press();
    };
    Step(30);
    press("Allow"); // meant for what was there before
    ASSERT_TRUE(StepToHome());
    press("Allow"); // meant for the splash screen, which lay above it
    app->StepUntil([] { return false; }, 15);
    EXPECT_FALSE(Talvo::TalvoSDK::IsAdsReady()) << "who reads slowly has not agreed";
    press("Refuse");
    EXPECT_TRUE(app->StepUntil([] { return Talvo::TalvoSDK::IsAdsReady(); }));
    EXPECT_EQ(engine::Preferences::GetText("DmaResult"), "0100");
    Start();
    ASSERT_TRUE(app->StepUntil([] { return Talvo::TalvoSDK::IsAdsReady(); }));
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ConsentView>());
}
