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
    const std::size_t start = told.find("property hint");
    ASSERT_NE(start, told.npos);
    EXPECT_TRUE(told.substr(start).starts_with(R"(property hint "3"
property no_ads "true"
)")) << told;
    EXPECT_NE(told.find("property b_play \"2\""), told.npos);
    EXPECT_NE(told.find("property coin \"90\""), told.npos);
}

} // namespace
} // namespace vistoro
