#include "home/settings/SettingView.h"

#include "core/MusicManager.h"
#include "core/TipView.h"
#include "data/PlayerDataMgr.h"
#include "data/SROptions.h"
#include "engine/app/Clock.h"
#include "engine/console/OptionsConsole.h"
#include "engine/device/Browser.h"
#include "engine/device/Device.h"
#include "engine/input/TextEntry.h"
#include "engine/text/Label.h"
#include "engine/ui/Toggle.h"
#include "home/settings/LikeVistoroPopupView.h"
#include "level/QueueTaskManager.h"
#include "rating/MailTemplate.h"
#include "sdk/TalvoSettings.h"
#include "support/GameViews.h"
#include "widgets/SoundSwitches.h"

#include <algorithm>

namespace vistoro {
namespace {

class SettingViewTest : public test::ViewsTest {
protected:
    ~SettingViewTest() override { TakeComplaints(); } // the services that would listen aren't up

    /// The player leaves the game for so long.
    void Leave(double seconds)
    {
        app->SetFocus(false);
        Step(1, seconds);
        app->SetFocus(true);
        Step();
    }
};

TEST_F(SettingViewTest, SwitchesActAtOnceAndShowHowThingsStand)
{
    MusicManager::Instance()->SetEffectMute(true);
    const auto view = Show<SettingView>();
    const auto toggle = [&](const char* name) {
        return view->GetObject().FindComponent<SoundSwitches>()->GetObject().Find(name)->GetComponent<engine::Toggle>();
    };
    EXPECT_TRUE(toggle("Music/MusicSwitch")->IsOn());
    EXPECT_FALSE(toggle("Sound/SoundSwitch")->IsOn());
    toggle("Music/MusicSwitch")->SetOn(false);
    EXPECT_TRUE(MusicManager::Instance()->isMusicMute);
}

TEST_F(SettingViewTest, DevelopersTapTenTimesAndKnowTheCode)
{
    Draw({ 270, 480 });
    MakeViews();
    const auto tap = [this](int times) {
        for (int i = 0; i < times; ++i) {
            Press(views->GetView<SettingView>(), "Info");
        }
    };
    const auto type = [this](std::string_view code) {
        for (const char digit : code) {
            engine::TextEntry::ScriptType(std::string(1, digit));
            Step(2);
        }
    };
    const auto open = [this] {
        Show<SettingView>();
        Step(60); // it takes touches once it has slid in
    };
    open();
    tap(9);
    views->GetView<SettingView>()->CloseSelf();
    Step(60);
    open(); // the count begins anew
    tap(9);
    EXPECT_FALSE(engine::OptionsConsole::IsVisible());
    tap(1);
    ASSERT_TRUE(engine::OptionsConsole::IsVisible());
    const std::string& code = Talvo::TalvoSettings::Instance().ConsoleSetting.EntryCode;
    type(std::string(code.size(), '1'));
    EXPECT_FALSE(SROptions::IsOpenCheat());
    type(code);
    EXPECT_TRUE(SROptions::IsOpenCheat());
}

TEST_F(SettingViewTest, WithoutAMailProgramThePlayerLearnsWhereToWriteTo)
{
    engine::Device::Facts().opensAddresses = false;
    Show<SettingView>();
    Step(30);
    MailTemplate::SendSettingContactUsMail();
    const auto tip = WaitFor<TipView>();
    EXPECT_NE(tip->GetObject().FindComponent<engine::Label>()->Text().find('@'), std::string::npos);
}

TEST_F(SettingViewTest, TheFirstRealVisitToTheSocialPageBringsCoinsOnce)
{
    engine::Calendar::Set({ 2026, 5, 1, 12 });
    const int coins = PlayerDataMgr::Instance().Coin();
    const auto popup = Show<LikeVistoroPopupView>();
    Step(30);
    Leave(5);
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), coins) << "the player went somewhere else";

    engine::Device::Facts().opensAddresses = false;
    Press(popup, "Like");
    Leave(5);
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), coins) << "the page has never opened";

    engine::Device::Facts().opensAddresses = true;
    Press(popup, "Like");
    EXPECT_EQ(engine::Browser::Opened().back(), "https://vistoro.example/community");
    Leave(0.5);
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), coins) << "a glance is no visit";

    Press(popup, "Like");
    Leave(1.5);
    const auto award = WaitFor<LikeVistoroAwardView>();
    const auto popupsWait = [] { return QueueTaskManager::Instance().IsLocked(QueueTaskScenesType::MainEffect); };
    EXPECT_TRUE(popupsWait()) << "the next map's page would find itself behind the gift";
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), coins + 10);
    EXPECT_FALSE(LikeVistoroPopupView::IsReady());
    Step(40);
    Press(award, "Claim");
    Step(40);
    EXPECT_FALSE(popupsWait());
    const auto settings = Show<SettingView>();
    const auto texts = settings->GetObject().FindComponents<engine::Label>();
    EXPECT_TRUE(std::ranges::any_of(texts, [](const auto& text) { return text->Text() == "See what’s new"; }));
    EXPECT_FALSE(views->IsViewShow<LikeVistoroPopupView>());
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), coins + 10);
}

} // namespace
} // namespace vistoro
