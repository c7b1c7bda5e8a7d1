#include "support/TestApp.h"

#include "engine/input/Touches.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectMask.h"

namespace engine {
namespace {

using Calls = std::vector<std::string>;
Calls calls;

/// Writes down what it hears.
class Listener : public Component {
protected:
    void Note(const char* event)
    {
        calls.push_back(GetObject().Name() + "." + event);
        if (onEvent) {
            onEvent();
        }
    }

public:
    std::function<void()> onEvent;
};
class PressListener : public Listener, public PointerDownHandler, public PointerUpHandler {
public:
    static void Describe(Type<PressListener>& type) { type.Base<Component>(); }
    void OnPointerDown(const PointerEvent&) override { Note("down"); }
    void OnPointerUp(const PointerEvent&) override { Note("up"); }
};
class ClickListener : public Listener, public PointerClickHandler {
public:
    static void Describe(Type<ClickListener>& type) { type.Base<Component>(); }
    void OnPointerClick(const PointerEvent&) override { Note("click"); }
};
class DragListener : public Listener, public DragHandler {
public:
    static void Describe(Type<DragListener>& type) { type.Base<Component>(); }
    bool WantsDrag() const override { return wantsDrag; }
    void OnBeginDrag(const PointerEvent&) override { Note("begin"); }
    void OnDrag(const PointerEvent&) override { Note("drag"); }
    void OnEndDrag(const PointerEvent&) override { Note("end"); }
    bool wantsDrag = true;
};
class WheelListener : public Listener, public WheelHandler {
public:
    static void Describe(Type<WheelListener>& type) { type.Base<Component>(); }
    void OnWheel(const PointerEvent&, float) override { Note("wheel"); }
};

class PointerEventsTest : public test::AppTest {
protected:
    PointerEventsTest()
    {
        Screen::SetWindowSize(540, 960); // two canvas units a pixel
        canvas = Canvas::Create();
        calls.clear();
    }

    /// An image in the middle of its parent that listens to presses and clicks.
    static Ref<Object> Button(const char* name, const Ref<Object>& parent)
    {
        const Ref<Object> button = Object::Create(name, parent);
        button->AddComponent<Image>();
        button->AddComponent<PressListener>();
        button->AddComponent<ClickListener>();
        return button;
    }
    Calls TapAgain(Vector2 place = Middle)
    {
        Touches::ScriptTap(place);
        Step(2);
        return std::exchange(calls, {});
    }
    Calls Tap(Vector2 place = Middle)
    {
        Step(30); // or it would be the second one of a double tap
        return TapAgain(place);
    }
    Calls Drag(std::initializer_list<Vector2> places)
    {
        Touches::ScriptDown(*places.begin());
        for (const Vector2 place : places) {
            Touches::ScriptMove(place);
            Step();
        }
        Touches::ScriptUp();
        Step(2);
        return std::exchange(calls, {});
    }

