#include "core/ViewMgr.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "progression/chest/ChestRewardView.h"
#include "sdk/ZPVConfig.h"
#include "sdk/facade/AnalyticsFacade.h"
#include "sdk/outside/LocalAnalyticsAgent.h"
#include "sdk/outside/LocalAttribution.h"
#include "sdk/outside/LocalSocialNetwork.h"
#include "sdk/runtime/consent/TalvoConsent.h"
#include "sdk/runtime/identity/AdjustService.h"
#include "store/ads/ConsentView.h"
#include "support/GameApp.h"

using namespace vistoro;

namespace {

/// What partners of the publisher hear, before and after the player has answered.
class ConsentTest : public vistoro::test::GameApp {
protected:
    static std::string Lines(const Talvo::Journal& journal)
    {
        std::string lines;
        for (const engine::Json& entry : journal.Entries()) {
            lines += entry.Print() + "\n";
        }
        return lines;
    }
    static std::string Social() { return Lines(Talvo::LocalSocialNetwork::Instance().journal); }
    static std::string Attribution() { return Lines(Talvo::LocalAttribution::Instance().journal); }

    /// Time for everything that starts by itself, with something to tell.
    void Play()
    {
        Talvo::AnalyticsFacade::LogEvent("level_up", { { "level", 2 } });
        Talvo::AdjustService::Instance().TrackADRevenue(0.5, "USD", "network", "unit", "placement");
        app->StepUntil([] { return false; }, 12);
    }
    void Answer(const char* button)
    {
        const auto view = ViewMgr::Instance()->GetView<ConsentView>();
        view->GetObject().Find(std::string("Window/Buttons/") + button)->GetComponent<engine::Button>()->Press();
    }
    void BeginWithTheQuestion()
    {
        asksForConsent = true;
        Start();
        ASSERT_TRUE(
            app->StepUntil([] { return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<ConsentView>(); }));
        Step(60); // the attribution service could have started
        Play();
        EXPECT_EQ(Social(), Silence);
        EXPECT_EQ(Attribution(), "");
        EXPECT_EQ(Talvo::ZPVConfig::GOOGLE_ADID(), "");
    }

    static constexpr const char* Silence = "{\"logsByItself\":false}\n{\"collectsAdvertiserId\":false}\n";
};

} // namespace

TEST_F(ConsentTest, ANoKeepsPartnersFromThePlayerAndTheGameAsItIs)
{
    BeginWithTheQuestion();
    Answer("Refuse");
    Play();
    for (const bool isNextRun : { false, true }) {
        SCOPED_TRACE(isNextRun);
        EXPECT_EQ(Social(), Silence);
        EXPECT_EQ(Attribution(),
            R"({"partner":"google_dma","options":{"eea":"1","ad_personalization":"0","ad_user_data":"0"}})"
            "\n");
        EXPECT_EQ(Talvo::ZPVConfig::GOOGLE_ADID(), "");
        EXPECT_EQ(Talvo::ZPVConfig::ADJUST_DEVICE_ID(), "not_set");
        const std::string publisher = Lines(Talvo::LocalAnalyticsAgent::Instance().journal);
        EXPECT_NE(publisher.find("\"level_up\""), publisher.npos) << "the publisher's own service runs the game";
        EXPECT_EQ(publisher.find("\"ad_id\""), publisher.npos);
        EXPECT_EQ(publisher.find(Talvo::ZPVConfig::ZPV_DEVICE_ID()), publisher.npos) << "it opens the account";
        if (!isNextRun) {
            Talvo::ZPVConfig::Set_GOOGLE_ADID("of an earlier yes");
            Start();
            ASSERT_TRUE(StepToHome());
            Play();
        }
    }
}

TEST_F(ConsentTest, AYesTellsPartnersWhatHasWaitedInItsOrder)
{
    BeginWithTheQuestion();
    Answer("Allow");
    Play();
    const std::string social = Social(), attribution = Attribution();
    EXPECT_TRUE(social.starts_with(std::string(Silence) + "{\"active\":true}\n{\"collectsAdvertiserId\":true}\n"))
        << social;
    std::size_t count = 0;
    for (std::size_t at = social.find("\"level_up\""); at != social.npos; at = social.find("\"level_up\"", at + 1)) {
        ++count;
    }
    EXPECT_EQ(count, 2u);
    EXPECT_LT(attribution.find("\"start\""), attribution.find("\"adRevenue\"")) << attribution;
    EXPECT_NE(attribution.find("\"adRevenue\""), attribution.npos);
    EXPECT_EQ(attribution.find(Talvo::ZPVConfig::ZPV_DEVICE_ID()), attribution.npos) << "it opens the account";
    EXPECT_NE(Talvo::ZPVConfig::GOOGLE_ADID(), "");
    EXPECT_NE(Talvo::ZPVConfig::ADJUST_DEVICE_ID(), "not_set");
}

TEST_F(ConsentTest, ALevelThatOpensMeanwhileDoesNotCostTheQuestion)
{
    asksForConsent = true;
    Start();
    ASSERT_TRUE(app->StepUntil(&Talvo::TalvoConsent::IsAsking));
    ViewMgr::Instance()->ForgetLoading();
    Step(30);
    EXPECT_TRUE(ViewMgr::Instance()->IsViewShow<ConsentView>());
}

TEST_F(ConsentTest, AChestThatOpensMeanwhileLeavesTheQuestionInFront)
{
    BeginWithTheQuestion();
    ViewMgr::Instance()->ShowView<ChestNoBgView>({ .data = ViewDatas::Of(ChestReward { 0, 1, 12 }), .isSync = true });
    Step(60);
    const engine::Ref<ConsentView> question = ViewMgr::Instance()->GetView<ConsentView>();
    engine::Touches::ScriptTap(engine::Camera::Interface()->WorldToScreen(
        question->GetObject().Find("Window/Buttons/Allow")->GetTransform().Position()));
    Step(60);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ConsentView>());
}

TEST_F(ConsentTest, TheFirstPictureOpensAfterTheAnswer)
{
    isNewPlayer = asksForConsent = true;
    Start();
    ASSERT_TRUE(app->StepUntil(&Talvo::TalvoConsent::IsAsking));
    Step(120);
    EXPECT_FALSE(LevelManager::Instance()->ActiveLevelViewBase());
    Answer("Allow");
    EXPECT_TRUE(app->StepUntil([] { return static_cast<bool>(LevelManager::Instance()->ActiveLevelViewBase()); }));
}
