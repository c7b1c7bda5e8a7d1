#include "engine/app/Clock.h"
#include "engine/storage/Preferences.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSettings.h"
#include "sdk/outside/LocalAdsMediation.h"
#include "sdk/outside/LocalAttribution.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "sdk/runtime/ads/ADServiceBase.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/consent/GoogleDMAHelper.h"
#include "support/TestApp.h"

#include <cmath>

using namespace Talvo;

namespace {

/// The ad service alone; the test is the stage that shows the ads.
class AdsTest : public engine::test::AppTest {
protected:
    AdsTest()
    {
        Talvo::Analytics::OnFirebaseInitCompleted(); // events reach it at once
        ads.settings.loadSeconds = ads.settings.displaySeconds = 0;
        ads.SetStage([this](const AdInfo&) { Stage(); }, [](const LocalAdsMediation::Banner&) {});
    }
    void Start()
    {
        service.StartService({}, AdsInitSpec::BuildDefault());
        Step(10);
    }
    void Stage()
    {
        ads.OnFilmOpen();
        if (isSeen) {
            ads.OnFilmSeen();
        }
        ads.OnFilmClosed();
    }
    void ShowFilm()
    {
        ASSERT_TRUE(app->StepUntil([this] { return service.IsRewardedADReady(); }));
        service.ShowRewardedAD(
            "main_radar", [this] { told += "reward "; }, [this](const std::string& why) { told += why + " "; },
            [this] { told += "closed "; });
        Step(10);
    }
    static std::vector<std::string> Events(std::string_view part)
    {
        std::vector<std::string> found;
        for (const engine::Json& entry : LocalCloudBackend::Instance().analytics.Entries()) {
            if (entry["event"].IsText() && entry["event"].ToText().find(part) != std::string::npos) {
                found.push_back(entry["event"].ToText());
            }
        }
        return found;
    }

    LocalAdsMediation& ads = LocalAdsMediation::Instance();
    ADServiceBase& service = ADServiceBase::Instance();
    bool isSeen = true; // each film, to its end
    std::string told;
};

} // namespace

TEST_F(AdsTest, AFilmIsRewardedOnceAndOnlyWhenItWasSeen)
{
    Start();
    isSeen = false;
    ShowFilm();
    EXPECT_EQ(told, "closed ");
    isSeen = true;
    ShowFilm();
    EXPECT_EQ(told, "closed reward closed ");
    ads.OnFilmSeen(); // too late
    EXPECT_EQ(told, "closed reward closed ");
    EXPECT_EQ(Events("rads_"),
        (std::vector<std::string> { "rads_load", "rads_loaded", "rads_imp", "rads_paid", "rads_close", "rads_load",
            "rads_loaded", "rads_imp", "rads_paid", "rads_rewarded", "first_rads_rewarded", "rads_close" }));
}

TEST_F(AdsTest, NetworksWithAContractBidBeforeTheMediationLoads)
{
    AmazonSetting& amazon = TalvoSettings::Instance().AmazonSetting;
    amazon.Enable = true;
    amazon.Android.rewardSlotID = "slot";
    service.StartService({}, AdsInitSpec::BuildWithNoAds());
    Step(10);
    EXPECT_EQ(ads.shown.Entries().front().Print(), R"({"bid":"amazon","ad":"rewarded","unit":"slot"})");
}

TEST_F(AdsTest, AFilmThatCannotBeShownTellsSo)
{
    Start();
    ads.settings.isDisplayFailing = true;
    ShowFilm();
    EXPECT_EQ(told, "OnRewardedAdFailedToDisplayEvent ");
    EXPECT_TRUE(Complained("can't be shown"));
    ads.settings.isDisplayFailing = false;
    told.clear();
    ShowFilm();
    EXPECT_EQ(told, "reward closed ");
}

