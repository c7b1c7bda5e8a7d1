#include "sdk/TalvoSettings.h"
#include "sdk/outside/LocalAttribution.h"
#include "sdk/outside/LocalSocialNetwork.h"
#include "sdk/runtime/consent/Partners.h"
#include "sdk/runtime/identity/AdjustService.h"
#include "sdk/runtime/identity/FBService.h"
#include "support/TestApp.h"

namespace Talvo {
namespace {

class AttributionTest : public engine::test::AppTest { };

TEST_F(AttributionTest, ReportsItsIdsAndCountsWhatHasAToken)
{
    Partners::Decide(true);
    std::string adjustId = "none yet", adId;
    const auto start = [&](const std::string& token) {
        AdjustService::Options options;
        options.appToken = token;
        options.firebaseId = "installation";
        options.onInitComplete = [&](const std::string& id) { adjustId = id; };
        options.onGetGoogleAdIdCallback = [&](const std::string& id) { adId = id; };
        AdjustService::Instance().Start(std::move(options));
    };
    start("");
    Step(10, 1);
    EXPECT_FALSE(AdjustService::Instance().IsReady());
    EXPECT_TRUE(Complained("[ADJUST]"));

    start("token");
    Step(5, 1);
    EXPECT_EQ(adjustId, "none yet");
    EXPECT_EQ(adId, AdjustService::Instance().GoogleAdId());
    EXPECT_FALSE(adId.empty());
    Step(1, 1);
    EXPECT_TRUE(AdjustService::Instance().IsReady());
    EXPECT_EQ(adjustId, LocalAttribution::Instance().DeviceId());

    const std::string events[] = { "iap_purchase,android,ios" };
    TalvoSettings::Instance().UpdateAdjustEvents(events);
    AdjustService::Instance().TrackSubPurchase(5, "monthly"); // nobody there counts it
    AdjustService::Instance().TrackIAPPurchase(2.5, "coins");
    const auto& told = LocalAttribution::Instance().journal.Entries();
    ASSERT_EQ(told.size(), 2u);
    EXPECT_EQ(told[0].Print(), R"({"start":{"user_pseudo_id":"installation"}})");
    EXPECT_EQ(told[1].Print(),
        R"({"event":"android","revenue":2.5,"currency":"USD",)"
        R"("data":{"platform":"google_play","product_id":"coins","value":2.5}})");

    Restart();
    Partners::Decide(true);
    start("token");
    Step(6, 1);
    EXPECT_EQ(adjustId, LocalAttribution::Instance().DeviceId()); // the same in every run
}

TEST_F(AttributionTest, TheSocialNetworkHearsNothingBeforeItIsReady)
{
    Partners::Decide(true);
    int starts = 0;
    FBService::StartService([&] { ++starts; });
    FBService::StartService([&] { ++starts; });
    FBService::LogEvent("early");
    EXPECT_TRUE(Complained("FB is not initialized"));
    EXPECT_TRUE(app->StepUntil([&] { return starts > 0; }));
    Step(30);
    EXPECT_EQ(starts, 1);
    FBService::LogEvent("level_up", 3, { { "level", 3 } });
    EXPECT_EQ(LocalSocialNetwork::Instance().journal.Entries().back().Print(),
        R"({"event":"level_up","value":3.0,"data":{"level":3}})");

    Restart();
    LocalSocialNetwork::Instance().settings.isSilent = true;
    FBService::StartService([&] { ++starts; });
    Step(100, 1);
    EXPECT_EQ(starts, 1);
}

} // namespace
} // namespace Talvo
