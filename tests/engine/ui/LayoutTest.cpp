#include "engine/ui/FollowConstraint.h"
#include "engine/ui/LayoutGroups.h"
#include "support/ViewTest.h"

#include "engine/text/Texts.h"
#include "engine/types/Type.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/Graphic.h"

#include <fmt/format.h>

namespace engine {

void PrintTo(const Rect& area, std::ostream* out)
{
    *out << area.x << ", " << area.y << ", " << area.width << " x " << area.height;
}

namespace {

/// A graphic that would like a size, and grows in height when it is made narrower.
class Paragraph : public Graphic {
public:
    static void Describe(Type<Paragraph>& type)
    {
        type.Base<Graphic>();
        type.Field("length", &Paragraph::length);
    }
    Vector2 PreferredSize() const override { return { length, 10 }; }
    float PreferredHeight(float width) const override { return 10 * std::ceil(length / width); }
    void BuildMesh(Mesh&) override { }
    float length = 100;
};

class LayoutTest : public test::ViewTest {
protected:
    LayoutTest() { TypeRegistry::Register<Paragraph>(); }

    Ref<Object> MakeGroup(const std::string& layout, const std::string& children, const std::string& more = "")
    {
        return Make(R"({ "name": "Group", "rect": { "size": [400, 200] }, "components": [)" + layout + more
            + R"(], "children": [)" + children + "] }");
    }
    static std::string Box(int width, int height, const std::string& more = "")
    {
        return fmt::format(R"({{ "name": "Box", "rect": {{ "size": [{}, {}] }} {} }})", width, height, more);
    }
    /// Places counted from the group's upper left corner, y down.
    static std::vector<Rect> Areas(const Ref<Object>& group)
    {
        std::vector<Rect> areas;
        const Rect own = RectOf(group).GetRect();
        for (const Ref<Object>& child : group->Children()) {
            const Rect area = AreaOf(child);
            areas.push_back({ area.x - own.x, own.Top() - area.Top(), area.width, area.height });
        }
        return areas;
    }
};

using Rects = std::vector<Rect>;

TEST_F(LayoutTest, RowsColumnsAndGridsPlaceTheirChildren)
{
    const std::string boxes = Box(100, 50) + "," + Box(60, 80);
    const std::string hidden = boxes + "," + Box(70, 70, R"(, "active": false)") + ","
        + Box(70, 70, R"(, "components": [{ "type": "LayoutElement", "ignored": true }])");
    const struct {
        std::string layout, children;
        Rects expected;
    } cases[] = {
        { R"({ "type": "RowLayout", "spacing": 10, "insets": [5, 0, 0, 7] })", boxes,
            { { 5, 7, 100, 50 }, { 115, 7, 60, 80 } } },
        { R"({ "type": "RowLayout", "spacing": -30, "align": "Center" })", boxes,
            { { 135, 75, 100, 50 }, { 205, 60, 60, 80 } } },
        { R"({ "type": "RowLayout", "reversed": true, "align": "BottomRight", "insets": [0, -10, 0, 0] })", boxes,
            { { 300, 160, 100, 50 }, { 240, 130, 60, 80 } } },
        { R"({ "type": "ColumnLayout", "spacing": 10, "align": "Top" })", boxes,
            { { 150, 0, 100, 50 }, { 170, 60, 60, 80 } } },
        { R"({ "type": "ColumnLayout", "expandsHeight": true, "align": "Left" })", boxes,
            { { 0, 17.5f, 100, 50 }, { 0, 102.5f, 60, 80 } } },
        { R"({ "type": "RowLayout", "controlsWidth": true, "controlsHeight": true,
               "expandsWidth": true, "expandsHeight": true })",
            boxes, { { 0, 0, 200, 200 }, { 200, 0, 200, 200 } } },
        { R"({ "type": "GridLayout", "cellSize": [150, 40], "spacing": [10, 5], "align": "Top" })",
            boxes + "," + Box(1, 1), { { 45, 0, 150, 40 }, { 205, 0, 150, 40 }, { 45, 45, 150, 40 } } },
        { R"({ "type": "GridLayout", "cellSize": [50, 40], "columns": 1, "reversed": true })", boxes,
            { { 0, 40, 50, 40 }, { 0, 0, 50, 40 } } },
    };
    for (const auto& [layout, children, expected] : cases) {
        const Ref<Object> group = MakeGroup(layout, children);
        Step();
        EXPECT_EQ(Areas(group), expected) << layout;
    }
    const Ref<Object> group = MakeGroup(R"({ "type": "RowLayout" })", hidden);
    const Rect untouched = Areas(group)[2];
    Step();
    EXPECT_EQ(Areas(group)[1].x, 100);
    EXPECT_EQ(Areas(group)[2], untouched);
}

TEST_F(LayoutTest, GroupsBeginWhereReadingDoes)
{
    const std::string boxes = Box(100, 50) + "," + Box(60, 80);
    const Ref<Object> row = MakeGroup(R"({ "type": "RowLayout", "spacing": 10, "insets": [5, 0, 0, 0] })", boxes);
    const Ref<Object> strip = MakeGroup(R"({ "type": "RowLayout", "keepsOrder": true })", boxes);
    const Ref<Object> grid = MakeGroup(R"({ "type": "GridLayout", "cellSize": [100, 40], "columns": 2 })", boxes);
    Step();
    Texts::SetLanguage("he"); // while they are open
    Step();
    EXPECT_EQ(Areas(row), (Rects { { 295, 0, 100, 50 }, { 225, 0, 60, 80 } }));
    EXPECT_EQ(Areas(strip), (Rects { { 0, 0, 100, 50 }, { 100, 0, 60, 80 } }));
    EXPECT_EQ(Areas(grid), (Rects { { 300, 0, 100, 40 }, { 200, 0, 100, 40 } }));
    Texts::SetLanguage("en");
    Step();
    EXPECT_EQ(Areas(row)[0].x, 5);
}

