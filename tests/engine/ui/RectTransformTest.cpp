#include "support/TestApp.h"

#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

class RectTransformTest : public test::AppTest {
protected:
    RectTransformTest()
    {
        Screen::SetWindowSize(1080, 1920);
        canvas = Canvas::Create();
    }
    Ref<RectTransform> Make(const Ref<Object>& parent) { return RectTransform::Of(Object::Create("rect", parent)); }
    static void ExpectRect(const RectTransform& rect, Rect area, Vector2 place)
    {
        EXPECT_EQ(rect.GetRect(), area);
        EXPECT_EQ(rect.LocalPosition().XY(), place);
    }

    Ref<Object> canvas;
};

TEST_F(RectTransformTest, HangsFromItsAnchors)
{
    const Ref<RectTransform> rect = Make(canvas);
    rect->SetSizeDelta({ 100, 50 });
    ExpectRect(*rect, { -50, -25, 100, 50 }, { 0, 0 });

    rect->SetAnchors({ 1, 1 }, { 1, 1 });
    rect->SetPivot({ 1, 1 });
    rect->SetAnchoredPosition({ -10, -20 });
    ExpectRect(*rect, { -100, -50, 100, 50 }, { 530, 940 });
    EXPECT_EQ(rect->OffsetMin(), Vector2(-110, -70));
    EXPECT_EQ(rect->OffsetMax(), Vector2(-10, -20));

    rect->SetAnchors({ 0, 0 }, { 1, 0.5f });
    rect->SetPivot({ 0.5f, 0.5f });
    rect->SetOffsets({ 30, 0 }, { -50, 40 });
    ExpectRect(*rect, { -500, -500, 1000, 1000 }, { -10, -460 });
}

TEST_F(RectTransformTest, WidthAndHeightKeepTheAnchors)
{
    const Ref<RectTransform> rect = Make(canvas);
    rect->SetAnchors({ 0, 0 }, { 1, 1 });
    rect->SetWidth(500);
    rect->SetHeight(300);
    EXPECT_EQ(rect->Size(), Vector2(500, 300));
    EXPECT_EQ(rect->AnchorMax(), Vector2(1, 1));
    EXPECT_EQ(rect->SizeDelta(), Vector2(500 - 1080, 300 - 1920));
}

TEST_F(RectTransformTest, FollowsEveryRectangleAboveEvenWhileInactive)
{
    const Ref<RectTransform> outer = Make(canvas), inner = Make(&outer->GetObject()),
                             innermost = Make(&inner->GetObject());
    for (const Ref<RectTransform>& rect : { inner, innermost }) {
        rect->SetAnchors({ 0, 0 }, { 1, 1 });
        rect->SetSizeDelta({ -10, -10 });
    }
    outer->GetObject().SetActive(false);
    outer->SetSizeDelta({ 200, 100 });
    EXPECT_EQ(innermost->Size(), Vector2(180, 80));
    outer->SetSizeDelta({ 300, 100 });
    EXPECT_EQ(innermost->Size(), Vector2(280, 80));
    Screen::SetWindowSize(1000, 2000);
    outer->SetAnchors({ 0, 0 }, { 0, 1 });
    EXPECT_EQ(innermost->Size(), Vector2(280, 2160 + 80));
}

TEST_F(RectTransformTest, WorldCornersGoClockwiseFromTheLowerLeft)
{
    const auto corners = RectTransform::Of(canvas)->WorldCorners();
    const Vector3 expected[] = { { -2.8125f, -5 }, { -2.8125f, 5 }, { 2.8125f, 5 }, { 2.8125f, -5 } };
    for (int i = 0; i < 4; ++i) {
        EXPECT_NEAR(corners[i].x, expected[i].x, 1e-4) << i;
        EXPECT_NEAR(corners[i].y, expected[i].y, 1e-4) << i;
    }
}

TEST_F(RectTransformTest, MovingBetweenParentsKeepsTheWorldPlaceOrTheLayout)
{
    const Ref<RectTransform> a = Make(canvas), b = Make(canvas), child = Make(&a->GetObject());
    a->SetAnchoredPosition({ 100, 0 });
    b->SetAnchoredPosition({ -300, 40 });
    child->SetAnchoredPosition({ 7, 7 });
    child->GetObject().SetParent(&b->GetObject());
    EXPECT_NEAR(child->AnchoredPosition().x, 407, 1e-2);
    EXPECT_NEAR(child->AnchoredPosition().y, -33, 1e-2);
    child->SetAnchoredPosition({ 7, 7 });
    child->GetObject().SetParent(&a->GetObject(), false);
    EXPECT_EQ(child->AnchoredPosition(), Vector2(7, 7));
}

TEST_F(RectTransformTest, MirroringAndSwappingAxes)
{
    const Ref<RectTransform> rect = Make(canvas), child = Make(&rect->GetObject());
    const auto reset = [&] {
        for (const Ref<RectTransform>& each : { rect, child }) {
            each->SetAnchors({ 0, 1 }, { 0.25f, 1 });
            each->SetPivot({ 0, 0.5f });
            each->SetAnchoredPosition({ 20, -30 });
            each->SetSizeDelta({ 100, 50 });
        }
    };
    const auto expect = [](const Ref<RectTransform>& each, Vector4 anchors, Vector2 pivot, Vector2 position,
                            Vector2 size) {
        EXPECT_EQ(each->AnchorMin(), Vector2(anchors.x, anchors.y));
        EXPECT_EQ(each->AnchorMax(), Vector2(anchors.z, anchors.w));
        EXPECT_EQ(each->Pivot(), pivot);
        EXPECT_EQ(each->AnchoredPosition(), position);
        EXPECT_EQ(each->SizeDelta(), size);
    };
    const Vector4 anchors { 0, 1, 0.25f, 1 }, mirrored { 0.75f, 1, 1, 1 }, swapped { 1, 0, 1, 0.25f };

    reset();
    rect->Mirror(Axis::Horizontal, false, false);
    expect(rect, mirrored, { 1, 0.5f }, { -20, -30 }, { 100, 50 });
    expect(child, anchors, { 0, 0.5f }, { 20, -30 }, { 100, 50 });
    reset();
    rect->Mirror(Axis::Horizontal, true, true);
    expect(rect, anchors, { 1, 0.5f }, { 20, -30 }, { 100, 50 });
    expect(child, mirrored, { 1, 0.5f }, { -20, -30 }, { 100, 50 });
    reset();
    rect->SwapAxes(false, true);
    expect(rect, swapped, { 0.5f, 0 }, { -30, 20 }, { 50, 100 });
    expect(child, swapped, { 0.5f, 0 }, { -30, 20 }, { 50, 100 });
}

} // namespace
} // namespace engine