TEST_F(AdsTest, AFaultInTheGameCostsNoFurtherFilms)
{
    Start();
    ASSERT_TRUE(app->StepUntil([this] { return service.IsRewardedADReady(); }));
    service.ShowRewardedAD("main_radar", {}, {}, [] { throw engine::Failure("the game's own"); });
    Step(10);
    EXPECT_TRUE(Complained("the game's own"));
    EXPECT_TRUE(app->StepUntil([this] { return service.IsRewardedADReady(); }));

    int failures = 0;
    service.OnRewardFailed.Add([&failures] { ++failures; });
    ads.settings.isDisplayFailing = true;
    service.ShowRewardedAD("main_radar", {}, [](const std::string&) { throw engine::Failure("another"); }, {});
    Step(10);
    EXPECT_TRUE(Complained("another"));
    EXPECT_TRUE(Complained("can't be shown"));
    EXPECT_EQ(failures, 1);
}

TEST_F(AdsTest, AFaultInTheGameCostsNoBanner)
{
    bool isVisible = false;
    ads.SetStage({}, [&isVisible](const LocalAdsMediation::Banner& banner) { isVisible = banner.isVisible; });
    TalvoSDK::Callbacks().Ads.OnBannerADLoaded.Add([] { throw engine::Failure("the game's own"); });
    TalvoSDK::StartAdsWithCustomConsent();
    ASSERT_TRUE(app->StepUntil(&TalvoSDK::IsAdsReady));
    TalvoSDK::ShowBanner();
    EXPECT_TRUE(app->StepUntil([&isVisible] { return isVisible; }));
    EXPECT_TRUE(Complained("the game's own"));
}

TEST_F(AdsTest, WhoAgreesTwiceHearsOfEachAdOnce)
{
    int loaded = 0;
    TalvoSDK::Callbacks().Ads.OnRewardedADLoaded.Add([&loaded] { ++loaded; });
    TalvoSDK::StartAdsWithCustomConsent(true, "test", true);
    TalvoSDK::StartAdsWithCustomConsent(true, "test", true);
    ASSERT_TRUE(app->StepUntil([this] { return service.IsRewardedADReady(); }));
    EXPECT_EQ(loaded, 1);
}

TEST_F(AdsTest, AMutedGameHasMutedAdsFromTheStart)
{
    TalvoSDK::SetAdsMuted(true); // as the settings are read, long before the ads start
    ads.isMuted = false;
    TalvoSDK::StartAdsWithCustomConsent(true, "test", false);
    ASSERT_TRUE(app->StepUntil([] { return TalvoSDK::IsAdsReady(); }));
    EXPECT_TRUE(ads.isMuted);
}

TEST_F(AdsTest, ALoadThatFailsIsRepeatedLessAndLessOften)
{
    ads.settings.isRefusing = true;
    std::vector<int> pauses;
    double last = 0;
    service.OnRewardFailed.Add([&] {
        pauses.push_back(static_cast<int>(std::lround(engine::Clock::Time() - last)));
        last = engine::Clock::Time();
    });
    service.StartService({}, AdsInitSpec::BuildWithNoAds());
    for (int second = 0; second < 270; ++second) {
        Step(4, 0.25);
    }
    ASSERT_GE(pauses.size(), 8u);
    const std::vector<int> wanted { 2, 4, 8, 16, 32, 64, 64 };
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        EXPECT_NEAR(pauses[i + 1], wanted[i], 1);
    }
    ads.settings.isRefusing = false;
    EXPECT_TRUE(app->StepUntil([this] { return service.IsRewardedADReady(); }, 70));
    EXPECT_FALSE(service.IsInterstitialADReady()) << "bought off";
}

TEST_F(AdsTest, ALoadThatIsNeverAnsweredCostsNoFurtherFilms)
{
    ads.settings.isSilent = true;
    Start();
    ads.settings.isSilent = false;
    EXPECT_TRUE(app->StepUntil([this] { return service.IsRewardedADReady(); }, 70));
    const auto loads = Events("rads_load").size();
    app->StepUntil([] { return false; }, 200);
    EXPECT_EQ(Events("rads_load").size(), loads) << "one is enough";
}

