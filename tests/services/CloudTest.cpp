#include "core/CoreEvents.h"
#include "core/CrashReports.h"
#include "core/EventMgr.h"
#include "engine/json/JsonConvert.h"
#include "engine/net/Network.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/remote/RemoteConfigManager.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"
#include "services/ResponseData.h"
#include "services/TalvoSDKService.h"
#include "support/TestApp.h"

#include <cstdlib>
#include <utility>

namespace vistoro {
namespace {

using engine::Json;
using Talvo::LocalCloudBackend;

/// A section of the remote configuration.
struct Offers {
    static void Describe(engine::Type<Offers>& type) { type.Field("count", &Offers::count); }
    int count = 2;
};

class CloudTest : public engine::test::AppTest {
protected:
    void StartSdk()
    {
        TalvoSDKService::Instance().InitService([this] {
            isReady = true;
            FirebaseUtil::InitializeFirebaseComp();
        });
    }
    std::string CrashReports() const
    {
        std::string all;
        for (const Json& entry : LocalCloudBackend::Instance().crashReports.Entries()) {
            const std::string log = entry["log"].IsText() ? entry["log"].ToText() : "";
            const auto text = log.find(" [e] "); // those of the log come with the time and the calls
            all += text == log.npos ? entry.Print() + "\n" : log.substr(text + 5, log.find('\n') - text - 5) + "\n";
        }
        return all;
    }
    static std::exception_ptr Failure(const char* text)
    {
        return std::make_exception_ptr(engine::InvalidOperation(text));
    }

