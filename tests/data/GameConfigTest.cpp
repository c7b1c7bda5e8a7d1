#include "data/GameConfig.h"
#include "data/GameRateConfig.h"
#include "data/InterstitialConfig.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/types/Type.h"
#include "modes/match/MatchOptimizeRemoteConfig.h"
#include "progression/ContinuousTaskRemoteConfig.h"
#include "props/RadarConfig.h"
#include "services/FirebaseUtil.h"
#include "store/SubscriptionConfig.h"
#include "support/GameApp.h"

using namespace vistoro;

namespace {

/// Not marked, so that nobody makes it at the start.
class ForgottenConfig : public RemoteConfig<ForgottenConfig> {
public:
    static void Describe(engine::Type<ForgottenConfig>& type) { type.Field("value", &ForgottenConfig::value); }
    int value = 1;
    std::string remoteKey() const override { return "forgotten"; }
    void OnInitDefaultValue() override { value = 2; }
};

class GameConfigTest : public vistoro::test::GameApp {
protected:
    GameConfigTest() { options.firstScene.clear(); }
};

} // namespace

TEST_F(GameConfigTest, ASectionHasItsDefaultsUntilSomethingIsFetched)
{
    WriteData("Outside/cloud.json", R"({ "remoteValues": { "zq_game_rate": "{\"finish_games\":9}" } })");
    Start();
    const auto atStart = GameConfig::GetConfig<GameRateConfig>();
    EXPECT_EQ(atStart->finish_games, 2);
    EXPECT_EQ(atStart->treasures_no, 25);
    EXPECT_EQ(atStart->ToJson(),
        R"({"treasures_no":25,"finish_games":2,"last_pop_gap_days":7,"finish_treasures_no":25,)"
        R"("app_review_treasures_no":0,"continue_rate5_nums":2})");

    options.firstScene = "Splash";
    Start();
    ASSERT_TRUE(StepToHome());
    const auto isFetched = [] { return GameConfig::GetConfig<GameRateConfig>()->finish_games == 9; };
    ASSERT_TRUE(app->StepUntil(isFetched, 20));
    EXPECT_EQ(GameConfig::GetConfig<GameRateConfig>()->treasures_no, 0) << "as the constructor has it";
    TakeComplaints();
}

TEST_F(GameConfigTest, FetchedNumbersKeepToTheirLimits)
{
    WriteData("Outside/cloud.json", R"({ "remoteValues": {
        "where_is_remote_config": "{\"duration\":0,\"delight_card\":[4,-1],\"i_ad_time\":\"soon\",\"unlock_level\":3}",
        "zq_subscription_config": "{\"discount\":-20,\"daily_bonus\":7}",
        "continuous_Task_remote_Config": "{\"tasks_count\":[],\"complete_tasks_coin\":[8]}",
        "match_optimize_remote_config": "{\"hold_num_match\":1000000}",
        "zq_inter_config": "{\"inter_cold\":99999999999,\"new_user_time\":9999999}",
        "radar_config": "{\"free\":{\"interval_time\":-5,\"max_times\":9}}" } })");
    options.firstScene = "Splash";
    Start();
    ASSERT_TRUE(StepToHome());
    const auto isFetched = [] { return GameConfig::GetConfig<WhereIsRemoteConfig>()->unlock_level == 3; };
    ASSERT_TRUE(app->StepUntil(isFetched, 20));
    EXPECT_EQ(GameConfig::GetConfig<WhereIsRemoteConfig>()->duration, 10);
    EXPECT_EQ(GameConfig::GetConfig<WhereIsRemoteConfig>()->delight_card, (std::vector { 5, 5, 5 }));
    EXPECT_EQ(GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->tasks_count, std::vector { 10 });
    EXPECT_EQ(GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->complete_tasks_coin, std::vector { 8 });
    EXPECT_EQ(GameConfig::GetConfig<MatchOptimizeRemoteConfig>()->HoldNumMatch(), 8) << "as many as there may be";
    EXPECT_EQ(GameConfig::GetConfig<InterstitialConfig>()->inter_cold, 86400) << "never, in a level";
    EXPECT_EQ(GameConfig::GetConfig<InterstitialConfig>()->new_user_time, 9999999);
    EXPECT_EQ(GameConfig::GetConfig<RadarConfig>()->free.interval_time, 120);
    EXPECT_EQ(GameConfig::GetConfig<RadarConfig>()->free.max_times, 9);
    EXPECT_EQ(GameConfig::GetConfig<SubscriptionConfig>()->discount, 80) << "props would bring coins";
    EXPECT_EQ(GameConfig::GetConfig<SubscriptionConfig>()->daily_bonus, 7);
    TakeComplaints();
}

TEST_F(GameConfigTest, AForgottenSectionIsMadeOnFirstUseAndFollowsFetchesToo)
{
    Start();
    EXPECT_EQ(GameConfig::GetConfig<ForgottenConfig>()->value, 2);
    EXPECT_EQ(GameConfig::GetConfig<ForgottenConfig>(), GameConfig::GetConfig<ForgottenConfig>());
    EXPECT_EQ(TakeComplaints().size(), 1u);
    FirebaseUtil::InvokeFetchRemoteSuccess();
    EXPECT_EQ(GameConfig::GetConfig<ForgottenConfig>()->value, 2) << "nothing was fetched for it";
    EXPECT_FALSE(TakeComplaints().empty());
}
