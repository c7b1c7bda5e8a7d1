#include "contentserver/ContentServer.h"
#include "engine/app/Clock.h"
#include "engine/json/Json.h"
#include "engine/net/Network.h"
#include "engine/storage/Preferences.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "sdk/runtime/identity/FirebaseUtil.h"
#include "sdk/runtime/identity/IDHelper.h"
#include "sdk/runtime/identity/Masked.h"
#include "support/TestApp.h"

#include <algorithm>

namespace Talvo {
namespace {

using contentserver::ContentServer;
using engine::Json;
using engine::Preferences;

constexpr const char* SignIn = "/auth/api/v1/tokens/provider/secret";
constexpr const char* RenewAccess = "/auth/api/v1/renewals/token";
constexpr const char* RenewCloud = "/auth/api/v1/renewals/firebase";
constexpr const char* Device = "/device/api/v1/devices";

/// The real client code against the identity service of the content server.
class IdentityTest : public engine::test::AppTest {
protected:
    IdentityTest() : server(engine::test::NetworkFolder())
    {
        listener = engine::Log::AddListener([this](const engine::LogLine& line) {
            const std::lock_guard lock(mutex);
            log += line.text + "\n";
        });
    }
    ~IdentityTest() override { engine::Log::RemoveListener(listener); }

    void Start()
    {
        logins = 0;
        TalvoSettings::Instance().ZPVSetting.serviceUrl = server.Address();
        TalvoSettings::Instance().ZPVSetting.appID = "test";
        FirebaseUtil::Init({ [](bool) {}, [](const std::string&) {}, [](bool) {},
            [this](bool, const std::optional<CloudUser>&) { ++logins; } });
    }
    void StartAgain()
    {
        Restart();
        Start();
    }
    /// What the service was asked since the last time, sorted.
    std::vector<std::string> NewCalls()
    {
        std::vector<std::string> paths;
        const auto calls = server.Calls();
        for (; seenCalls < calls.size(); ++seenCalls) {
            paths.push_back(calls[seenCalls].path);
        }
        std::ranges::sort(paths);
        return paths;
    }
    static std::string CloudUserId()
    {
        const auto user = CloudBackend::Current().CurrentUser();
        return user ? user->UserId : "";
    }
    static int SecondsAgo(int seconds) { return static_cast<int>(engine::Calendar::UnixSeconds()) - seconds; }

