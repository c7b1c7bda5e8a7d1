#include "core/CoreEvents.h"
#include "core/DialogView.h"
#include "core/EventMgr.h"
#include "core/FullScreenButtonUIView.h"
#include "core/NoWifiPopupView.h"
#include "core/ViewAttribute.h"
#include "core/ViewVeil.h"
#include "core/WaitLoadingView.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "level/LoadingView.h"
#include "modes/challenge/ChallengeDescriptionView.h"
#include "store/ads/ConsentView.h"
#include "support/GameViews.h"

namespace vistoro {
namespace {

/// Its template is another view's, or missing, or none of a view at all.
template <int Number> class BrokenView : public WaitLoadingView {
public:
    static void Describe(engine::Type<BrokenView>& type)
    {
        type.template Base<WaitLoadingView>();
        type.Attribute(ViewAttribute(Number == 0 ? "Views/Missing" : "Widgets/Panel"));
    }
};

/// Comes and goes the way it is told.
class MovingView : public ViewBase {
public:
    static void Describe(engine::Type<MovingView>& type) { type.Base<ViewBase>(); }

    std::string ClassName() const override { return "moving"; }
    std::string ViewName() const override { return "moving"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return show; }
    EViewClose ViewClose() const override { return close; }
    bool DontDestroy() const override { return isKept; }
    void OnInitView() override { ++inits; }
    void OnShow(const ViewDatas&) override
    {
        ++shows;
        FailIfTold();
        if (leaves) {
            CloseSelf();
        }
    }
    void OnClose() override { FailIfTold(); }
    void FailIfTold() const
    {
        if (fails) {
            throw engine::InvalidOperation("broken hook");
        }
    }

