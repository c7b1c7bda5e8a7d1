#include "core/TextTools.h"
#include "sdk/ZPVConfig.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "support/KeptText.h"
#include "support/TestApp.h"
#include "support/ToldEvents.h"

namespace vistoro {
namespace {

using Events = Analytics;

const LevelPlace Free { GameType::FindIt, EMainType::Free, "hawaii", 4, 2 };
const LevelPlace Premium { GameType::Match, EMainType::Advanced, "opera", 5, 1 };
const LevelPlace Coin { GameType::Coin, EMainType::Advanced, "opera", 5, 1 };
const LevelPlace WhereIs { GameType::WhereIs, EMainType::Free, "market", 7 };
const LevelPlace Daily { GameType::Events, EMainType::Free, "easter_3", 9, 2 };
const LevelPlace Challenge { GameType::Challenge, EMainType::Free, "thief_6", 6, 5, ChallengeType::Thief };
const LevelPlace Home;

class EventsTest : public engine::test::AppTest {
protected:
    EventsTest()
    {
        TalvoSDKService::Instance().InitService({});
        Step(60);
        started = test::ToldEvents().size();
    }
    std::string Told() const { return test::ToldEvents().substr(started); }

private:
    std::size_t started = 0;
};

void TellOfLevels()
{
    for (const LevelPlace& place : { Free, Premium, WhereIs, Daily, Challenge }) {
        Events::SelectContent(place);
        Events::DownloadingPopupImp(place);
        Events::NoWifiPopupImp(place);
        Events::LevelLoading(place, 1.2345, place.gameType == GameType::Events ? 3 : 0);
        Events::LevelStart(place, false, Events::StartType::replay, 2);
        Events::TreasureFind(place, "shell", { 1.5f, -0.256f });
        Events::LevelEnd(place, Events::LevelResult::exit, 61.9999, 100, 1);
        Events::NewPictureUnlockImp(place, true);
        Events::NewPictureHomeClk(place);
    }
    Events::LevelStart(Free, true, Events::StartType::continue_, 2);
    Events::LevelEnd(Free, Events::LevelResult::success, 1e30, 100, 0, 3);
    Events::LevelEnd(Premium, Events::LevelResult::success, 1, 100, 0);
    Events::LevelEnd(Challenge, Events::LevelResult::fail, 1, 100, 0);
    Events::NewPictureUnlockImp(Challenge, false);

    Events::ChallengesSelectContent(Challenge, true);
    Events::ChallengesSelectContent(Challenge, false);
    Events::ChallengePopClk("close");
    Events::ChallengeTutorialClk(Challenge);
    Events::HpOut(Challenge);
    Events::DailyEventsPopupClk("easter_3");
    Events::DailyEventsPopupClose();
    Events::DailyEventsStart("easter_3", 2);
    Events::DailyEventsEnd("easter_3", 2, true, 2.5);
    Events::DailyEventsEnd("easter_3", 2, false, 2.5);
    Events::LevelChoose(4, Events::LevelChooseAct::unlock);
    Events::LevelChoose(4, Events::LevelChooseAct::enter, 2);

    Events::FirstDrag(Challenge, 2);
    Events::FirstDrag(Premium, 2);
    Events::FirstZoom(Free, 2);

    Events::NewZoneUnlockImp("hawaii", 2);
    Events::NewZoneUnlockClk("hawaii", 2);
    Events::NewZoneUnlockClose("hawaii", 2);
    for (int area = 1; area <= 5; ++area) {
        Events::FirstLevelClk("hawaii", area);
    }
    Events::AreaTipsHintAnalyticsEvent(12);
    Events::SettlementImp("hawaii", Events::MapDownloadStep::level_reward);
}

void TellOfProps()
{
    using Item = Events::ELevelItemType;
    using Kind = Events::ERadar2Activation;
    for (const LevelPlace& place : { Free, Coin, WhereIs, Daily, Challenge }) {
        Events::LevelHintClk(place, Item::popup);
        Events::LevelHintSuccess(place);
        Events::LevelHourglassesClk(place, Item::use);
        Events::CompassClick(place, Item::use);
        Events::RadarBubImp(place, 40);
        Events::RadarGet(place);
        Events::RadarSuccess(place);
        Events::RadarResult(place, 3, true);
        Events::PropRadsClk(PropsType::Magnifier, place);
        Events::PropRadsClk(PropsType::Hourglasses, place);
    }
    Events::CompassUseSuccess(Premium);
    Events::CompassUseResult(Premium, 2);
    Events::BatteryClk(Premium, Item::popup);
    Events::BatteryUseSuccess(Premium, true, 4);
    Events::BatteryUseSuccess(Premium, false, 3);
    Events::RadarBubClk(12);
    for (const Kind kind : { Kind::IncentiveVideo, Kind::UseItem, Kind::FirstUseFree, Kind::Free }) {
        Events::Radar2Activation(Premium, kind);
        Events::AcceleratedScan(Premium, kind, 2);
    }
    Events::Radar2Click(Premium);
    Events::Radar2FindSuccess(Premium);
    Events::Radar2Scan(Premium, 20, 7);
}

void TellOfProgress()
{
    Events::NoviceGuidance_tutorial_begin();
    Events::NoviceGuidance_tutorial_1_next_clk();
    Events::NoviceGuidance_tutorial_2_imp();
    Events::NoviceGuidance_tutorial_2_next_clk();
    Events::NoviceGuidance_tutorial_3_imp();
    Events::NoviceGuidance_tutorial_3_next_clk();
    Events::NoviceGuidance_tutorial_complete();
    Events::HintTutorial1Imp();
    Events::HintTutorial1Clk();
    Events::LevelChooseTutorialImp(1);
    Events::LevelChooseTutorialClk(3);
    Events::TimeQuestImp(GameType::Match, 2);
    Events::TimeQuestFinish(GameType::Match, 2, 5, 31);
    Events::PrefectQuestFinishAnalyticsEvent(60, 20, 45, true, 2);
    Events::RewardChestClick(Premium, "2", 1);
    Events::RewardChestClick(Daily, "three", 4);
    Events::RewardChestPageOpen(Free, 2, 3600);
    Events::ChestClkShowBubble(3);
    Events::HPPoints("spend", 30, 10, 20);
    Events::StaminaGet(Premium, Events::EStaminaGetType::rads_stamina_x, 120, 300, 2);
    Events::StaminaGet(Challenge, Events::EStaminaGetType::level_end, 60, 300, 0);
    Events::IadPopImp(Premium);
    Events::IadPopClk(true);
    Events::IadPopClk(false);
}

void TellOfTheStore()
{
    using Source = Events::PropSource;
    Events::IAPImp();
    TalvoSDKService::SetIAPCategory(IAPCategory::pre_main_giftpack);
    Events::IAPClose();
    Events::IAPClick("home", "iapc_hint_499");
    Events::IAPInitializeFailed();
    Events::IAPSubscriptionImp("popup", "week");
    Events::IAPSubscriptionClose("popup");
    Events::NoAdsPopupClose(Premium);
    Events::ItemStorePopupImg(PropsType::Magnifier, true);
    Events::ItemStorePopupImg(PropsType::Compass, false);
    for (const PropsType prop :
        { PropsType::Magnifier, PropsType::Hourglasses, PropsType::Battery, PropsType::Compass }) {
        Events::PropGet(prop, Source::home_store, 20, Home, "store.id");
        Events::PropGet(prop, Source::home_coin_trade, 1, Home);
        Events::PropGet(prop, Source::rads, 1, Premium);
        Events::PropGet(prop, Source::level_store, 20, Challenge, "store.id");
    }
    Events::GiftpackPopupType(Premium, true);
    Events::GiftpackPopupType(Challenge, false);
    Events::GiftPackGet(
        Premium, Events::EGifType::level_trade, 3, "iapc_giftpack_499", Events::EEndMethodPreType::time_end);
    Events::GiftPackGetSuccess(Free);
    Events::EarnVirtualCurrency("hint", 2, "iap_buy", 5);
    Events::EarnVirtualCurrency("coin", 50, "gift", 120, "hawaii");
    Events::SpendVirtualCurrency("coin", "hawaii", 50, 3, "hint", 70, "magnifier");
}

void TellOfTheProgram()
{
    using Source = Events::ESettingSource;
    Events::SettingMusic(Source::settings, true);
    Events::SettingSound(Source::game_pause, false);
    Events::SettingVibration(Source::settings, false);
    Events::SettingSubscription();
    Events::AreaTipsSettingAnalyticsEvent(true);
    Events::RestoreProgress(true);
    Events::RestorePopUpViewAnalyticsEvent("recovery");
    Events::RateImp(true);
    Events::RateNow(0, false);
    Events::NewMapPreviewImp();
    Events::NewMapPreviewClk();
    Events::MapDownloadResult(
        "hawaii", Events::EMapDownloadResultFrom::collection, Events::MapDownloadResultResult::failure1);
    Events::NetConnection(false);
    Events::DeleteResource();
    Events::SetCurrentScreen("home", "");
    Events::SetCurrentScreen("home", "HomeView");
    Events::EventsNewPictureView();
    Events::EventsRewardChestView(3);
    Events::SetUserProperty(Events::PropertyHint, "3");
}

} // namespace

TEST_F(EventsTest, EachIsWrittenAsItHasAlwaysBeen)
{
    TellOfLevels();
    TellOfProps();
    TellOfProgress();
    TellOfTheStore();
    TellOfTheProgram();
    const Talvo::ZPVConfig::DeviceFacts& device = Talvo::ZPVConfig::Facts();
    engine::test::ExpectAsKept(
        Replace(Told(), device.ZPV_BRAND + ":" + device.ZPV_MODEL, "brand:model"), "services/events.txt");
}

TEST_F(EventsTest, TheFirstTwentyLevelsAreMilestonesEachOnce)
{
    for (int map = 1; map <= 25; ++map) {
        for (int pass = 0; pass < 2; ++pass) {
            Events::LevelEnd(Free, Events::LevelResult::success, 1, 1, 0, map);
        }
    }
    const std::string told = Told();
    EXPECT_NE(told.find("level_end_success_20  item_category \"FindIt\""), told.npos);
    EXPECT_EQ(told.find("level_end_success_21"), told.npos);
    EXPECT_EQ(told.find("level_end_success_20"), told.rfind("level_end_success_20"));
}

TEST_F(EventsTest, AGestureInAChallengeIsNotTheFirstOne)
{
    Events::FirstZoom(Challenge, 1);
    EXPECT_TRUE(Events::IS_FIRST_ZOOM());
    Events::FirstZoom(Free, 1);
    EXPECT_FALSE(Events::IS_FIRST_ZOOM());
    EXPECT_TRUE(Events::IS_FIRST_DRAG());
}

} // namespace vistoro
