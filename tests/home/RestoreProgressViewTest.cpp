#include "home/RestoreProgressView.h"

#include "core/ViewMgr.h"
#include "core/WaitLoadingView.h"
#include "data/PlayerDataMgr.h"
#include "engine/net/Network.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "home/BackgroundView.h"
#include "home/RestoreProgressManager.h"
#include "home/challenges/ChallengeTypeItem.h"
#include "home/events/EventsItem.h"
#include "hud/LevelPauseView.h"
#include "level/LevelManager.h"
#include "sdk/TalvoSettings.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "store/SubscriptionRewards.h"
#include "support/GameApp.h"

#include <fstream>
#include <sstream>

using namespace vistoro;
using Talvo::LocalCloudBackend;

namespace {

class RestoreProgressViewTest : public vistoro::test::GameApp {
protected:
    static bool IsOffered()
    {
        return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<RestoreProgressView>();
    }
    template <class View = RestoreProgressView> static void Press(std::string_view name)
    {
        const engine::Ref<ViewBase> view = ViewMgr::Instance()->GetView<View>();
        for (const auto& button : view->GetObject().FindComponents<engine::Button>()) {
            if (button->GetObject().Name() == name) {
                button->Press();
            }
        }
    }
};

} // namespace

TEST_F(RestoreProgressViewTest, AFreshInstallIsOfferedTheOldProgressOnce)
{
    // There are newer level lists, but nobody answers there.
    WriteData("Outside/cloud.json", R"({ "userId": "me", "remoteValues": {
        "zq_cdn_config": "{\"main\":\"http://127.0.0.1:1/\",\"fallback\":\"http://127.0.0.1:1/\"}",
        "zq_types_level_config_v3100": "{\"normal\":\"normal?generation=2\"}" } })");
    Start();
    LocalCloudBackend::Instance().WriteDocument("zq_users", LocalCloudBackend::Instance().settings.userId,
        engine::Json::Parse(
            R"({ "coin": 500, "main_level": 1, "c_balloon": 2, "map_info": { "hawaii": { "mainPass": 2 } } })"),
        {});
    ASSERT_TRUE(StepToHome());
    ASSERT_TRUE(app->StepUntil(&IsOffered, 20));
    Step(30);
    const auto areEventsOpen = [] {
        const auto home = ViewMgr::Instance()->GetView<BackgroundView>();
        return home->GetObject().FindComponent<EventsItem>(true)->GetObject().IsActive();
    };
    EXPECT_FALSE(areEventsOpen());
    engine::Network::SetReachability(engine::Reachability::None);
    RestoreProgressManager::OnRestoreProgressBtnClick();
    EXPECT_TRUE(app->StepUntil([] { return !ViewMgr::Instance()->IsViewShow<WaitLoadingView>(); }, 2))
        << "no list can come";
    engine::Network::SetReachability({});
    Press("Restore");
    EXPECT_TRUE(app->StepUntil([] { return PlayerDataMgr::Instance().Coin() == 500; }, 30));
    EXPECT_TRUE(areEventsOpen());
    const auto balloons =
        ViewMgr::Instance()->GetView<BackgroundView>()->GetObject().FindComponent<ChallengeTypeItem>(true);
    EXPECT_EQ(balloons->GetObject().Find("Schedule")->GetComponent<engine::Label>()->Text(), "2 / 10");
    std::stringstream onDisk; // before the offer is forgotten
    onDisk << std::ifstream(dataFolder / "PlayerData/Data.json").rdbuf();
    EXPECT_EQ(engine::Json::Parse(onDisk.str())["Coin"], engine::Json(500));
    EXPECT_EQ(PlayerDataMgr::Instance().GetMainLevel(), 2);
    EXPECT_FALSE(IsOffered());

    // Poor again, yet asked once already.
    PlayerDataMgr::Instance().ChangeTogether([](PlayerData& player) { player = PlayerData(); });
    Start();
    ASSERT_TRUE(StepToHome());
    EXPECT_FALSE(app->StepUntil(&IsOffered, 3));
    EXPECT_FALSE(TakeFaults().empty()) << "nobody has answered";
}