    ContentServer server;
    std::size_t seenCalls = 0;
    int logins = 0;
    std::string log;
    std::mutex mutex;
    int listener = 0;
};

TEST_F(IdentityTest, ANewPlayerIsSignedInEverywhereAndNoSecretIsLogged)
{
    setenv("http_proxy", "http://127.0.0.1:1", 1); // none stands between a player and this machine
    Start();
    ASSERT_TRUE(app->StepUntil([&] { return logins == 1 && ZPVConfig::IS_UPLOAD_DEVICE_SUCCESS(); }));
    EXPECT_EQ(NewCalls(), (std::vector<std::string> { SignIn, Device }));
    EXPECT_FALSE(ZPVConfig::ZPV_UID().empty());
    EXPECT_EQ(CloudUserId(), ZPVConfig::ZPV_UID());
    EXPECT_EQ(ZPVConfig::ZPV_UUID(), IDHelper::GenUUID(ZPVConfig::ZPV_UID()));
    EXPECT_TRUE(ZPVConfig::ZPV_NEW_USER());
    EXPECT_GT(std::stoll(ZPVConfig::USER_CREATED_TIMESTAMP()), 1'700'000'000'000'000);
    for (const contentserver::Accounts::Request& call : server.Calls()) {
        const Json body = Json::Parse(call.body);
        if (call.path == Device) {
            EXPECT_EQ(body["deviceToken"].ToText(), ZPVConfig::FIREBASE_PUSH_TOKEN());
            EXPECT_TRUE(body["pushNotificationEnable"].ToBool());
        } else {
            EXPECT_EQ(body["secret"].ToText(), ZPVConfig::ZPV_DEVICE_ID());
        }
    }
    for (const std::string& secret : { ZPVConfig::ZPV_DEVICE_ID(), ZPVConfig::ZPV_AUTH_TOKEN(),
             ZPVConfig::FIREBASE_AUTH_TOKEN(), ZPVConfig::FIREBASE_PUSH_TOKEN() }) {
        EXPECT_GE(secret.size(), 16u);
        EXPECT_EQ(log.find(secret), log.npos) << log;
    }

    const std::string uid = ZPVConfig::ZPV_UID();
    StartAgain();
    EXPECT_EQ(CloudUserId(), uid); // at once
    ASSERT_TRUE(app->StepUntil([&] { return logins == 1; }));
    Step(60);
    EXPECT_TRUE(NewCalls().empty());
}

TEST_F(IdentityTest, TheSignInFollowsWhenThereIsANetwork)
{
    engine::Network::SetReachability(engine::Reachability::None);
    Start();
    Step(30, 1);
    EXPECT_TRUE(NewCalls().empty());
    EXPECT_TRUE(ZPVConfig::ZPV_UID().empty());
    engine::Network::SetReachability({});
    EXPECT_TRUE(app->StepUntil([&] { return logins == 1 && ZPVConfig::IS_UPLOAD_DEVICE_SUCCESS(); }, 60));
    TakeComplaints();
}

TEST_F(IdentityTest, SomebodyElsesPageIsNoAnswer)
{
    server.SetFault("/auth/", ContentServer::Fault::ForeignPage);
    Start();
    EXPECT_TRUE(app->StepUntil([&] { return NewCalls().size() == 1; }));
    EXPECT_TRUE(app->StepUntil([&] { return NewCalls().size() == 1; })); // tries again
    EXPECT_TRUE(ZPVConfig::ZPV_UID().empty());
    server.SetFault("/auth/", ContentServer::Fault::None);
    EXPECT_TRUE(app->StepUntil([&] { return logins == 1; }));
    EXPECT_TRUE(Complained("reqeust fail"));
}

TEST_F(IdentityTest, NoAnswerCanLockThePlayerOut)
{
    const std::string deep = std::string(100'000, '[');
    const contentserver::Accounts::Answer cases[] = { { 401, "{}" }, { 403, "" }, { 429, "later" }, { 500, "<html>" },
        { 200, "" }, { 200, "null" }, { 200, "[]" }, { 200, R"({"uid":"me"})" }, { 200, R"({"uid":"me","token":""})" },
        { 200, R"({"uid":"a\r\nX-UID: b","token":"t"})" }, { 200, R"({"uid":{"a":1},"token":"t"})" },
        { 200, R"({"uid":"me","token":"t","uidInt":1e300})" }, { 200, deep }, { 302, "" } };
    for (const auto& answer : cases) {
        SCOPED_TRACE(answer.text.substr(0, 60));
        server.SetAnswerToCalls(answer);
        Start();
        EXPECT_TRUE(app->StepUntil([&] { return server.Calls().size() > seenCalls + 1; }));
        NewCalls();
        EXPECT_EQ(ZPVConfig::ZPV_UID(), "");
        Restart(); // in the middle of the next try
    }
    server.SetAnswerToCalls({});
    server.SetFault("/auth/", ContentServer::Fault::CutOff);
    Start();
    EXPECT_TRUE(app->StepUntil([&] { return server.Calls().size() > seenCalls + 1; }));
    server.SetFault("/auth/", ContentServer::Fault::None);
    EXPECT_TRUE(app->StepUntil([&] { return logins == 1 && ZPVConfig::IS_UPLOAD_DEVICE_SUCCESS(); }, 60));
    EXPECT_EQ(CloudUserId(), ZPVConfig::ZPV_UID());
    TakeComplaints();
}

TEST_F(IdentityTest, ABackendThatForgetsItsTokensGetsThePlayerBack)
{
    server.SetFault("/device/", ContentServer::Fault::NotFound);
    Start();
    ASSERT_TRUE(app->StepUntil([&] { return logins == 1; }));
    server.GetAccounts().ExpireTokens();
    server.SetFault("/device/", ContentServer::Fault::None);
    EXPECT_TRUE(app->StepUntil([&] { return ZPVConfig::IS_UPLOAD_DEVICE_SUCCESS(); }, 60));
    EXPECT_TRUE(ZPVConfig::ZPV_NEW_USER()) << "the account was made here all the same";
    TakeComplaints();
}

TEST_F(IdentityTest, ATokenFromBeforeTheClockWasSetBackIsRenewed)
{
    Start();
    ASSERT_TRUE(app->StepUntil([&] { return logins == 1 && ZPVConfig::IS_UPLOAD_DEVICE_SUCCESS(); }));
    NewCalls();
    engine::Calendar::Set(engine::Calendar::UtcNow().AddSeconds(-400 * 24 * 3600.0));
    Start();
    EXPECT_TRUE(app->StepUntil([&] { return server.Calls().size() >= seenCalls + 2; }));
    EXPECT_EQ(NewCalls(), (std::vector<std::string> { RenewCloud, RenewAccess }));
}

TEST_F(IdentityTest, ATokenThatTheCloudRefusesIsReplaced)
{
    LocalCloudBackend::Instance().settings.isRefusing = true;
    Start();
    ASSERT_TRUE(app->StepUntil([&] { return Complained("the token was refused"); }));
    ZPVConfig::Set_FIREBASE_AUTH_TOKEN("cloud:me:1:run out");
    LocalCloudBackend::Instance().settings.isRefusing = false;
    EXPECT_TRUE(app->StepUntil([&] { return logins == 1; }, 60));
    TakeComplaints();
}

TEST_F(IdentityTest, ACloudThatNeverAnswersIsAskedAgain)
{
    server.SetFault("/auth/", ContentServer::Fault::NotFound);
    Start();
    ASSERT_TRUE(app->StepUntil([&] { return !NewCalls().empty(); }));
    LocalCloudBackend::Instance().settings.isSilent = true;
    server.SetFault("/auth/", ContentServer::Fault::None);
    ASSERT_TRUE(app->StepUntil([] { return !ZPVConfig::ZPV_UID().empty(); }, 20));
    Step(60); // by now it has been asked
    LocalCloudBackend::Instance().settings.isSilent = false;
    EXPECT_TRUE(app->StepUntil([&] { return logins == 1; }, 60));
    TakeComplaints();
}

TEST_F(IdentityTest, TokensAreRenewedByTheirAge)
{
    Start();
    ASSERT_TRUE(app->StepUntil([&] { return logins == 1 && ZPVConfig::IS_UPLOAD_DEVICE_SUCCESS(); }));
    NewCalls();
    const std::string uid = ZPVConfig::ZPV_UID();
    const int week = ZPVConfig::TOKEN_VALID_TIME();
    const struct {
        int accessAge, cloudAge; // seconds
        bool haveRunOut;
        std::vector<std::string> calls;
    } cases[] = {
        { week + 1, 0, false, { RenewAccess } },
        { 0, 3601, false, { RenewCloud } },
        { week + 1, 3601, false, { RenewCloud, RenewAccess } },
        { week + 1, 3601, true, { RenewAccess, RenewAccess, RenewAccess, SignIn } },
    };
    for (const auto& [accessAge, cloudAge, haveRunOut, calls] : cases) {
        SCOPED_TRACE(calls.size());
        if (haveRunOut) {
            server.GetAccounts().ExpireTokens();
        }
        const auto tokens = [] { return ZPVConfig::ZPV_AUTH_TOKEN() + ZPVConfig::FIREBASE_AUTH_TOKEN(); };
        const std::string old = tokens();
        ZPVConfig::Set_ZPV_AUTH_TOKEN_TIME(SecondsAgo(accessAge));
        ZPVConfig::Set_ZPV_FIREBASE_TOKEN_TIME(SecondsAgo(cloudAge));
        StartAgain();
        EXPECT_TRUE(
            app->StepUntil([&] { return server.Calls().size() >= seenCalls + calls.size() && tokens() != old; }, 40));
        Step(60);
        EXPECT_EQ(NewCalls(), calls);
        EXPECT_EQ(ZPVConfig::ZPV_UID(), uid);
        Complained("reqeust fail");
    }
}

TEST_F(IdentityTest, TextsUnderOlderKeysMoveOnce)
{
    Preferences::SetText("ZPV_TOKEN", "older");
    Preferences::SetText("ZPV_AUTH_TOKEN", "newer");
    EXPECT_EQ(ZPVConfig::ZPV_AUTH_TOKEN(), "older");
    EXPECT_FALSE(Preferences::Has("ZPV_TOKEN"));
    ZPVConfig::Set_ZPV_AUTH_TOKEN("newest");
    EXPECT_EQ(ZPVConfig::ZPV_AUTH_TOKEN(), "newest");
}

TEST_F(IdentityTest, NobodyElseReadsThePreferences)
{
    Preferences::SetText("ZPV_AUTH_TOKEN", "secret");
    using std::filesystem::perms;
    EXPECT_EQ(
        std::filesystem::status(dataFolder / "Preferences.db").permissions() & (perms::group_all | perms::others_all),
        perms::none);
}

TEST_F(IdentityTest, EveryProgramOfThePublisherMakesTheSameUuid)
{
    const std::pair<const char*, const char*> cases[] = {
        { "", "" },
        { "abc", "1b6eb100-0000-0000-0000-000000616263" },
        { "vt-abc", "1b6eb100-0000-0000-0000-000000616263" },
        { "abcdefghijklm", "1b6eb161-6263-6465-6667-68696a6b6c6d" },
        { "abcdefghijklmn", "97a54508-d92c-4a5d-46ba-d66f1253581f" },
    };
    for (const auto& [uid, uuid] : cases) {
        EXPECT_EQ(IDHelper::GenUUID(uid), uuid) << uid;
    }
    EXPECT_NE(IDHelper::GenUUID("x-abcdefghijklmn"), IDHelper::GenUUID("y-abcdefghijklmn"));
}

TEST(MaskedTest, OnlyTheEndOfASecretShows)
{
    EXPECT_EQ(Masked("abcdefgh"), "****efgh");
    EXPECT_EQ(Masked("abc"), "***");
    EXPECT_EQ(MaskedBody(R"({"uid":"me","token":"abcdefgh","more":{"adid":"12345678"}})"),
        R"({"uid":"me","token":"****efgh","more":{"adid":"****5678"}})");
    EXPECT_EQ(MaskedBody("abcdefgh"), "8 bytes");
}

TEST_F(IdentityTest, TheServicesConfigurationReplacesWhatItNames)
{
    TalvoSettings settings;
    settings.SupportEmail = "old";
    settings.ZPVSetting.usingUUID = true;
    settings.UpdateAppSettings("", "", "", "new", "", "", "", false, "cdn");
    EXPECT_EQ(settings.SupportEmail + settings.PriacyUrl + settings.CdnHost(), "oldnewcdn");
    EXPECT_FALSE(settings.UsingUUID());
    const std::string events[] = { "one,two", "iap_purchase,android,ios", "late,a,", "a,b,c,d" };
    settings.UpdateAdjustEvents(events);
    settings.UpdateAdjustEvents({});
    std::string read;
    for (const AdjustEvent& event : settings.AnalyticsSetting.adjustEventList) {
        read += event.EventName + "/" + event.AndroidToken + "/" + event.IOSToken + " ";
    }
    EXPECT_EQ(read, "iap_purchase/android/ios late/a/ a/b/c ");
}

} // namespace
} // namespace Talvo
