#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/app/Clock.h"
#include "engine/net/Network.h"
#include "progression/ChestConfig.h"
#include "progression/chest/ChestSystem.h"
#include "services/FirebaseUtil.h"
#include "support/GameApp.h"

using namespace vistoro;

namespace {

/// The game with what the publisher has sent in an earlier run.
class KeptSettingsTest : public vistoro::test::GameApp {
protected:
    void Fetch(const std::string& seasons, const std::string& key = "where_is_remote_config")
    {
        WriteData("Outside/cloud.json",
            R"({ "userId": "me", "remoteValues": { ")" + key + R"(": ")" + seasons
                + R"(", "hourglass_add_time": "45", "zq_chest_config_v2":
                    "{\"open_level\":0,\"close_level\":1000,\"duration_day\":7,\"chest_rewards\":\"20,12|30,12\"}" } })");
        int fetches = 0;
        Start();
        FirebaseUtil::OnFetchRemoteSuccess().Add([&] { ++fetches; });
        ASSERT_TRUE(StepToHome());
        ASSERT_TRUE(app->StepUntil([&] { return fetches > 0; }));
    }
    /// No network, and a cloud that can't be used.
    void StartAlone(int day)
    {
        WriteData("Outside/cloud.json", R"({ "userId": "me", "isAvailable": false })");
        Start();
        engine::Network::SetReachability(engine::Reachability::None);
        engine::Calendar::Set({ 2026, 12, day, 12 });
    }
    static WhereIsItemViewData& Season() { return *NativeDataManager::GetNativeData<WhereIsItemViewData>(); }
};

} // namespace

TEST_F(KeptSettingsTest, WhatWasFetchedHoldsFromTheFirstMomentWithoutNetworkAndCloud)
{
    Fetch(R"({\"duration\":30})");
    Season().RefreshCountDown();
    Season().AddCollectionProgress();
    engine::Calendar::Set({ 2026, 12, 2, 12 });
    ChestSystem::Instance().RefreshChestStatus(); // the first ladder began before the fetch
    ChestSystem::Instance().AddFindProgress(7);
    app->SetFocus(false); // the player puts the phone away: everything is saved

    StartAlone(8);
    EXPECT_EQ(GameConfig::GetConfig<WhereIsRemoteConfig>()->duration, 30) << "before the first screen";
    ASSERT_TRUE(StepToHome());
    EXPECT_EQ(FirebaseUtil::HourglassAddTime(), 45);
    ChestSystem::Instance().RefreshChestStatus();
    EXPECT_EQ(ChestSystem::Instance().Progress().collect_num, 7) << "day 6 of a ladder of seven";

    StartAlone(12);
    ASSERT_TRUE(StepToHome());
    app->StepUntil([] { return false; }, 10);
    Season().RefreshCountDown();
    EXPECT_EQ(Season().collectionProgress, 1) << "day 12 of a season of thirty";
    TakeComplaints();

    Fetch(R"({\"duration\":30,\"event_open\":0})");
    StartAlone(13);
    ASSERT_TRUE(StepToHome());
    EXPECT_FALSE(GameConfig::GetConfig<WhereIsRemoteConfig>()->WhereIsOpen()) << "switched off";
    TakeComplaints();

    Fetch("", "another");
    EXPECT_EQ(GameConfig::GetConfig<WhereIsRemoteConfig>()->event_open, 1) << "no longer set";
}