    EViewShow show = EViewShow::Fade;
    EViewClose close = EViewClose::Fade;
    int inits = 0, shows = 0;
    bool isKept = true, fails = false, leaves = false;
};

const ViewDatas Question = ViewDatas::Of("exit_level", "game_quit");

class ViewMgrTest : public test::ViewsTest {
protected:
    engine::Ref<MovingView> MakeMoving()
    {
        const auto object = engine::Object::Create("Moving", &views->LayerRoot(EViewLayer::PopLayer)->GetObject());
        const auto view = object->AddComponent<MovingView>();
        view->InitView();
        return view;
    }
    engine::Ref<MovingView> MakeWindow(const char* background = "Widgets/Dim")
    {
        const auto view = MakeMoving();
        engine::Instantiate(engine::Assets::LoadNow<engine::Template>(background), &view->GetObject());
        view->show = EViewShow::None;
        view->close = EViewClose::None;
        view->isKept = false;
        return view;
    }
    /// What all windows together leave of the light behind them.
    static float Light()
    {
        float light = 1;
        for (const auto& veil : engine::Scenes::FindComponents<ViewVeil>()) {
            light *= 1
                - engine::CanvasGroup::StateOf(veil->GetObject()).alpha * veil->GetComponent<engine::Image>()->Alpha();
        }
        return light;
    }
};

TEST_F(ViewMgrTest, PreLoadedViewsWaitForTheirFirstUse)
{
    views->InitViewMgr(true);
    EXPECT_FALSE(views->IsCacheFinish());
    EXPECT_TRUE(app->StepUntil([&] { return views->IsCacheFinish(); }));
    TakeComplaints(); // "view cache finish!!!"
    EXPECT_TRUE(views->LoadedViewDict().empty());
    int calls = 0;
    views->ShowView<DialogView>({ .data = Question, .opened = [&](const auto&) { ++calls; } });
    EXPECT_EQ(calls, 1); // no load, no delay
}

TEST_F(ViewMgrTest, RequestsDuringALoadShareIt)
{
    std::string order;
    views->ShowView<NoWifiPopupView>({ .opened = [&](const auto&) { order += 'a'; } });
    views->ShowView<NoWifiPopupView>({ .opened = [&](const auto&) { order += 'b'; } });
    EXPECT_TRUE(views->ViewIsLoading(engine::TypeOf<NoWifiPopupView>()));
    ASSERT_TRUE(app->StepUntil([&] { return order.size() == 2; }));
    EXPECT_EQ(order, "ab");
    EXPECT_EQ(engine::Scenes::FindComponents<NoWifiPopupView>(true).size(), 1u);
}

TEST_F(ViewMgrTest, ABrokenViewEndsItsRequestAndNothingElse)
{
    std::string calls;
    views->ShowView<BrokenView<0>>({ .opened = [&](const auto&) { calls += "open"; },
        .closed = [&] { calls += "close"; },
        .failed = [&] { calls += "failed "; } });
    views->ShowView<BrokenView<1>>({ .closed = [&] { calls += "closed"; } });
    ASSERT_TRUE(app->StepUntil([&] { return calls.size() > 10; }));
    EXPECT_EQ(calls, "failed closed");
    EXPECT_GE(TakeComplaints().size(), 2u);
    EXPECT_FALSE(views->ViewIsLoading(engine::TypeOf<BrokenView<0>>()));
}

TEST_F(ViewMgrTest, AViewThatCannotBePreLoadedHoldsNobodyUp)
{
    engine::TypeRegistry::Register<BrokenView<0>>();
    auto& attribute = const_cast<ViewAttribute&>(*engine::TypeOf<BrokenView<0>>().FindAttribute<ViewAttribute>());
    attribute.IsPreCache = true;
    views->InitViewMgr(true);
    EXPECT_FALSE(views->IsCacheFinish());
    EXPECT_TRUE(app->StepUntil([&] { return views->IsCacheFinish(); }));
    attribute.IsPreCache = false;
    EXPECT_GE(TakeComplaints().size(), 2u);
}

TEST_F(ViewMgrTest, TheDarkBehindWindowsNeverBlinks)
{
    const auto darkness = [] {
        float light = 1;
        for (const auto& veil : engine::Scenes::FindComponents<ViewVeil>()) {
            light *= 1 - engine::CanvasGroup::StateOf(veil->GetObject()).alpha;
        }
        return 1 - light;
    };
    const auto first = Show<DialogView>(Question);
    EXPECT_LT(darkness(), 0.5f);
    Step(30);
    EXPECT_FLOAT_EQ(darkness(), 1);
    first->CloseSelf();
    Step(3);
    EXPECT_FALSE(first);
    EXPECT_GT(darkness(), 0.5f);
    EXPECT_LT(darkness(), 1);

    const float before = darkness();
    const auto second = Show<NoWifiPopupView>();
    EXPECT_GE(darkness(), before - 0.2f);
    Step(60);
    EXPECT_FLOAT_EQ(darkness(), 1);
    second->AddCloseAction([this] { Show<DialogView>(Question); }); // the next one comes first, then this one goes
    second->CloseSelf();
    Step(2);
    EXPECT_FLOAT_EQ(darkness(), 1);
    ViewMgr::GetTopView()->CloseSelf();
    Step(30);
    EXPECT_TRUE(engine::Scenes::FindComponents<ViewVeil>().empty());

    // Also between windows that fade as a whole, whichever begins.
    const auto staysDark = [&] {
        for (int frame = 0; frame < 30; ++frame) {
            Step();
            EXPECT_GT(darkness(), 0.9f) << frame;
        }
    };
    const auto rules = Show<ChallengeDescriptionView>();
    Step(30);
    rules->CloseSelf();
    const auto consent = Show<ConsentView>();
    staysDark();
    Show<ChallengeDescriptionView>();
    consent->CloseSelf();
    staysDark();
}

TEST_F(ViewMgrTest, TheDarkIsThatOfTheOpenWindowsAndNeverJumps)
{
    engine::Ref<MovingView> one, two, three;
    const struct {
        const char* when;
        std::function<void()> act;
        int windows; // open in the end
    } steps[] = {
        { "one has nothing to show",
            [&] {
                one = MakeWindow();
                one->leaves = true;
                one->Show({});
            },
            0 },
        { "a window opens", [&] { (one = MakeWindow())->Show({}); }, 1 },
        { "another one opens over it", [&] { (two = MakeWindow())->Show({}); }, 2 },
        { "the lower one closes", [&] { one->Close(); }, 1 },
        { "it brings the next one and then itself again",
            [&] {
                three = MakeWindow();
                two->AddCloseAction([&] { three->Show({}); });
                two->AddCloseAction([&] { two->Show({}); });
                two->Close();
            },
            2 },
        { "both close",
            [&] {
                two->Close();
                three->Close();
            },
            0 },
    };
    const float throughOne = 1 - 179 / 255.0f;
    float before = Light();
    for (const auto& [when, act, windows] : steps) {
        act();
        for (int frame = 0; frame < 30; ++frame) {
            const float now = Light();
            EXPECT_NEAR(now, before, 0.17f) << when << ", frame " << frame;
            before = now;
            Step();
        }
        EXPECT_NEAR(before, std::pow(throughOne, windows), 0.001f) << when;
    }
}

TEST_F(ViewMgrTest, APageFadesWithWhatStandsOnIt)
{
    const auto page = MakeWindow("Widgets/Page");
    const auto title = engine::Object::Create("Title", &page->GetObject());
    page->Show({});
    Step(30);
    page->Close();
    Step(5);
    EXPECT_FALSE(page);
    ASSERT_TRUE(title);
    EXPECT_NEAR(engine::CanvasGroup::StateOf(*title).alpha, 0.5f, 0.4f);
    Step(30);
    EXPECT_FALSE(title);
}

TEST_F(ViewMgrTest, ClosedViewsBelowTheTopAreSkipped)
{
    const auto first = Show<NoWifiPopupView>();
    Step(60);
    const auto second = Show<DialogView>(Question);
    const auto third = Show<FullScreenButtonUIView>();
    second->CloseSelf();
    EXPECT_EQ(ViewMgr::GetTopView(), third);
    Step();
    third->CloseSelf();
    EXPECT_EQ(ViewMgr::GetTopView(), first);

    ViewMgr::SetDisableBack(true);
    PressBack();
    EXPECT_TRUE(first->IsActived());
    ViewMgr::SetDisableBack(false);
    PressBack();
    EXPECT_FALSE(first);
    EXPECT_FALSE(ViewMgr::GetTopView());
}

TEST_F(ViewMgrTest, TheBackKeyDoesNotReachBelowTheQuestionInFront)
{
    const auto curtain = Show<LoadingView>();
    const auto question = Show<ConsentView>(); // on a higher layer, and it wants an answer
    const auto below = Show<DialogView>(Question);
    below->GetObject().MoveToBack();
    Step(60);
    PressBack();
    Step(60);
    EXPECT_TRUE(below && below->IsActived());
    question->CloseSelf();
    Step(60);
    PressBack();
    Step(60);
    EXPECT_TRUE(below && below->IsActived()) << "the curtain hides it";
    curtain->CloseSelf();
    PressBack();
    Step(60);
    EXPECT_FALSE(below);
}

TEST_F(ViewMgrTest, AViewShownAgainByItsOwnCloseActionStays)
{
    int closes = 0;
    const engine::Action again = [&] {
        ++closes;
        views->ShowView<DialogView>({ .data = Question, .closed = [&] { ++closes; } });
    };
    views->ShowView<DialogView>({ .data = Question, .closed = again });
    WaitFor<DialogView>()->CloseSelf();
    Step();
    ASSERT_TRUE(views->IsViewShow<DialogView>());
    views->CloseView<DialogView>();
    Step();
    EXPECT_FALSE(views->GetView<DialogView>());
    EXPECT_EQ(closes, 2);
}

TEST_F(ViewMgrTest, EveryoneWhoShowedAViewHearsOfItsClose)
{
    std::string calls;
    views->ShowView<DialogView>({ .data = Question, .closed = [&] { calls += 'a'; }, .isSync = true });
    views->ShowView<DialogView>({ .closed = [&] { calls += 'b'; } });
    views->ShowView(engine::TypeOf<DialogView>());
    views->CloseView<DialogView>();
    EXPECT_EQ(calls, "ab");
}

TEST_F(ViewMgrTest, ValuesFitTheViewOrAreToldOf)
{
    const auto view = MakeMoving();
    const ViewDatas datas = ViewDatas::Of(
        "text", 3, 2.5f, true, view, [] {}, nullptr);
    EXPECT_EQ(datas.Get<std::string>(0), "text");
    EXPECT_EQ(datas.Get<float>(1), 3);
    EXPECT_EQ(datas.Get<std::int64_t>(2), 2);
    EXPECT_TRUE(datas.Get<bool>(3));
    EXPECT_EQ(datas.Get<engine::Ref<ViewBase>>(4), view);
    EXPECT_TRUE(datas.Get<engine::Action>(5));
    EXPECT_EQ(datas.Get<int>(6, 7), 7);
    EXPECT_EQ(datas.Get<int>(99, 7), 7);
    EXPECT_TRUE(TakeComplaints().empty());

    EXPECT_EQ(datas.Get<int>(0, 7), 7);
    EXPECT_FALSE(datas.Get<bool>(1));
    EXPECT_FALSE(datas.Get<engine::Ref<DialogView>>(4));
    EXPECT_EQ(TakeComplaints().size(), 3u);
}

TEST_F(ViewMgrTest, RequestsDuringAnAnimationAreLost)
{
    const auto view = MakeMoving();
    view->Show({});
    Step(6);
    EXPECT_GT(view->ViewCanvasGroup()->Alpha(), 0);
    EXPECT_FALSE(view->ViewCanvasGroup()->IsInteractable());
    view->Close();
    Step(30);
    EXPECT_TRUE(view->IsActived());
    EXPECT_TRUE(view->ViewCanvasGroup()->IsInteractable());

    view->Close();
    Step(6);
    view->Show({});
    Step(30);
    EXPECT_FALSE(view->IsActived());
    EXPECT_EQ(view->shows, 1);
    view->Show({});
    EXPECT_EQ(view->shows, 2);
    EXPECT_EQ(view->inits, 1);
}

TEST_F(ViewMgrTest, AViewThatFailsCanStillBeClosed)
{
    const auto view = MakeMoving();
    view->fails = true;
    view->Show({});
    Step(30);
    EXPECT_TRUE(view->ViewCanvasGroup()->IsInteractable());
    view->Close();
    Step(30);
    EXPECT_FALSE(view->IsActived());
    EXPECT_EQ(TakeComplaints().size(), 2u);
}

TEST_F(ViewMgrTest, AViewThatClosesItselfAtOnceStaysClosed)
{
    const auto view = MakeMoving();
    view->leaves = true;
    for (const EViewClose way : { EViewClose::None, EViewClose::Fade }) {
        view->close = way;
        view->Show({});
        Step(30);
        EXPECT_FALSE(view->IsActived());
        EXPECT_EQ(view->ViewCanvasGroup()->Alpha(), 0);
        EXPECT_FALSE(view->ViewCanvasGroup()->BlocksInput());
    }
}

TEST_F(ViewMgrTest, EveryAnimationEndsWhereTheViewRests)
{
    const auto view = MakeMoving();
    auto& rect = *engine::RectTransform::Of(&view->GetObject());
    const auto expectAtRest = [&](const char* when) {
        EXPECT_FALSE(view->PlayAniamtion());
        EXPECT_EQ(rect.AnchoredPosition(), engine::Vector2()) << when;
        EXPECT_EQ(rect.LocalScale(), (engine::Vector3 { 1, 1, 1 })) << when;
    };
    for (int way = 0; way <= static_cast<int>(EViewShow::RTL); ++way) {
        view->show = static_cast<EViewShow>(way);
        view->close = static_cast<EViewClose>(way % 5);
        view->Show({});
        Step(70);
        expectAtRest("shown");
        EXPECT_EQ(view->ViewCanvasGroup()->Alpha(), 1);
        view->Close();
        Step(50);
        expectAtRest("closed");
        EXPECT_EQ(view->ViewCanvasGroup()->Alpha(), 0);
        EXPECT_FALSE(view->ViewCanvasGroup()->BlocksInput());
    }

    view->show = EViewShow::Fade;
    view->close = EViewClose::Fade;
    rect.SetLocalScale({ 2, 2, 1 }); // by the view itself
    view->Show({});
    Step(50);
    view->Close();
    Step(50);
    EXPECT_EQ(rect.LocalScale(), (engine::Vector3 { 2, 2, 1 }));
}

struct ChangeListener : engine::Tracked {
    void OnChange(const ViewChange& event) { *calls += event.topShowView ? " change" : " none"; }
    std::string* calls = nullptr;
};

TEST_F(ViewMgrTest, ACloseTellsItsOwnerFirstAndEveryoneLast)
{
    Show<WaitLoadingView>();
    std::string calls;
    ChangeListener listener;
    listener.calls = &calls;
    EventMgr::Instance().AddListener<ViewChange>({ &listener, &ChangeListener::OnChange });

    engine::Ref<DialogView> view;
    const auto closed = [&] {
        calls += view->IsActived() ? " shown" : " hidden";
        calls += ViewMgr::GetTopView() == view ? " on-top" : " gone";
    };
    views->ShowView<DialogView>({ .data = Question, .closed = closed });
    view = WaitFor<DialogView>();
    view->CloseSelf();
    EXPECT_EQ(calls, " change hidden on-top change");
    EXPECT_EQ(ViewMgr::GetTopView(), views->GetView<WaitLoadingView>());
}

} // namespace
} // namespace vistoro