TEST_F(AdsTest, AFilmThatNeverOpensCostsNoFurtherFilms)
{
    Start();
    ads.settings.displaySeconds = 1000;
    ShowFilm();
    EXPECT_TRUE(app->StepUntil([this] { return service.IsRewardedADReady(); }, 70));

    ads.settings.displaySeconds = 0;
    ads.SetStage([this](const AdInfo&) { ads.OnFilmOpen(); }, {});
    ShowFilm();
    const auto loads = Events("rads_load").size();
    app->StepUntil([] { return false; }, 100);
    EXPECT_EQ(Events("rads_load").size(), loads) << "a long one plays";
}

TEST_F(AdsTest, RevenueIsToldWhenItReachesAThresholdAlsoAcrossRuns)
{
    ads.settings.revenue = 0.006;
    {
        AdsModel model;
        AdRevenue revenue(model);
        AdInfo ad;
        ad.revenue = 0.006;
        revenue.ReportAdsRevenue(ad, "main");
        EXPECT_TRUE(Events("tch_").empty());
    }
    AdsModel model = AdsModel::Create();
    AdRevenue revenue(model);
    AdInfo ad;
    ad.revenue = 0.006;
    revenue.ReportAdsRevenue(ad, "main");
    EXPECT_EQ(Events("tch_"), std::vector<std::string> { "tch_ad_rev_roas_001" });
    EXPECT_EQ(AdsModel::Create().tchAd001Value, 0);
    ad.revenue = 6;
    revenue.ReportAdsRevenue(ad, "main");
    EXPECT_EQ(Events("tch_").back(), "tch_ad_rev_value_abnormal");
    for (const double unknown : { -1.0, std::nan("") }) {
        ad.revenue = unknown;
        revenue.ReportAdsRevenue(ad, "main");
        EXPECT_EQ(AdsModel::Create().tchAd001Value, 0);
    }
}

TEST_F(AdsTest, PurposesBecomeConsentsAsTheRuleSays)
{
    struct Case {
        const char *purposes, *rule, *result;
    };
    for (const Case& each : std::initializer_list<Case> {
             { "11111111111", "", "1111" },
             { "1000000000", "", "1100" },
             { "00000000000", "", "0100" },
             { "11111111111", "1,0,3&4", "0000" },
             { "00000000000", "0,, 0,0", "1111" },
             { "11111111111", "12,1&x,11,1", "0011" },
             { "1", "1&2,1,0,0&1", "0110" },
         }) {
        EXPECT_EQ(GoogleDMAHelper::Apply(each.purposes, each.rule), each.result) << each.purposes << " " << each.rule;
    }
    GoogleDMAHelper::SetDMAStatus("11111111111", "");
    GoogleDMAHelper::SetDMAStatus("11111111111", "");
    EXPECT_EQ(Events("dma_gg").size(), 1u) << "only news are told";
    GoogleDMAHelper::SetDMAStatus("", "");
    GoogleDMAHelper::SetDMAStatus("", "");
    EXPECT_EQ(engine::Preferences::GetText("DmaResult"), "not_eea");
    GoogleDMAHelper::SetDMAStatus("10110000000", ""); // consent changed
    std::string shared;
    for (const engine::Json& entry : LocalAttribution::Instance().journal.Entries()) {
        EXPECT_EQ(entry["partner"].ToText(), "google_dma");
        for (const auto& [name, value] : entry["options"].Fields()) {
            shared += name.substr(0, 4) + value.ToText() + " ";
        }
    }
    const std::string allowed = "eea1 ad_p1 ad_u1 ";
    EXPECT_EQ(shared, allowed + allowed + "eea0 ad_p1 ad_u1 eea1 ad_p1 ad_u0 ");
}