TEST_F(LayoutTest, SizesFollowTheContentThroughAllLevels)
{
    // The text wraps within the column, the column fits it, and the row takes the column's size.
    const std::string text = R"({ "name": "Text", "components": [{ "type": "Paragraph", "length": 300 }] })";
    const Ref<Object> group = MakeGroup(R"({ "type": "RowLayout", "spacing": 20 })",
        R"({ "name": "Column", "rect": { "size": [100, 1] }, "components": [
               { "type": "ColumnLayout", "controlsWidth": true, "controlsHeight": true, "expandsWidth": true,
                 "insets": [0, 5, 0, 5] },
               { "type": "SizeFitter", "height": true }], "children": [)"
            + text + "," + text + "] }," + Box(10, 10),
        R"(, { "type": "SizeFitter", "width": true, "height": true })");
    Step();
    const Ref<Object> column = group->Child(0);
    EXPECT_EQ(RectOf(column).Size(), Vector2(100, 70));
    EXPECT_EQ(RectOf(group).Size(), Vector2(130, 70));

    column->Child(0)->GetComponent<Paragraph>()->length = 500;
    Layout::MarkChanged(*column->Child(0));
    Step();
    EXPECT_EQ(RectOf(group).Size(), Vector2(130, 90));

    RectOf(column).SetWidth(300);
    Layout::Rebuild(group); // at once
    EXPECT_EQ(RectOf(group).Size(), Vector2(330, 10 + 20 + 10));

    DestroyNow(column->Child(1));
    Destroy(Ref<Component>(group->GetComponent<SizeFitter>()));
    Step();
    EXPECT_EQ(RectOf(column).Size(), Vector2(300, 30));
    EXPECT_EQ(RectOf(group).Size(), Vector2(330, 40)); // the last result stays
}

TEST_F(LayoutTest, NeighboursCloseUpWhileAnEntryShrinks)
{
    const Ref<Object> group =
        MakeGroup(R"({ "type": "RowLayout", "countsScale": true })", Box(100, 100) + "," + Box(100, 100));
    Step();
    group->Child(0)->GetTransform().SetLocalScale({ 0.5f, 0.5f, 1 });
    Layout::Rebuild(group);
    EXPECT_EQ(RectOf(group->Child(1)).AnchoredPosition().x, 100);
    EXPECT_EQ(RectOf(group->Child(0)).AnchoredPosition().x, 25);
}

TEST_F(LayoutTest, MovingAChildByHandIsLeftAlone)
{
    const Ref<Object> group = MakeGroup(R"({ "type": "RowLayout" })", Box(100, 100) + "," + Box(100, 100));
    Step();
    RectOf(group->Child(0)).SetAnchoredPosition({ 77, 0 });
    Step();
    EXPECT_EQ(RectOf(group->Child(0)).AnchoredPosition().x, 77);
    RectOf(group->Child(0)).SetWidth(80);
    Step();
    EXPECT_EQ(RectOf(group->Child(0)).AnchoredPosition().x, 40);
}

TEST_F(LayoutTest, PicturesKeepTheirProportions)
{
    const struct {
        const char* mode;
        Vector2 expected;
    } cases[] = { { "InsideParent", { 400, 200 } }, { "AroundParent", { 600, 300 } }, { "HeightFromWidth", { 80, 40 } },
        { "WidthFromHeight", { 60, 30 } } };
    for (const auto& [mode, expected] : cases) {
        const Ref<Object> frame = Make(
            R"({ "rect": { "size": [400, 300] }, "children": [{ "rect": { "size": [80, 30] }, "components": [
                 { "type": "AspectFitter", "ratio": 2, "mode": ")"
            + std::string(mode) + R"(" }] }] })");
        Step();
        EXPECT_EQ(RectOf(frame->Child(0)).Size(), expected) << mode;
    }
}

TEST_F(LayoutTest, BadgesStickToEntriesThatLayoutMoves)
{
    const Ref<Object> group = MakeGroup(R"({ "type": "RowLayout" })", Box(100, 100) + "," + Box(100, 100));
    const Ref<Object> badge = Make(R"({ "name": "Badge", "rect": { "size": [10, 10] }, "components": [
        { "type": "PositionConstraint", "offset": [20, -30, 0] }, { "type": "ScaleConstraint" }] })");
    const Ref<PositionConstraint> constraint = badge->GetComponent<PositionConstraint>();
    constraint->SetTarget(group->Child(1));
    badge->GetComponent<ScaleConstraint>()->SetTarget(group->Child(1));
    group->Child(1)->GetTransform().SetLocalScale({ 2, 2, 2 });
    Step();
    const auto expectAt = [&](Vector2 place) {
        EXPECT_NEAR(RectOf(badge).AnchoredPosition().x, place.x, 0.01f);
        EXPECT_NEAR(RectOf(badge).AnchoredPosition().y, place.y, 0.01f);
    };
    expectAt({ -200 + 150 + 20, 100 - 50 - 30 });
    EXPECT_NEAR(badge->GetTransform().LocalScale().x, 2, 1e-5);

    RectOf(group->Child(0)).SetWidth(60);
    constraint->SetWeight(0.5f);
    Step(); // in the very frame of the new layout
    expectAt(Vector2(-200 + 110 + 20, 20) * 0.5f);
}

} // namespace
} // namespace engine
