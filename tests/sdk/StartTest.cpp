#include "Game.h"
#include "engine/app/Clock.h"
#include "engine/net/Network.h"
#include "engine/storage/Preferences.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSDKModel.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "support/GameApp.h"

#include <algorithm>
#include <csignal>

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Talvo {
namespace {

/// The whole game, its SDK, and what the SDK logs of its start.
class SdkStartTest : public vistoro::test::GameApp {
protected:
    SdkStartTest()
    {
        listener = engine::Log::AddListener([this](const engine::LogLine& line) {
            const std::string tag = "[Talvo] #";
            const std::lock_guard lock(mutex);
            if (line.text.starts_with(tag)) {
                steps += line.text.substr(tag.size(), line.text.find(' ', tag.size()) - tag.size()) + " ";
            }
            all += line.text + "\n";
        });
    }
    ~SdkStartTest() override { engine::Log::RemoveListener(listener); }

    std::mutex mutex;
    std::string steps, all;

private:
    int listener = 0;
};

TEST_F(SdkStartTest, TheFirstScreenComesEquallyFastWhateverTheCloudDoes)
{
    struct Case {
        const char* name;
        const char* cloud;
        bool hasNetwork;
        const char* begin; ///< the steps up to the consent
        bool isReady;
    };
    const std::string atOnce = "1.1 1.2 1.3 ";
    const Case cases[] = {
        { "good", "{}", true, "3 3.5 4 4.1 4.2 4.3 4.6 5.1 ", true },
        { "failing", R"({ "isAvailable": false })", true, "3 3.5 4 4.1 4.2 4.3 4.6 5.1 ", false },
        { "silent", R"({ "isSilent": true })", true, "", false },
        { "no network", "{}", false, "3 3.5 4 4.1 4.2 4.3 4.6 5.1 ", true },
    };
    std::int64_t frames = 0;
    for (const Case& now : cases) {
        SCOPED_TRACE(now.name);
        WriteData("Outside/cloud.json", now.cloud);
        steps.clear();
        options.beforeFirstScene = [before = vistoro::GameOptions().beforeFirstScene, &now] {
            engine::Network::SetReachability(now.hasNetwork ? engine::Reachability::Local : engine::Reachability::None);
            before();
        };
        Start();
        ASSERT_TRUE(StepToHome());
        const std::int64_t needed = engine::Clock::Frame();
        frames = frames == 0 ? needed : frames;
        constexpr double Slack =
            20; // loads end in other frames on a busy machine; a cloud that is waited for costs hundreds
        EXPECT_NEAR(static_cast<double>(needed), static_cast<double>(frames), Slack);
        Step(60);
        std::string order = steps;
        if (const auto consent = order.find("4.5 "); consent != order.npos) {
            order.erase(consent, 4); // the consent's own line
        }
        EXPECT_EQ(order.substr(0, atOnce.size() + std::string_view(now.begin).size()), atOnce + now.begin);
        EXPECT_EQ(TalvoSDK::IsFirebaseReady(), now.isReady);
        EXPECT_EQ(TalvoSDK::IsServiceReady(), *now.begin != '\0');
        TakeComplaints();
    }
    const std::string secret = TalvoSDK::DeviceId();
    EXPECT_FALSE(secret.empty());
    EXPECT_EQ(all.find(secret), all.npos) << "it opens the player's account";
}

TEST_F(SdkStartTest, ACrashInTheFirstFrameIsReportedAtTheNextStart)
{
    WriteData("Outside/cloud.json", R"({ "isSilent": true })");
    Start();
    const pid_t program = fork();
    if (program == 0) {
        dup2(open("/dev/null", O_WRONLY), STDERR_FILENO); // the sanitizer's report
        raise(SIGSEGV);
        _exit(0);
    }
    waitpid(program, nullptr, 0);

    WriteData("Outside/cloud.json", "{}");
    Start();
    const auto isReported = [] {
        const auto& reports = LocalCloudBackend::Instance().crashReports.Entries();
        return std::ranges::any_of(reports, [](const engine::Json& report) { return report["fatal"].IsText(); });
    };
    EXPECT_TRUE(app->StepUntil(isReported));
    TakeComplaints();
}

class SdkModelTest : public engine::test::AppTest { };

TEST_F(SdkModelTest, KeepsWhatThePlayerHasReachedAndEachReceiptOnce)
{
    TalvoSDKModel& model = TalvoSDKModel::Instance();
    EXPECT_FALSE(model.IsIapUser());
    model.SetUserId("u1");
    model.SetBLevel(7);
    model.SetBLevel(5);
    EXPECT_TRUE(Complained("should not be less"));
    model.AddReceipt("r1", "noads", "p.noads");
    model.AddReceipt("r1", "noads", "p.noads");
    EXPECT_EQ(engine::Preferences::GetText("com.talvo.sdk.model.save"),
        R"({"uid":"u1","b_level":7,"b_play":0,"no_ads":false,"purchased":[)"
        R"({"productName":"noads","productId":"p.noads","receipt":"r1","appleProductIsRestored":false}]})");
    Restart();
    EXPECT_EQ(TalvoSDKModel::Instance().BLevel(), 7);
    EXPECT_TRUE(TalvoSDKModel::Instance().HasPurchasedProduct("r1"));

    engine::Preferences::SetText("com.talvo.sdk.model.save", "{");
    Restart();
    EXPECT_EQ(TalvoSDKModel::Instance().BLevel(), 0);
    EXPECT_TRUE(Complained("damaged"));
}

} // namespace
} // namespace Talvo
