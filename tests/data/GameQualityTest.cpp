#include "data/GameQuality.h"
#include "data/GameConfig.h"
#include "data/QualityConfig.h"
#include "engine/device/Device.h"
#include "support/GameApp.h"

using namespace vistoro;

namespace {

class GameQualityTest : public vistoro::test::GameApp { };

} // namespace

TEST_F(GameQualityTest, MemoryDecides)
{
    options.firstScene.clear();
    Start();
    const std::pair<int, EGameQuality> cases[] = { { 3000, EGameQuality::LOW }, { 3001, EGameQuality::MEDIUM },
        { 6000, EGameQuality::MEDIUM }, { 6001, EGameQuality::HIGH } };
    for (const auto& [memory, expected] : cases) {
        engine::Device::Facts().memory = memory;
        GameQuality::CheckGameQualityFromDevice();
        EXPECT_EQ(GameQuality::Quality(), expected) << memory;
    }
}

TEST_F(GameQualityTest, FetchedLimitsCountFromTheNextStart)
{
    WriteData("device.json", R"({ "memory": 4000 })");
    WriteData("Outside/cloud.json", R"({ "remoteValues": { "zq_quality_config": "{\"memory_low\":5000}" } })");
    Start();
    ASSERT_TRUE(StepToHome());
    EXPECT_EQ(GameQuality::Quality(), EGameQuality::MEDIUM);
    const auto isFetched = [] { return GameConfig::GetConfig<QualityConfig>()->memory_low == 5000; };
    ASSERT_TRUE(app->StepUntil(isFetched, 20));
    EXPECT_EQ(GameQuality::Quality(), EGameQuality::MEDIUM);

    Start();
    EXPECT_TRUE(StepToHome()) << "also without pre-loaded views";
    EXPECT_EQ(GameQuality::Quality(), EGameQuality::LOW);
}
