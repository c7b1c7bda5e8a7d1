#include "engine/ui/ScrollView.h"

#include "engine/anim/Tween.h"
#include "support/ViewTest.h"

#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"

namespace engine {
namespace {

/// Listens beside a scroll view, as the pull of a refresh button would.
class DragListener : public Component, public PointerDownHandler, public DragHandler {
public:
    static void Describe(Type<DragListener>& type) { type.Base<Component>(); }
    void OnPointerDown(const PointerEvent&) override { heard += "down "; }
    void OnBeginDrag(const PointerEvent&) override { heard += "begin "; }
    void OnDrag(const PointerEvent&) override { }
    void OnEndDrag(const PointerEvent&) override { heard += "end "; }
    std::string heard;
};

class ScrollViewTest : public test::ViewTest {
protected:
    ScrollViewTest() { TypeRegistry::Register<DragListener>(); }

    /// A window of 400 x 600 with content of this height.
    Ref<ScrollView> MakeScroll(int height, const std::string& members = "", const Ref<Object>& parent = {})
    {
        return Make(R"({ "name": "Scroll", "rect": { "size": [400, 600] }, "components": [
            { "type": "Image" }, { "type": "ScrollView", "content": "Content")"
                + members + R"( }, { "type": "DragListener" }], "children": [{ "name": "Content",
            "rect": { "anchor": "top-stretch", "pivot": [0.5, 1], "size": [0, )"
                + std::to_string(height) + "] } }] }",
            parent)
            ->GetComponent<ScrollView>();
    }
    static float Top(const Ref<ScrollView>& scroll) { return scroll->Content()->AnchoredPosition().y; }
};

TEST_F(ScrollViewTest, EdgesAreSoftWhereContentGoesOn)
{
    const Ref<ScrollView> scroll = MakeScroll(1600, R"(, "softEdge": 80)");
    const auto softEdges = [&] {
        Step();
        return scroll->GetComponent<RectMask>()->SoftEdges();
    };
    EXPECT_EQ(softEdges(), (Vector4 { 0, 80, 0, 0 }));
    scroll->SetVerticalPosition(0.97f);
    EXPECT_NEAR(softEdges().w, 30, 0.01) << "nothing is veiled all at once";
    scroll->SetVerticalPosition(0);
    EXPECT_EQ(softEdges(), (Vector4 { 0, 0, 0, 80 }));
}

TEST_F(ScrollViewTest, PositionsCountFromTheLeftAndFromTheBottom)
{
    const Ref<ScrollView> scroll = MakeScroll(1600);
    std::vector<float> heard;
    scroll->onMoved.Add([&](Vector2 position) { heard.push_back(position.y); });
    Step();
    EXPECT_EQ(scroll->Position(), Vector2(0, 1));
    scroll->SetVerticalPosition(0);
    EXPECT_EQ(Top(scroll), 1000);
    scroll->SetVerticalPosition(0.75f);
    EXPECT_EQ(Top(scroll), 250);
    scroll->SetHorizontalPosition(0.5f); // it fits in width
    EXPECT_EQ(heard, (std::vector<float> { 0, 0.75f }));
    Animate(scroll, &ScrollView::VerticalPosition, &ScrollView::SetVerticalPosition, 0.25f, 0.2f);
    Step(30);
    EXPECT_NEAR(Top(scroll), 750, 0.1f);

    const Ref<ScrollView> fitting = MakeScroll(200);
    fitting->SetVerticalPosition(0.2f);
    Step(5);
    EXPECT_EQ(Top(fitting), 0);
    EXPECT_EQ(fitting->Position(), Vector2(0, 1));
}

TEST_F(ScrollViewTest, FollowsTheFingerThenGlidesAndSpringsBack)
{
    const Ref<ScrollView> scroll = MakeScroll(3000);
    const Ref<Object> window = &scroll->GetObject();
    Step();
    Drag(window, { 50, 500 });
    const float held = Top(scroll);
    EXPECT_NEAR(held, 469, 0.1f); // less what the drag needed to begin
    EXPECT_EQ(scroll->Content()->AnchoredPosition().x, 0);
    Touches::ScriptUp();
    Step(30);
    const float glided = Top(scroll);
    EXPECT_GT(glided, held + 100);
    Touches::ScriptDown(PixelOf(window)); // holds it
    Step(2);
    const float stopped = Top(scroll);
    Step(10);
    EXPECT_EQ(Top(scroll), stopped);
    Touches::ScriptUp();
    Step();

    scroll->SetVerticalPosition(1);
    Drag(window, { 0, -550 });
    EXPECT_LT(Top(scroll), -50); // beyond the edge, but less than pulled
    EXPECT_GT(Top(scroll), -400);
    Touches::ScriptUp();
    Step(60);
    EXPECT_EQ(Top(scroll), 0);
    EXPECT_EQ(window->GetComponent<DragListener>()->heard, "down begin end down down begin end ");
}

TEST_F(ScrollViewTest, AFingerThatStopsItPressesNothingThatPassesBy)
{
    const Ref<ScrollView> scroll = MakeScroll(3000);
    const Ref<Object> window = &scroll->GetObject(), jump = Object::Create("jump", window);
    int passing = 0, resting = 0;
    const auto count = [](Object& object, int& presses) {
        object.AddComponent<Image>();
        object.AddComponent<Button>()->onClick.Add([&presses] { ++presses; });
    };
    count(scroll->Content()->GetObject(), passing);
    count(*jump, resting);
    const auto flick = [&] {
        Drag(window, { 0, 500 });
        Touches::ScriptUp();
        Step(10);
    };
    flick();
    Tap(jump);
    EXPECT_EQ(resting, 1) << "it lies over the list";
    jump->SetActive(false);
    flick();
    Tap(window);
    Tap(window); // many tap twice
    EXPECT_EQ(passing, 0);
    Step(30);
    ScrollToY(scroll, 0, 0.5f);
    Step(10);
    Tap(window);
    EXPECT_EQ(passing, 0) << "code moves it as fast";
    Step(30);
    Tap(window);
    EXPECT_EQ(passing, 1);
}

TEST_F(ScrollViewTest, AFingerEndsWhatCodeScrolls)
{
    const Ref<ScrollView> scroll = MakeScroll(3000);
    Step();
    ScrollToY(scroll, 0, 0.5f);
    Step(5);
    Drag(&scroll->GetObject(), { 0, 40 }, 2);
    const float held = Top(scroll);
    Step(30);
    EXPECT_EQ(Top(scroll), held);
}

TEST_F(ScrollViewTest, AnEndHoldsWhatGlidesEvenInALongFrame)
{
    const Ref<ScrollView> scroll = MakeScroll(1200);
    Step();
    Drag(&scroll->GetObject(), { 0, 500 });
    Touches::ScriptUp();
    app->Step(0.3);
    EXPECT_NEAR(Top(scroll), 600, 60);
    Step(60);
    EXPECT_EQ(Top(scroll), 600);
}

TEST_F(ScrollViewTest, TheInnermostViewThatMovesByFingerTakesTheDrag)
{
    const Ref<ScrollView> outer = MakeScroll(1600);
    const Ref<ScrollView> inner = MakeScroll(1600, "", &outer->Content()->GetObject());
    RectOf(&inner->GetObject()).SetAnchoredPosition({ 0, 500 }); // in sight
    Step();
    Drag(&inner->GetObject(), { 0, 200 });
    Touches::ScriptUp();
    Step(60);
    EXPECT_GT(Top(inner), 100);
    EXPECT_EQ(Top(outer), 0);

    inner->SetVerticalPosition(1);
    inner->SetMovesByFinger(false);
    DestroyNow(Ref<Component>(inner->GetComponent<DragListener>()));
    Drag(&inner->GetObject(), { 0, 200 });
    Touches::ScriptUp();
    Step();
    EXPECT_EQ(Top(inner), 0);
    EXPECT_GT(Top(outer), 100);
}

TEST_F(ScrollViewTest, AFingerThatStopsItDragsNothingElseThatPassesBy)
{
    const Ref<ScrollView> outer = MakeScroll(3000);
    const Ref<ScrollView> inner = MakeScroll(1600, "", &outer->Content()->GetObject());
    RectOf(&inner->GetObject()).SetAnchoredPosition({ 0, 400 }); // in sight when the outer one glides
    Step();
    Drag(&outer->GetObject(), { 0, 500 });
    Touches::ScriptUp();
    Step(10);
    Touches::ScriptDown(PixelOf(&outer->GetObject()));
    Step(2);
    const float stopped = Top(outer);
    Step(10);
    EXPECT_EQ(Top(outer), stopped);
    Touches::ScriptMove(PixelOf(&outer->GetObject()) + Vector2 { 0, 100 });
    Step();
    EXPECT_GT(Top(outer), stopped);
    EXPECT_EQ(Top(inner), 0);
}

TEST_F(ScrollViewTest, TheWheelScrollsAndStopsAtTheEnds)
{
    const Ref<ScrollView> scroll = MakeScroll(1600);
    Step();
    Touches::ScriptWheel(PixelOf(&scroll->GetObject()), -2);
    Step();
    EXPECT_GT(Top(scroll), 100);
    Touches::ScriptWheel(PixelOf(&scroll->GetObject()), 50);
    Step(2);
    EXPECT_EQ(Top(scroll), 0);
}

} // namespace
} // namespace engine
