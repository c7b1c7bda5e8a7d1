#include "Game.h"
#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/ui/Slider.h"
#include "support/ViewTest.h"
#include "widgets/ChangePositionDotX.h"
#include "widgets/HorizontalBgTextLayout.h"
#include "widgets/SetCenter.h"

namespace vistoro {
namespace {

using engine::Object;
using engine::Ref;

class RowsTest : public engine::test::ViewTest {
protected:
    RowsTest() { RegisterGameTypes(); }

    /// Three elements 100, 40 and 60 wide, the last one hung by its left edge, and this component.
    Ref<Object> MakeRow(const std::string& component)
    {
        return Make(R"({ "name": "Row", "rect": { "size": [600, 100] }, "components": [ )" + component + R"( ],
            "children": [ { "name": "A", "rect": { "size": [100, 50], "position": [7, 5] } },
                { "name": "B", "rect": { "size": [40, 50] } },
                { "name": "C", "rect": { "size": [60, 50], "pivot": [0, 0.5] } } ] })");
    }
    static std::vector<float> MiddlesOf(const Ref<Object>& row)
    {
        std::vector<float> middles;
        for (const auto& child : row->Children()) {
            middles.push_back(AreaOf(child).Center().x);
        }
        return middles;
    }
};

TEST_F(RowsTest, ElementsStandSideBySideAroundTheMiddle)
{
    const auto even = MakeRow(R"({ "type": "SetCenter", "space": 10, "rectTransforms": ["A", "B", "C"] })");
    even->GetComponent<SetCenter>()->ShowUI();
    Step();
    EXPECT_EQ(MiddlesOf(even)[0], 7);
    Step();
    EXPECT_EQ(MiddlesOf(even), (std::vector<float> { -60, 20, 80 }));
    EXPECT_EQ(RectOf(even->Child(0)).AnchoredPosition().y, 5);

    const auto uneven =
        MakeRow(R"({ "type": "ChangePositionDotX", "spaces": [10, 30], "rectTransforms": ["A", "B", "C"] })");
    uneven->GetComponent<ChangePositionDotX>()->ChangePosition();
    Step();
    EXPECT_EQ(MiddlesOf(uneven), (std::vector<float> { -70, 10, 90 }));
}

TEST_F(RowsTest, TextsShareTheLargestSizeThatFits)
{
    const auto back = Make(R"({ "name": "Back", "rect": { "size": [500, 100] },
        "components": [ { "type": "HorizontalBgTextLayout", "bgRect": "Back", "rectTransforms": ["Icon", "One", "Two"],
            "spaces": [10, 10], "TextMaxFontSize": 50, "TextMinFontSize": 20 } ],
        "children": [ { "name": "Icon", "rect": { "size": [80, 80] } },
            { "name": "One", "components": [ { "type": "Label", "wraps": false }, { "type": "SizeFitter", "width": true } ] },
            { "name": "Two", "components": [ { "type": "Label", "wraps": false }, { "type": "SizeFitter", "width": true } ] } ] })");
    const auto one = back->Find("One")->GetComponent<engine::Label>();
    const auto two = back->Find("Two")->GetComponent<engine::Label>();
    const auto fit = [&](const std::string& text) {
        one->SetText(text);
        two->SetText("12");
        back->GetComponent<HorizontalBgTextLayout>()->ChangePosition();
        Step();
        EXPECT_EQ(one->FontSize(), two->FontSize());
        return one->FontSize();
    };
    EXPECT_EQ(fit("short"), 50);

    const float size = fit("a text with more letters");
    EXPECT_GT(size, 20);
    EXPECT_LT(size, 50);
    const engine::Rect first = AreaOf(back->Child(0)), last = AreaOf(back->Child(2));
    EXPECT_LT(last.Right() - first.x, 500);
    EXPECT_NEAR(last.Right() + first.x, 0, 1);

    EXPECT_EQ(fit("a text with so many letters that no size at all is small enough for it to fit"), 20);
}

