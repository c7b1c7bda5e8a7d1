#include "engine/app/Clock.h"
#include "engine/device/Device.h"
#include "engine/json/Json.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSDKModel.h"
#include "sdk/TalvoSDKUtils.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "sdk/outside/LocalSocialNetwork.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "support/TestApp.h"

#include <thread>

namespace Talvo {
namespace {

/// What the game can ask of the SDK, without the game.
class FacadeTest : public engine::test::AppTest {
protected:
    void Start(TalvoSDKInitConfig config = {})
    {
        config.IAPEnabled = false;
        TalvoSDK::Init(std::move(config));
        Analytics::OnFirebaseInitCompleted();
        Told();
    }
    /// The events since the last call, each in a line with its parameters.
    std::string Told()
    {
        std::string lines;
        const auto& entries = LocalCloudBackend::Instance().analytics.Entries();
        for (; known < entries.size(); ++known) {
            if (entries[known].Find("event") != nullptr) {
                lines += entries[known]["event"].ToText();
                for (const auto& [name, value] : entries[known]["data"].Fields()) {
                    lines += value == engine::Json("") ? "" : " " + name + "=" + value.ToText();
                }
                lines += "\n";
            }
        }
        return lines;
    }

private:
    std::size_t known = 0;
};

TEST_F(FacadeTest, EachShortcutFillsInWhatItStandsFor)
{
    Start();
    const Currency coins { .name = "coin", .value = 30, .balance = 70 };
    const std::string thirty = "spend_virtual_currency virtual_currency_name=coin value=30 balance=70 ";
    struct Case {
        std::function<void()> tell;
        std::string told;
    };
    const Case cases[] = {
        { [&] { TalvoSDK::LogEarnVirtualCurrencyBySign(coins, { "hint" }); },
            "earn_virtual_currency virtual_currency_name=coin value=30 balance=70 item_name=sign item_category=reward "
            "scene=home_page\n"
            "earn_virtual_currency virtual_currency_name=hint value=1 balance=0 item_name=sign item_category=reward "
            "scene=home_page\n" },
        { [&] { TalvoSDK::LogEarnVirtualCurrencyByPaidAds({ .name = "coin", .scene = "end" }, { "hint" }); },
            "earn_virtual_currency virtual_currency_name=hint value=1 balance=0 item_name=ads item_category=bonus "
            "scene=end\n" },
        { [&] { TalvoSDK::LogEarnVirtualCurrencyByIGC(coins, "gem"); },
            "earn_virtual_currency virtual_currency_name=coin value=30 balance=70 item_name=gem item_category=igc "
            "scene=in_game\n" },
        { [&] { TalvoSDK::LogEarnPropByProp({ .name = "hint" }, "battery"); },
            "earn_virtual_currency virtual_currency_name=hint value=1 balance=0 item_name=battery item_category=igb "
            "scene=in_game\n" },
        { [&] {
             TalvoSDK::LogSpendVirtualCurrencyWithProps(coins, { "hint", "battery" });
         },
            thirty + "item_name=hint item_category=props\n" + thirty + "item_name=battery item_category=props\n" },
        { [&] { TalvoSDK::LogSpendPropWithProp(coins, "hint"); }, thirty + "item_name=hint item_category=prop\n" },
        { [&] { TalvoSDK::LogIAPClick("store", "month", "plan", "offer"); },
            "iap_clk item_category=store item_name=month:plan:offer product_id=month:plan:offer\n" },
        { [&] { TalvoSDK::LogIAPClick("store", "month", "plan"); },
            "iap_clk item_category=store item_name=month product_id=month\n" },
        { [&] { Analytics::TchRevEvent("tch_ad_rev_roas_001", { .value = 4.5, .orderType = "iap", .orderId = "7" }); },
            "tch_ad_rev_roas_001 ad_platform=MAX value=4.5 currency=USD order_type=iap order_id=7\n" },
        { [&] { TalvoSDK::LogTutorialImp(3); }, "tutorial_3_imp\n" },
        { [&] { TalvoSDK::LogNotiPermRationaleImp("page"); }, "noti_perm_rationale_imp item_category=page\n" },
        { [&] {
             TalvoSDK::LogHpPoints("spend", 2, 5, 3, { { "hp", 1 } });
         },
            "hp_points item_category=spend hp=1 hp_before=5 hp_after=3\n" },
    };
    for (const Case& now : cases) {
        now.tell();
        EXPECT_EQ(Told(), now.told);
    }
}

TEST_F(FacadeTest, TheSocialNetworkLearnsWhatWasSpentAndNobodyElseTwice)
{
    TalvoSDKInitConfig config;
    config.UseCustomConsent = true;
    Start(config);
    TalvoSDK::StartAdsWithCustomConsent(true, "test"); // else partners learn nothing
    Analytics::OnFBInitComplete();
    const auto& heard = LocalSocialNetwork::Instance().journal.Entries();
    const std::size_t before = heard.size();
    TalvoSDK::LogSpendVirtualCurrencyAsBoost({ .name = "coin", .value = 30, .itemName = "hint" });
    ASSERT_EQ(heard.size(), before + 2);
    EXPECT_EQ(heard.back().Print(),
        R"({"event":"fb_mobile_spent_credits","value":30.0,"data":{"fb_content_id":"hint","fb_content_type":"boost"}})");
    EXPECT_EQ(Told().find("fb_"), std::string::npos);
}

TEST_F(FacadeTest, APassedLevelCountsForThePlayerWhereTheGameWantsThat)
{
    TalvoSDK::LogLevelFail({ .id = 12 });
    EXPECT_TRUE(Complained("LogLevelEnd 12 :: Please call <TalvoSDK.Start()> first"));
    TalvoSDKInitConfig config;
    config.AutoRecordFinishedLevels = true;
    Start(config);
    TalvoSDK::LogLevelFail({ .id = 12 });
    EXPECT_EQ(Told(), "level_end level=12 item_category=main success=false result=fail duration=0\n");
    EXPECT_EQ(TalvoSDK::BPlay(), 0);
    TalvoSDK::LogLevelEnd({ .id = 12, .type = "MAIN" });
    TalvoSDK::LogLevelEnd({ .id = 20, .type = "bonus" });
    EXPECT_NE(Told().find("level_end_success_2 level=2\n"), std::string::npos);
    EXPECT_EQ(TalvoSDK::BLevel(), 12);
    EXPECT_EQ(TalvoSDK::BPlay(), 2);
}

TEST_F(FacadeTest, AFaultInTheGameDoesNotEndTheStart)
{
    engine::DeviceFacts& device = engine::Device::Facts();
    device.grantsPermissions = false;
    device.platformVersion = 32; // it allows notices to all who ask
    TalvoSDK::Callbacks().SDK.OnFirebaseReady.Add([](bool) { throw engine::Failure("the game's own"); });
    TalvoSDK::Callbacks().ConsentFlow.OnConsentResult.Add([](int) { throw engine::Failure("another"); });
    Start();
    EXPECT_TRUE(app->StepUntil(&TalvoSDK::IsServiceReady));
    EXPECT_TRUE(Complained("the game's own"));
    EXPECT_TRUE(app->StepUntil([] { return engine::Preferences::GetText("SavedNotiPermStatus") == "granted"; }));
    EXPECT_TRUE(Complained("another"));
    TakeComplaints();
}

struct Section {
    static void Describe(engine::Type<Section>& type)
    {
        type.Field("enable", &Section::enable);
        type.Field("count", &Section::count);
    }
    bool enable = false;
    int count = 3;
};

TEST_F(FacadeTest, ADamagedSectionLeavesTheGameAsItWasMade)
{
    TalvoSDK::RegisterRemoteConfig("good", R"({ "enable": true, "count": 5 })");
    EXPECT_EQ(TalvoSDK::GetRemoteConfig<Section>("good").count, 5);
    TalvoSDK::RegisterRemoteConfig("bad", R"({ "enable": true, "count": "many" })");
    EXPECT_FALSE(TalvoSDK::GetRemoteConfig<Section>("bad").enable) << "half of it would be worse than none";
    EXPECT_TRUE(Complained("'bad' is damaged"));
}

struct Counter : IUpdater {
    UpdaterState State() const override { return state; }
    void Start() override { state = UpdaterState::Running; }
    void OnUpdate() override
    {
        ++count;
        if (next != nullptr) {
            TalvoSDK::RegisterUpdater(std::exchange(next, nullptr));
        }
    }
    UpdaterState state = UpdaterState::Prepare;
    int count = 0;
    std::shared_ptr<Counter> next;
};

TEST_F(FacadeTest, UpdatersHaveTheirShareOfEveryFrameUntilTheyEnd)
{
    const auto first = std::make_shared<Counter>(), second = std::make_shared<Counter>();
    first->next = second;
    TalvoSDK::RegisterUpdater(first);
    Step(3);
    EXPECT_EQ(first->count, 3);
    EXPECT_EQ(second->count, 3) << "begun in the frame that registered it";
    first->state = UpdaterState::Kill;
    second->state = UpdaterState::Pause;
    Step();
    first->state = second->state = UpdaterState::Running;
    Step();
    EXPECT_EQ(first->count, 3) << "dead is dead";
    EXPECT_EQ(second->count, 4);
    TalvoSDK::RemoveUpdater(second);
    Step();
    TalvoSDK::RegisterUpdater(second); // after all have gone
    Step();
    EXPECT_EQ(second->count, 5);
}

TEST_F(FacadeTest, WorkOfOtherThreadsIsDoneWithinOneFrame)
{
    const auto handler = std::make_shared<ThreadHandler>();
    std::string done;
    handler->AddAction({});
    handler->AddAction([&] {
        handler->AddAction([&] { done += "2"; });
        throw engine::Failure("the first one");
    });
    std::thread([&] { handler->AddAction([&] { done += "1"; }); }).join();
    TalvoSDK::AddUpdater(handler);
    Step();
    EXPECT_EQ(done, "") << "not started yet";
    handler->Start();
    Step();
    EXPECT_EQ(done, "12");
    EXPECT_TRUE(Complained("the first one"));
}

TEST_F(FacadeTest, AColourFromTheOutsideIsReadAsFarAsItIsOne)
{
    const std::pair<const char*, engine::Color> cases[] = { { "#ff000000", { 1, 0, 0, 0 } },
        { "00FF00", { 0, 1, 0, 1 } }, { "#ff00", { 0, 0, 0, 0 } }, { "", { 0, 0, 0, 0 } },
        { "#ffnono", { 1, 0, 0, 1 } } };
    for (const auto& [text, color] : cases) {
        EXPECT_EQ(TalvoSDKUtils::HexToColor(text), color) << text;
    }
}

TEST_F(FacadeTest, AGuardedCallEndsInOrder)
{
    std::string steps;
    const auto fail = [&] { throw engine::Failure("first"); };
    const auto failAgain = [&](const std::exception_ptr& failure) {
        steps += engine::DescribeFailure(failure).substr(0, 5);
        throw engine::Failure("second");
    };
    EXPECT_THROW(TalvoSDK::Try(fail, failAgain, [&] { steps += " last"; }), engine::Failure);
    EXPECT_EQ(steps, "first last");
    TalvoSDK::Try({}, {}, [&] { steps += " never"; });
    EXPECT_EQ(steps, "first last");
    EXPECT_TRUE(Complained("first"));
}

} // namespace
} // namespace Talvo