    static constexpr Vector2 Middle { 270, 480 };
    Ref<Object> canvas;
};

TEST_F(PointerEventsTest, GoToTheNearestObjectUpwardsThatHandlesTheKind)
{
    const Ref<Object> card = Button("card", canvas), picture = Object::Create("picture", card);
    picture->AddComponent<Image>();
    EXPECT_EQ(Tap(), (Calls { "card.down", "card.up", "card.click" }));
    picture->AddComponent<ClickListener>();
    EXPECT_EQ(Tap(), (Calls { "card.down", "card.up", "picture.click" }));
    picture->GetComponent<ClickListener>()->SetEnabled(false);
    EXPECT_EQ(Tap(), (Calls { "card.down", "card.up", "card.click" }));
}

TEST_F(PointerEventsTest, AClickEndsWhereItBegan)
{
    Button("a", canvas);
    RectTransform::Of(Button("b", canvas))->SetAnchoredPosition({ 100, 0 });
    EXPECT_EQ(Drag({ Middle, Middle + Vector2 { 50, 0 } }), (Calls { "a.down", "a.up" }));
    EXPECT_EQ(Drag({ Middle, Middle + Vector2 { 50, 0 }, Middle }), (Calls { "a.down", "a.up", "a.click" }));
}

TEST_F(PointerEventsTest, ASheetIsDraggedByItsPlayButton)
{
    const Ref<Object> sheet = Object::Create("sheet", canvas), play = Button("play", sheet);
    const Ref<DragListener> slide = sheet->AddComponent<DragListener>();
    EXPECT_EQ(Drag({ Middle, Middle + Vector2 { 0, 15 } }), (Calls { "play.down", "play.up", "play.click" }));
    EXPECT_EQ(Drag({ Middle, Middle + Vector2 { 0, 16 }, Middle }),
        (Calls { "play.down", "play.up", "sheet.begin", "sheet.drag", "sheet.drag", "sheet.end" }));
    slide->wantsDrag = false;
    EXPECT_EQ(Drag({ Middle, Middle + Vector2 { 0, 20 } }), (Calls { "play.down", "play.up", "play.click" }));
}

TEST_F(PointerEventsTest, TheInnermostThatWantsTheDragGetsIt)
{
    const Ref<Object> outer = Object::Create("outer", canvas), inner = Object::Create("inner", outer);
    inner->AddComponent<Image>();
    outer->AddComponent<DragListener>();
    const Ref<DragListener> innerDrag = inner->AddComponent<DragListener>();
    EXPECT_EQ(Drag({ Middle, Middle + Vector2 { 20, 0 } }), (Calls { "inner.begin", "inner.drag", "inner.end" }));
    innerDrag->wantsDrag = false;
    EXPECT_EQ(Drag({ Middle, Middle + Vector2 { 20, 0 } }), (Calls { "outer.begin", "outer.drag", "outer.end" }));
}

TEST_F(PointerEventsTest, APressGetsItsUpInEveryCase)
{
    const Ref<Object> view = Object::Create("view", canvas), button = Button("button", view);
    const Ref<CanvasGroup> group = view->AddComponent<CanvasGroup>();
    const std::function<void()> changes[] = {
        [&] { group->SetInteractable(false); },
        [&] { group->SetBlocksInput(false); },
        [&] { button->GetComponent<PressListener>()->SetEnabled(false), group->SetInteractable(false); },
        [&] { view->SetActive(false); },
    };
    for (const auto& change : changes) {
        Touches::ScriptDown(Middle);
        Step();
        change();
        Touches::ScriptUp();
        Step(2);
        EXPECT_EQ(std::exchange(calls, {}), (Calls { "button.down", "button.up" }));
        group->SetInteractable(true);
        group->SetBlocksInput(true);
        button->GetComponent<PressListener>()->SetEnabled(true);
        view->SetActive(true);
    }
}

TEST_F(PointerEventsTest, WhatIsDestroyedInBetweenHearsNoMore)
{
    const Ref<Object> below = Button("below", canvas), button = Button("button", canvas);
    button->GetComponent<PressListener>()->onEvent = [&] { DestroyNow(button); };
    EXPECT_EQ(Tap(), Calls { "button.down" });
    EXPECT_EQ(Tap(), (Calls { "below.down", "below.up", "below.click" }));
}

TEST_F(PointerEventsTest, OfSeveralFingersAtOnceTheFirstToLiftClicks)
{
    Button("left", canvas);
    RectTransform::Of(Button("right", canvas))->SetAnchoredPosition({ 200, 0 });
    const Vector2 onRight = Middle + Vector2 { 100, 0 };
    const auto press = [&](int framesBetween) {
        Step(30);
        Touches::ScriptDown(Middle, 0);
        Touches::ScriptDown(onRight, 1);
        Step(framesBetween);
        Touches::ScriptUp(1);
        Step(framesBetween);
        Touches::ScriptUp(0);
        Step(2);
        std::erase_if(calls, [](const std::string& call) { return !call.ends_with("click"); });
        return std::exchange(calls, {});
    };
    EXPECT_EQ(press(5), Calls { "right.click" });
    EXPECT_EQ(press(0).size(), 1u) << "taps that a slow frame has gathered";
    EXPECT_EQ(Tap(onRight).back(), "right.click");
}

TEST_F(PointerEventsTest, ASecondTapReachesTheSameThingOrNothing)
{
    const Ref<Object> below = Button("below", canvas), dialog = Button("dialog", canvas);
    const Vector2 beside = Middle + Vector2 { 60, 0 };
    const Calls toDialog { "dialog.down", "dialog.up", "dialog.click" },
        toBelow { "below.down", "below.up", "below.click" };
    EXPECT_EQ(Tap(Middle + Vector2 { 30, 0 }), Calls());
    EXPECT_EQ(TapAgain(), toDialog) << "it corrects a near miss";
    RectTransform::Of(below)->SetWidth(400);
    EXPECT_EQ(Tap(), toDialog);
    EXPECT_EQ(TapAgain(), toDialog);
    dialog->SetActive(false); // the tap was its answer
    Step(1, 0.5); // what comes next took long to load
    EXPECT_EQ(TapAgain(), Calls());
    EXPECT_EQ(TapAgain(beside), toBelow);
}

TEST_F(PointerEventsTest, TheSecondTapOfAHandThatPressesLongIsOneToo)
{
    Button("below", canvas);
    const Ref<Object> dialog = Button("dialog", canvas);
    dialog->GetComponent<ClickListener>()->onEvent = [&] { dialog->SetActive(false); };
    Touches::ScriptDown(Middle);
    Step(30);
    Touches::ScriptUp();
    Step(6);
    EXPECT_EQ(std::exchange(calls, {}), (Calls { "dialog.down", "dialog.up", "dialog.click" }));
    EXPECT_EQ(TapAgain(), Calls());
}

TEST_F(PointerEventsTest, ATapAfterAShortDragIsAFirstOne)
{
    for (const auto& [name, x] : { std::pair("left", -50.0f), std::pair("right", 50.0f) }) {
        RectTransform::Of(Button(name, canvas))->SetAnchoredPosition({ x, 0 });
    }
    const Vector2 onLeft = Middle - Vector2 { 10, 0 }, onRight = Middle + Vector2 { 10, 0 };
    Drag({ onLeft, onLeft - Vector2 { 20, 0 } });
    EXPECT_EQ(TapAgain(onRight), (Calls { "right.down", "right.up", "right.click" }));
}

TEST_F(PointerEventsTest, ASecondTapDoesNotReachWhatLayBehindAButtonThatIsGone)
{
    const Ref<Object> below = Object::Create("below", canvas), dialog = Button("dialog", canvas);
    below->AddComponent<Image>();
    below->AddComponent<PressListener>();
    dialog->GetComponent<ClickListener>()->onEvent = [&] { Destroy(dialog); };
    EXPECT_EQ(Tap(), (Calls { "dialog.down", "dialog.up", "dialog.click" }));
    EXPECT_EQ(TapAgain(), Calls());
}

TEST_F(PointerEventsTest, CanvasGroupsLetThroughSwallowOrPassOn)
{
    const Ref<Object> below = Button("below", canvas), view = Object::Create("view", canvas);
    const Ref<CanvasGroup> outer = view->AddComponent<CanvasGroup>();
    const Ref<Object> panel = Object::Create("panel", view);
    const Ref<CanvasGroup> inner = panel->AddComponent<CanvasGroup>();
    Button("button", panel);
    const Calls works { "button.down", "button.up", "button.click" }, swallowed,
        goesThrough { "below.down", "below.up", "below.click" };
    struct Case {
        bool isInteractable, blocksInput;
        const Calls& expected;
    };
    for (const Case& test : { Case { true, true, works }, { false, true, swallowed }, { true, false, goesThrough },
             { false, false, goesThrough } }) {
        for (const Ref<CanvasGroup>& group : { outer, inner }) {
            group->SetAlpha(0); // never decides about touches
            group->SetInteractable(test.isInteractable);
            group->SetBlocksInput(test.blocksInput);
            EXPECT_EQ(Tap(), test.expected) << test.isInteractable << test.blocksInput;
            group->SetInteractable(true);
            group->SetBlocksInput(true);
        }
    }
    const Ref<HitTester> tester = view->AddComponent<HitTester>();
    EXPECT_EQ(Tap(), works);
    tester->SetEnabled(false);
    EXPECT_EQ(Tap(), swallowed);
}

TEST_F(PointerEventsTest, AFingerThatComesTooEarlyMayDragButTapsNothing)
{
    const Ref<Object> below = Object::Create("below", canvas), view = Object::Create("view", canvas);
    for (const Ref<Object>& list : { below, view }) {
        list->AddComponent<DragListener>();
        Button("card", list);
    }
    const Ref<CanvasGroup> group = view->AddComponent<CanvasGroup>();
    const auto comeEarly = [&](Vector2 way, bool opens) {
        group->SetInteractable(false);
        group->SetBlocksInput(true);
        Touches::ScriptDown(Middle);
        Step();
        Touches::ScriptMove(Middle + way);
        Step();
        EXPECT_EQ(calls, Calls());
        group->SetInteractable(opens);
        group->SetBlocksInput(opens);
        Step();
        Touches::ScriptMove(Middle + way * 2);
        Step();
        Touches::ScriptUp();
        Step(2);
        return std::exchange(calls, {});
    };
    EXPECT_EQ(comeEarly({ 0, 20 }, true), (Calls { "view.begin", "view.drag", "view.end" }));
    EXPECT_EQ(comeEarly({ 0, 20 }, false), (Calls { "below.begin", "below.drag", "below.end" }));
    EXPECT_EQ(comeEarly({}, false), Calls());
}

TEST_F(PointerEventsTest, FollowTheDrawingOrder)
{
    const Ref<Object> widget = Button("widget", canvas), popup = Button("popup", canvas);
    const Calls toWidget { "widget.down", "widget.up", "widget.click" },
        toPopup { "popup.down", "popup.up", "popup.click" };
    EXPECT_EQ(Tap(), toPopup);
    const Ref<Canvas> raised = widget->AddComponent<Canvas>();
    EXPECT_EQ(Tap(), toPopup);
    raised->SetSortingOrder(700);
    EXPECT_EQ(Tap(), toWidget);
    raised->SetTakesTouches(false);
    EXPECT_EQ(Tap(), toPopup);
    raised->SetTakesTouches(true);
    Destroy(raised);
    Step();
    EXPECT_EQ(Tap(), toPopup);
    popup->AddComponent<Canvas>()->SetEnabled(false); // hides it, as the layer of views kept for later
    EXPECT_EQ(Tap(), toWidget);
}

TEST_F(PointerEventsTest, OnlyWhatCanTakeTouchesDoes)
{
    const Ref<Object> below = Button("below", canvas), button = Button("button", canvas);
    const Ref<Image> image = button->GetComponent<Image>();
    image->SetAlpha(0);
    EXPECT_EQ(Tap().front(), "button.down");
    image->SetTakesTouches(false);
    EXPECT_EQ(Tap().front(), "below.down");
    image->SetTakesTouches(true);
    image->SetEnabled(false);
    EXPECT_EQ(Tap().front(), "below.down");
    image->SetEnabled(true);
    button->GetTransform().SetLocalScale({ 0, 0, 0 });
    EXPECT_EQ(Tap().front(), "below.down");
}

TEST_F(PointerEventsTest, WhatAWindowCutsAwayTakesNone)
{
    const Ref<Object> window = Object::Create("window", canvas), button = Button("button", window);
    window->AddComponent<RectMask>();
    RectTransform::Of(button)->SetAnchoredPosition({ 0, 60 });
    EXPECT_EQ(Tap(Middle + Vector2 { 0, 20 }).size(), 3u);
    EXPECT_EQ(Tap(Middle + Vector2 { 0, 30 }).size(), 0u);
    button->GetComponent<Image>()->SetMasked(false);
    EXPECT_EQ(Tap(Middle + Vector2 { 0, 30 }).size(), 3u);
}

TEST_F(PointerEventsTest, TheWheelScrollsListsAndPressesNothing)
{
    const Ref<Object> list = Object::Create("list", canvas), button = Button("button", list);
    const auto turn = [&] {
        Touches::ScriptWheel(Middle, 1);
        Step(30);
        return std::exchange(calls, {});
    };
    EXPECT_EQ(turn(), Calls());
    list->AddComponent<WheelListener>();
    EXPECT_EQ(turn(), Calls { "list.wheel" });
}

} // namespace
} // namespace engine
