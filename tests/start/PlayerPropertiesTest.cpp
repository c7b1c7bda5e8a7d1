#include "engine/storage/Preferences.h"
#include "support/GameApp.h"
#include "support/ToldEvents.h"

namespace vistoro {
namespace {

using PlayerPropertiesTest = test::GameApp;

TEST_F(PlayerPropertiesTest, AnalyticsHearWhoPlaysAsSoonAsTheyCan)
{
    WriteData("PlayerData/Data.json", R"({ "Coin": 90, "MagnifierCount": 3, "PlayedLevelCount": 2, "IsNoAd": true })");
    Start();
    ASSERT_TRUE(StepToHome());
    const std::string told = test::ToldEvents();
    EXPECT_NE(told.find(R"(property b_level "0"
property b_play "2"
property battery "0"
property coin "90"
property compass "0"
property hint "3"
property hourglasses "0"
property hp "60"
property iap_coin "0"
property no_ads "true"
property noniap_coin "0"
screen_view  screen_name "splash"  screen_class "SplashView"
)"),
        told.npos)
        << told;
    EXPECT_NE(engine::Preferences::GetText("com.talvo.sdk.model.save").find(R"("no_ads":true)"), std::string::npos);
}

} // namespace
} // namespace vistoro
