#include "core/CoreEvents.h"
#include "core/DialogView.h"
#include "core/EventMgr.h"
#include "core/FullScreenButtonUIView.h"
#include "core/TipView.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/ui/CanvasGroup.h"
#include "support/GameViews.h"

namespace vistoro {
namespace {

class DialogsTest : public test::ViewsTest {
protected:
    template <class T> std::string TextOf(std::string_view name) const
    {
        for (const auto& label : views->GetView<T>()->GetObject().template FindComponents<engine::Label>()) {
            if (label->GetObject().Name() == name) {
                return label->Text();
            }
        }
        return "no such label";
    }
};

TEST_F(DialogsTest, ADialogAnswersOnce)
{
    std::string answers;
    const auto ask = [&] {
        DialogUtil::ShowDialog(
            "exit_level", "game_quit", [&] { answers += 'y'; }, [&] { answers += 'n'; });
        return WaitFor<DialogView>();
    };
    Press(ask(), "Yes");
    Press(ask(), "No");
    ask();
    PressBack();
    EXPECT_EQ(answers, "ynn");
    EXPECT_FALSE(views->IsViewShow<DialogView>());

    DialogUtil::ShowDialog("exit_level", "game_quit", {});
    Press(WaitFor<DialogView>(), "Yes");
    EXPECT_FALSE(views->IsViewShow<DialogView>());
}

TEST_F(DialogsTest, AnOpenDialogFollowsTheLanguage)
{
    DialogUtil::ShowDialog("exit_level", "game_quit", {});
    WaitFor<DialogView>();
    const std::string english = TextOf<DialogView>("Text");
    engine::Texts::SetLanguage("zh-CN");
    EventMgr::Instance().Raise(EventChangeLanguage());
    EXPECT_NE(TextOf<DialogView>("Text"), english);
    EXPECT_EQ(TextOf<DialogView>("Text"), engine::Texts::Get("game_quit"));
}

TEST_F(DialogsTest, WhatAWindowHoldsAppearsTogetherWithIt)
{
    const auto rules = engine::Instantiate(engine::Assets::LoadNow<engine::Template>("Widgets/RuleDialog"));
    const auto ribbon = rules->Find("Window/Ribbon");
    Step();
    EXPECT_LT(engine::CanvasGroup::StateOf(*ribbon).alpha, 0.5f);
    Step(60);
    EXPECT_EQ(engine::CanvasGroup::StateOf(*ribbon).alpha, 1);
}

TEST_F(DialogsTest, ATipStaysItsTimeWhateverFollows)
{
    TipUtil::ShowTip("first");
    WaitFor<TipView>();
    Step(1, 1);
    TipUtil::ShowTip("second");
    EXPECT_EQ(TextOf<TipView>("Text"), "first");
    EXPECT_FALSE(ViewMgr::GetTopView()); // no screen, no back key
    Step(1, 0.6);
    EXPECT_FALSE(views->IsViewShow<TipView>());
    TipUtil::ShowTip("third");
    EXPECT_EQ(TextOf<TipView>("Text"), "third");
    EXPECT_TRUE(views->IsViewShow<TipView>());
}

TEST_F(DialogsTest, ATipLeavesTheNotchFree)
{
    engine::Device::Facts().safeArea = { 0, 0, 1, 0.9f };
    TipUtil::ShowTip("read me");
    const auto tip = WaitFor<TipView>();
    Step(30); // it has slid in
    const auto strip = engine::RectTransform::Of(tip->GetObject().Find("Strip"));
    EXPECT_LE(strip->BoundsThrough(engine::Camera::Interface()->ToScreen()).Top(), engine::Screen::SafeArea().Top());
}

TEST_F(DialogsTest, TheNextTouchRunsAllActionsEvenWhenOneFails)
{
    std::string calls;
    FullScreenButtonUIView::SetFullScreenClickEvent([] { throw engine::InvalidOperation("broken"); });
    FullScreenButtonUIView::SetFullScreenClickEvent([&] { calls += 'b'; });
    WaitFor<FullScreenButtonUIView>();
    Step();
    engine::Touches::ScriptDown({ 10, 10 });
    Step();
    engine::Touches::ScriptUp();
    Step();
    EXPECT_EQ(calls, "b");
    EXPECT_FALSE(views->IsViewShow<FullScreenButtonUIView>());
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(DialogsTest, WhoeverGotATouchMayAskForTheNext)
{
    int touches = 0;
    const auto touch = [&] {
        engine::Touches::ScriptDown({ 10, 10 });
        Step();
        engine::Touches::ScriptUp();
        Step();
    };
    FullScreenButtonUIView::SetFullScreenClickEvent([&] {
        ++touches;
        FullScreenButtonUIView::SetFullScreenClickEvent([&] { ++touches; });
    });
    WaitFor<FullScreenButtonUIView>();
    Step();
    touch();
    EXPECT_EQ(touches, 1);
    touch();
    EXPECT_EQ(touches, 2);
    EXPECT_FALSE(views->IsViewShow<FullScreenButtonUIView>());
}

} // namespace
} // namespace vistoro