    LocalCloudBackend& cloud = LocalCloudBackend::Instance();
    bool isReady = false;
};

TEST_F(CloudTest, ReportsFromBeforeTheStartWaitAndKeepTheirOrder)
{
    FirebaseUtil::LogException(Failure("first"), "about it");
    FirebaseUtil::LogException(Failure("second"));
    FirebaseUtil::SetCustomData("level", "dropped");
    EXPECT_TRUE(TakeComplaints().empty());
    StartSdk();
    EXPECT_FALSE(isReady); // never within the call
    FirebaseUtil::LogException(Failure("third"));
    FirebaseUtil::SetCustomData("level", "");
    EXPECT_TRUE(app->StepUntil([&] { return isReady; }));
    EXPECT_EQ(CrashReports(),
        R"(> third
{"exception":"third"}
> about it
> first
{"exception":"first"}
> second
{"exception":"second"}
)");
    EXPECT_EQ(TakeComplaints().size(), 4u);
}

TEST_F(CloudTest, WhatWasReportedBeforeTheProgramWasKilledIsSentAtTheNextStart)
{
    FirebaseUtil::LogException(Failure("before the start"), "about it");
    StartSdk();
    FirebaseUtil::LogException(Failure("before the answer"));
    Restart(); // the same files as after a kill: nothing is written at the end
    EXPECT_EQ(TakeComplaints().size(), 1u);
    StartSdk();
    EXPECT_TRUE(app->StepUntil([&] { return isReady; }));
    EXPECT_EQ(CrashReports(),
        R"(> before the answer
{"exception":"before the answer"}
> about it
> before the start
{"exception":"before the start"}
)");
    TakeComplaints();
    Restart();
    isReady = false;
    StartSdk();
    EXPECT_TRUE(app->StepUntil([&] { return isReady; }));
    EXPECT_EQ(CrashReports(), "");
}

TEST_F(CloudTest, WhatTheGameSurvivesIsReportedOnce)
{
    StartSdk();
    EXPECT_TRUE(app->StepUntil([&] { return isReady; }));
    EXPECT_FALSE(vistoro::CrashReports::Guard([] { std::rethrow_exception(Failure("survived")); }));
    EXPECT_EQ(CrashReports(), "survived\n{\"exception\":\"survived\"}\n");
    EXPECT_TRUE(Complained("survived"));
}

TEST_F(CloudTest, ReportsDontNameWhoOwnsTheComputer)
{
    StartSdk();
    EXPECT_TRUE(app->StepUntil([&] { return isReady; }));
    const std::string home = std::getenv("HOME") == nullptr ? "" : std::getenv("HOME");
    setenv("HOME", "/home/player", 1);
    vistoro::CrashReports::Guard([] { std::rethrow_exception(Failure("Can't read '/home/player/a'")); });
    setenv("HOME", home.c_str(), 1);
    EXPECT_EQ(CrashReports(), "Can't read '~/a'\n{\"exception\":\"Can't read '~/a'\"}\n");
    TakeComplaints();
}

TEST_F(CloudTest, HoursWithoutANetworkLoseNoReport)
{
    engine::Network::SetReachability(engine::Reachability::None);
    StartSdk();
    EXPECT_TRUE(app->StepUntil([&] { return isReady; }));
    FirebaseUtil::LogMessage("a download has failed", true);
    FirebaseUtil::LogException(Failure("the first"));
    Step(720, 5);
    const std::string line(10'000, '.');
    for (int i = 0; i < 600; ++i) {
        engine::Log::Error(line);
    }
    FirebaseUtil::LogException(Failure("the last"));
    engine::Network::SetReachability({});
    FirebaseUtil::SetCustomData("level", "3");
    const std::string reports = CrashReports();
    const auto count = [&](std::string_view text) {
        int found = 0;
        for (auto at = reports.find(text); at != reports.npos; at = reports.find(text, at + 1)) {
            ++found;
        }
        return found;
    };
    EXPECT_EQ(count(R"({"exception":"the first"})") + count(R"({"exception":"the last"})"), 2);
    EXPECT_EQ(count("a download has failed"), 1);
    EXPECT_EQ(count("Fetch AllConfigs fails"), 1);
    TakeComplaints();
}

TEST_F(CloudTest, RemoteValuesReplaceTheDefaultsOnceFetched)
{
    FirebaseUtil::OnSetDefaultParams().Add(
        [](Talvo::RemoteData& defaults) { defaults.emplace("offers", R"({"count":5})"); });
    int fetches = 0;
    FirebaseUtil::OnFetchRemoteSuccess().Add([&] { ++fetches; });
    EXPECT_EQ(FirebaseUtil::HourglassAddTime(), 30);
    engine::Network::SetReachability(engine::Reachability::None);
    StartSdk();
    Step(120);
    EXPECT_EQ(fetches, 0);
    EXPECT_EQ(FirebaseUtil::HourglassAddTime(), 30);
    EXPECT_TRUE(FirebaseUtil::NewEventsPopupWindowsIsOpen());
    EXPECT_EQ(FirebaseUtil::GetRemoteConfig<Offers>("offers")->count, 5);

    cloud.settings.remoteValues = { { "hourglass_add_time", "45" }, { "offers", "{}" }, { "damaged", "{count" },
        { "new_events_popup_windows_is_open", "perhaps" } };
    engine::Network::SetReachability({});
    EXPECT_TRUE(Complained("Fetch AllConfigs fails"));
    Step(9, 1); // repeated after five seconds
    EXPECT_EQ(fetches, 1);
    EXPECT_EQ(FirebaseUtil::HourglassAddTime(), 45);
    EXPECT_TRUE(FirebaseUtil::NewEventsPopupWindowsIsOpen()) << "a slip at the publisher's counts as no value";
    EXPECT_EQ(FirebaseUtil::GetRemoteConfig<Offers>("offers")->count, 2);
    EXPECT_EQ(FirebaseUtil::GetRemoteConfig<Offers>("missing"), nullptr);
    EXPECT_EQ(FirebaseUtil::GetRemoteConfig<Offers>("damaged"), nullptr);
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(CloudTest, AnHourglassAddsTimeWhateverThePublisherSends)
{
    constexpr std::pair<const char*, int> cases[] = { { "45", 45 }, { "0", 30 }, { "-30", 30 }, { "4294967301", 30 },
        { "soon", 30 } };
    for (const auto& [sent, seconds] : cases) {
        Talvo::RemoteConfigManager::AddDefaultValues({ { "hourglass_add_time", sent } });
        EXPECT_EQ(FirebaseUtil::HourglassAddTime(), seconds) << sent;
    }
}

TEST_F(CloudTest, ABackendThatCantBeUsedNeverReportsReady)
{
    cloud.settings.isAvailable = false;
    StartSdk();
    Step(120);
    EXPECT_FALSE(isReady);
    EXPECT_TRUE(Talvo::TalvoSDK::IsServiceReady());
    EXPECT_TRUE(Complained("Could not resolve all Firebase dependencies"));
    EXPECT_TRUE(Complained("Can't find FirebaseRemoteConfig"));
}

TEST_F(CloudTest, DamagedSettingsAreNamedAndLeftOut)
{
    const std::string path = engine::Folders::Persistent() + "/Outside/cloud.json";
    for (const char* damaged : { R"({"userId": "me", "answerSeconds": "soon"})", "[1]", "{" }) {
        engine::Files::Write(path, std::string(damaged));
        Restart();
        EXPECT_EQ(LocalCloudBackend::Instance().settings.userId, "");
        const auto complaints = TakeComplaints();
        ASSERT_EQ(complaints.size(), 1u) << damaged;
        EXPECT_NE(complaints[0].find("cloud.json"), std::string::npos);
    }
}

TEST_F(CloudTest, DocumentsAreMergedAndOutliveTheProgram)
{
    std::string answer;
    const auto read = [&](const std::string& document) {
        answer.clear();
        FirebaseUtil::FireStore_GetDocumentDataAsync<Offers>(
            "users", document, [&](const Offers& data) { answer = std::to_string(data.count); },
            [&](const std::string& failure) { answer = failure; });
        app->StepUntil([&] { return !answer.empty(); });
        return answer;
    };
    EXPECT_EQ(read("me"), "firebase has not init");
    StartSdk();
    EXPECT_EQ(read("me"), "no document exist");
    FirebaseUtil::FireStore_SetData("users", "me", Json::Parse(R"({"count": 1, "maps": {"a": 1, "b": 2}})"));
    FirebaseUtil::FireStore_SetData("users", "me", Json::Parse(R"({"count": 8, "maps": {"b": 3}})"));
    FirebaseUtil::FireStore_SetData("users", "odd", Json::Parse(R"({"count": "many"})"));
    EXPECT_EQ(read("me"), "8");
    EXPECT_EQ(read("odd"), "conver to is null");
    for (const char* document : { "me", "odd", "nobody" }) {
        FirebaseUtil::FireStore_GetDocumentData<Offers>(
            "users", document,
            [&](const Offers* data) { answer += data == nullptr ? "-" : std::to_string(data->count); },
            [&](const std::string& failure) { answer = failure; });
    }
    answer.clear();
    EXPECT_TRUE(app->StepUntil([&] { return answer == "8--"; })) << answer;

    FirebaseUtil::FireStore_UpdateData("users", "odd", Json::Parse(R"({"count": 3})"));
    FirebaseUtil::FireStore_UpdateData("users", "nobody", Json::Parse(R"({"count": 3})"));
    FirebaseUtil::FireStore_SetDocument("others", Json::Parse(R"({"count": 4})"));
    answer.clear();
    for (const char* collection : { "users", "others", "none" }) {
        FirebaseUtil::FireStore_GetCollections(
            collection,
            [&](const std::vector<Json>& all) {
                for (const Json& fields : all) {
                    answer += fields["count"].ToText();
                }
                answer += ";";
            },
            [&](const std::string& failure) { answer = failure; });
    }
    EXPECT_TRUE(app->StepUntil([&] { return answer == "83;4;;"; })) << answer;

    FirebaseUtil::FireStore_SetData("damaged", "odd", Json::Parse(R"({"count": "many"})"));
    answer.clear();
    for (const char* collection : { "users", "none", "damaged" }) {
        FirebaseUtil::FireStore_GetCollectionsAsync<Offers>(
            collection,
            [&](const std::vector<Offers>& all) {
                for (const Offers& offers : all) {
                    answer += std::to_string(offers.count);
                }
                answer += ";";
            },
            [&](const std::string& failure) { answer += failure; });
    }
    EXPECT_TRUE(app->StepUntil([&] { return answer == "83;;conver to is null"; })) << answer;

    cloud.settings.isSilent = true;
    answer.clear();
    FirebaseUtil::FireStore_GetCollections(
        "users", [](const std::vector<Json>&) {}, [&](const std::string& failure) { answer = failure; });
    EXPECT_TRUE(app->StepUntil([&] { return answer == "no answer"; }, 40));
    EXPECT_TRUE(Complained("no answer"));

    Restart();
    std::string fields;
    const auto keep = [&](const std::optional<Json>& data, const std::string&) { fields = data->Print(); };
    LocalCloudBackend::Instance().ReadDocument("users", "me", keep);
    app->StepUntil([&] { return !fields.empty(); });
    EXPECT_EQ(fields, R"({"count":8,"maps":{"a":1,"b":3}})");
    const std::string whole[] = { "maps" };
    LocalCloudBackend::Instance().WriteDocument("users", "me", Json::Parse(R"({"maps": {"c": 1}})"), whole);
    fields.clear();
    LocalCloudBackend::Instance().ReadDocument("users", "me", keep);
    app->StepUntil([&] { return !fields.empty(); });
    EXPECT_EQ(fields, R"({"count":8,"maps":{"c":1}})");
}

TEST(ResponseDataTest, UnwrapsWhatTheBackendAnswers)
{
    const auto answer =
        engine::FromJson<ResponseDataArr<Offers>>(R"({ "data": [{ "count": 4 }, {}] })", engine::JsonFlavour::Record);
    ASSERT_EQ(answer.data.size(), 2u);
    EXPECT_EQ(answer.data[0].count, 4);
}

TEST_F(CloudTest, EventsCarryTheirParametersInOrder)
{
    Talvo::Analytics::OnFirebaseInitCompleted();
    Analytics::SpendVirtualCurrency("coin", "hawaii", 50, 3, "hint", 120, "magnifier");
    Analytics::SetCurrentScreen("home", "");
    EXPECT_EQ(cloud.analytics.Entries().back().Print(),
        R"({"event":"spend_virtual_currency","data":{"virtual_currency_name":"coin","value":50,"item_category":"hint",)"
        R"("balance":120,"level_name":"hawaii","treasure_num":3,"item_name":"magnifier"}})");

    StartSdk();
    EventMgr::Instance().Raise(ScreenChange("home", "HomeView"));
    EXPECT_EQ(cloud.analytics.Entries().back().Print(),
        R"({"event":"screen_view","data":{"screen_name":"home","screen_class":"HomeView"}})");
}

} // namespace
} // namespace vistoro
