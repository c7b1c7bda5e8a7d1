#include "sdk/runtime/analytics/Analytics.h"
#include "engine/storage/Preferences.h"
#include "sdk/ZPVConfig.h"
#include "sdk/facade/AnalyticsFacade.h"
#include "sdk/outside/LocalAnalyticsAgent.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "sdk/outside/LocalSocialNetwork.h"
#include "sdk/runtime/analytics/TalvoAnalytics.h"
#include "support/TestApp.h"

#include <thread>

namespace Talvo {
namespace {

std::string Lines(const Journal& journal)
{
    std::string lines;
    for (const engine::Json& entry : journal.Entries()) {
        lines += entry.Print() + "\n";
    }
    return lines;
}

class AnalyticsTest : public engine::test::AppTest { };

TEST_F(AnalyticsTest, WhatWasToldBeforeAChannelIsReadyReachesItOnceAndInOrder)
{
    Analytics::Init();
    Analytics::SetPredefinedProperty("b_level", "1");
    Analytics::SetPredefinedProperty("b_level", "2");
    Analytics::SetUserProperty("hint", "3");
    AnalyticsFacade::LogEvent("first", { { "count", 1 } });
    AnalyticsFacade::LogEvent("level_end");
    Journal& cloud = LocalCloudBackend::Instance().analytics;
    EXPECT_EQ(Lines(cloud), "");
    Analytics::OnFirebaseInitCompleted();
    AnalyticsFacade::LogEvent("last");
    EXPECT_EQ(Lines(cloud),
        R"({"property":"hint","value":"3"}
{"event":"first","data":{"count":1}}
{"event":"level_end","data":{}}
{"event":"last","data":{}}
)");

    Journal& publisher = LocalAnalyticsAgent::Instance().journal;
    Analytics::InitTalvoAnalyticService("installation");
    Step(20);
    EXPECT_EQ(publisher.Entries().size(), 1u) << "nobody knows yet who plays";
    ZPVConfig::Set_ZPV_UID("me");
    Analytics::ShouldFlushTalvoEvents();
    EXPECT_EQ(Lines(publisher).substr(Lines(publisher).find('\n') + 1),
        R"({"property":"b_level","value":"2"}
{"property":"hint","value":"3"}
{"event":"first","data":{"count":1},"priority":10}
{"event":"level_end","data":null,"priority":0}
{"event":"last","data":null,"priority":10}
)");
}

TEST_F(AnalyticsTest, TheCloudLearnsWhoPlays)
{
    Analytics::Init();
    AnalyticsFacade::SetUID("me");
    Analytics::SetPredefinedProperty("device_id", "secret");
    Analytics::OnFirebaseInitCompleted();
    EXPECT_EQ(Lines(LocalCloudBackend::Instance().analytics), "{\"user\":\"me\"}\n");
}

TEST_F(AnalyticsTest, EventsOfAllThreadsArriveAndNoneOvertakesAnEarlierOne)
{
    Analytics::Init();
    AnalyticsFacade::GetEventPriority("");
    LocalCloudBackend::Instance();
    constexpr int Count = 200;
    std::vector<std::thread> threads;
    for (const char* name : { "a", "b", "c" }) {
        threads.emplace_back([name] {
            for (int i = 0; i < Count; ++i) {
                AnalyticsFacade::LogEvent(name, { { "count", i } });
            }
        });
    }
    Analytics::OnFirebaseInitCompleted(); // somewhere in between
    for (std::thread& thread : threads) {
        thread.join();
    }
    std::map<std::string, int> next;
    for (const engine::Json& entry : LocalCloudBackend::Instance().analytics.Entries()) {
        EXPECT_EQ(entry["data"]["count"].ToInteger(), next[entry["event"].ToText()]++);
    }
    EXPECT_EQ(next, (std::map<std::string, int> { { "a", Count }, { "b", Count }, { "c", Count } }));
}

TEST_F(AnalyticsTest, AnImplausibleRevenueIsToldAsSuch)
{
    Analytics::OnFirebaseInitCompleted();
    Analytics::Tch001ADRev(0.5);
    Analytics::Tch001ADRev(6);
    Analytics::Tch02ADRev(0.5); // nobody has asked for it
    EXPECT_EQ(Lines(LocalCloudBackend::Instance().analytics),
        R"({"event":"tch_ad_rev_roas_001","data":{"ad_platform":"MAX","value":0.5,"currency":"USD"}}
{"event":"tch_ad_rev_value_abnormal","data":{"ad_platform":"MAX","value":6.0,"currency":"USD"}}
)");
}

TEST_F(AnalyticsTest, APlayerStaysInTheirExperiment)
{
    EXPECT_EQ(TalvoAnalytics::GetInitParams().groupId, "B");
    EXPECT_EQ(engine::Preferences::GetText("LocalExperimentGroupId"), "B");
}

} // namespace
} // namespace Talvo