TEST_F(RowsTest, RowsBeginWhereReadingDoes)
{
    engine::Texts::SetLanguage("ar");
    const auto row = Make(R"({ "name": "Row", "rect": { "size": [600, 100] },
        "components": [ { "type": "FollowsReading", "pointers": ["Arrow"] } ],
        "children": [ { "name": "Icon", "rect": { "anchor": "left", "position": [50, 0], "size": [40, 40] } },
            { "name": "Text", "rect": { "anchor": "stretch", "inset": [100, 0, 20, 0] }, "components": [ { "type": "Label", "alignment": "Left" } ] },
            { "name": "Arrow", "rect": { "anchor": "right", "position": [-50, 0], "size": [40, 40] } } ] })");
    const auto text = row->FindComponent<engine::Label>();
    EXPECT_EQ(MiddlesOf(row), (std::vector<float> { 250, -40, -250 }));
    EXPECT_EQ(text->Alignment(), engine::TextAlignment::Right);
    EXPECT_EQ(RectOf(row->Child(2)).LocalScale().x, -1);
    engine::Texts::SetLanguage("en");
    EXPECT_EQ(MiddlesOf(row), (std::vector<float> { -250, 40, 250 }));
    EXPECT_EQ(text->Alignment(), engine::TextAlignment::Left);
}

TEST_F(RowsTest, ACrossChangesSidesByItself)
{
    const auto window = Make(R"({ "name": "Window", "rect": { "size": [600, 100] }, "children": [
        { "name": "Cross", "rect": { "anchor": "top-right", "position": [-34, 0], "size": [40, 40] },
          "components": [ { "type": "FollowsReading", "movesItself": true } ] } ] })");
    EXPECT_EQ(MiddlesOf(window), (std::vector<float> { 266 }));
    engine::Texts::SetLanguage("ar");
    EXPECT_EQ(MiddlesOf(window), (std::vector<float> { -266 }));
}

TEST_F(RowsTest, BarsWithinRowsGrowFromWhereReadingBegins)
{
    // As in the shipped bar: the fill's area leaves room for the round end.
    const auto row = Make(
        R"({ "name": "Row", "rect": { "size": [600, 100] }, "components": [ { "type": "FollowsReading" } ], "children": [
        { "name": "Bar", "rect": { "size": [200, 20], "position": [50, 0] },
          "components": [ { "type": "FollowsReading" }, { "type": "Slider", "fill": "Fill", "value": 0.5 } ],
          "children": [ { "name": "Area", "rect": { "anchor": "stretch", "inset": [0, 0, 20, 0] }, "children": [
              { "name": "Fill", "rect": { "anchor": "stretch", "pivot": [0, 0.5], "size": [20, 0] } } ] } ] } ] })");
    const auto slider = row->FindComponent<engine::Slider>();
    const auto fillOf = [&] { return AreaOf(row->Find("Bar/Area/Fill")); };
    Step();
    const float start = fillOf().x, width = fillOf().width;
    EXPECT_EQ(width, 110);
    engine::Texts::SetLanguage("ar");
    EXPECT_EQ(AreaOf(row->Child(0)).Center().x, -50);
    EXPECT_EQ(fillOf().Right(), -start);
    EXPECT_EQ(fillOf().width, width);
    slider->SetValue(1);
    EXPECT_EQ(fillOf().Right(), -start);
    EXPECT_EQ(fillOf().width, 200);
}

TEST_F(RowsTest, ButtonsSideBySideShareTheSizeOfTheLongestText)
{
    const auto row = Make(R"({ "name": "Row", "components": [ { "type": "SharedTextSize" } ], "children": [
        { "name": "A", "rect": { "size": [200, 90] }, "components": [ { "type": "Label", "size": 50, "bestFit": true, "text": "No" } ] },
        { "name": "B", "rect": { "size": [200, 90] }, "components": [ { "type": "Label", "size": 50, "bestFit": true, "text": "Certainly not" } ] },
        { "name": "Badge", "rect": { "size": [200, 90] }, "components": [ { "type": "Label", "size": 30, "bestFit": true, "text": "3/1" } ] } ] })");
    const auto texts = row->FindComponents<engine::Label>();
    Step();
    EXPECT_LT(texts[0]->ShownFontSize(), 40);
    EXPECT_EQ(texts[0]->ShownFontSize(), texts[1]->ShownFontSize());
    texts[1]->SetText("Yes");
    Step();
    EXPECT_EQ(texts[0]->ShownFontSize(), 50) << "there is room again, and a badge's small print doesn't matter";
}

} // namespace
} // namespace vistoro