/// Who has a new phone may look for "Restore progress" before anything else.
TEST_F(RestoreProgressViewTest, WhoAsksBeforeTheSignInHasEndedGetsTheOldProgressAfterIt)
{
    WriteData("Outside/cloud.json", R"({ "isRefusing": true })");
    Start();
    ASSERT_TRUE(StepToHome());
    std::string& service = Talvo::TalvoSettings::Instance().ZPVSetting.serviceUrl;
    const std::string address = std::exchange(service, {});
    RestoreProgressManager::OnRestoreProgressBtnClick();
    EXPECT_TRUE(app->StepUntil([] { return !ViewMgr::Instance()->IsViewShow<WaitLoadingView>(); }, 2))
        << "nobody signs in without a service";
    service = address;
    RestoreProgressManager::OnRestoreProgressBtnClick();
    Step(60);
    LocalCloudBackend& cloud = LocalCloudBackend::Instance();
    ASSERT_FALSE(cloud.CurrentUser());
    cloud.settings.isRefusing = false;
    cloud.WriteDocument("zq_users", "me", engine::Json::Parse(R"({ "coin": 500 })"), {});
    cloud.settings.userId = "me";
    EXPECT_TRUE(app->StepUntil([] { return PlayerDataMgr::Instance().Coin() == 500; }, 5));
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<WaitLoadingView>());
    EXPECT_FALSE(TakeFaults().empty()) << "the sign-in was refused";
}

/// A call can end the game, or a cloud fail that has just answered.
TEST_F(RestoreProgressViewTest, TheOldProgressIsOfferedUntilThePlayerHasAnsweredAndHasIt)
{
    WriteData("Outside/cloud.json", R"({ "userId": "me" })");
    const auto isOfferedAtStart = [this] {
        Start();
        LocalCloudBackend::Instance().WriteDocument("zq_users", "me",
            engine::Json::Parse(R"({ "coin": 500, "main_level": 1, "map_info": { "hawaii": { "mainPass": 2 } } })"),
            {});
        EXPECT_TRUE(StepToHome());
        const bool isOffered = app->StepUntil(&IsOffered, 5);
        Step(30);
        return isOffered;
    };
    EXPECT_TRUE(isOfferedAtStart());
    EXPECT_TRUE(isOfferedAtStart()) << "the game has ended before an answer";
    LocalCloudBackend::Instance().settings.isRefusing = true;
    Press("Restore");
    Step(60);
    LocalCloudBackend::Instance().settings.isRefusing = false;
    EXPECT_TRUE(isOfferedAtStart()) << "the progress didn't come";
    Press("Close");
    EXPECT_FALSE(isOfferedAtStart());
    EXPECT_FALSE(TakeFaults().empty());
}

/// Today's coins open before the cloud has answered. The offer has its turn all the same, and comes before them then:
/// the coins of the old progress take the place of today's.
TEST_F(RestoreProgressViewTest, ASubscriberWithANewPhoneIsOfferedTheOldProgress)
{
    WriteData("Outside/cloud.json", R"({ "userId": "me", "answerSeconds": 2 })");
    WriteData("Outside/purchases.json",
        R"([{ "productId": "zq.a.iap.subscription2.499", "transactionId": "1", "expires": 4000000000, "isConfirmed": true }])");
    Start();
    LocalCloudBackend::Instance().WriteDocument("zq_users", "me",
        engine::Json::Parse(R"({ "main_level": 1, "map_info": { "hawaii": { "mainPass": 2 } } })"), {});
    const auto areCoinsShown = [] { return ViewMgr::Instance()->IsViewShow<SubscriptionCoinPopupView>(); };
    ASSERT_TRUE(StepToHome());
    ASSERT_TRUE(app->StepUntil(areCoinsShown, 5));
    EXPECT_FALSE(app->StepUntil(&IsOffered, 10));
    ViewMgr::Instance()->CloseView<SubscriptionCoinPopupView>(); // without taking them
    EXPECT_TRUE(app->StepUntil(&IsOffered, 5));
    EXPECT_FALSE(areCoinsShown());
    Step(60);
    Press("Close");
    EXPECT_TRUE(app->StepUntil(areCoinsShown, 5));
}

/// The cloud is asked while the first picture opens. A network that fails there has another chance at home.
TEST_F(RestoreProgressViewTest, WhoHasNoNetworkInTheFirstPictureIsOfferedTheOldProgressAtHome)
{
    WriteData("GameGlobalData/LocalData.json", R"({ "_havePassedNoviceGuidance": true })");
    WriteData("Outside/cloud.json", R"({ "userId": "me" })");
    Start();
    LocalCloudBackend& cloud = LocalCloudBackend::Instance();
    cloud.WriteDocument("zq_users", "me",
        engine::Json::Parse(R"({ "main_level": 1, "map_info": { "hawaii": { "mainPass": 2 } } })"), {});
    cloud.settings.isRefusing = true;
    const auto isPlaying = [] {
        return LevelManager::InstanceExists() && LevelManager::LoadType() == LevelManager::ELoadType::Loaded;
    };
    ASSERT_TRUE(app->StepUntil(isPlaying, 30));
    Step(60);
    cloud.settings.isRefusing = false;
    EXPECT_FALSE(TakeFaults().empty());
    ViewMgr::Instance()->ShowView<LevelPauseView>();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<LevelPauseView>(); }));
    Step(60);
    Press<LevelPauseView>("Quit");
    EXPECT_TRUE(app->StepUntil(&IsOffered, 20));
}
