#include "core/BgTextLayout.h"

#include "Game.h"
#include "engine/text/Label.h"
#include "support/ViewTest.h"

namespace vistoro {
namespace {

class BgTextLayoutTest : public engine::test::ViewTest {
protected:
    BgTextLayoutTest() { RegisterGameTypes(); }

    /// Fits a background to a text of this many short lines, 40 units around it, at most two lines.
    void Fit(int lines)
    {
        const auto object = Make(R"({
            "name": "Back", "rect": { "size": [500, 500] },
            "components": [ { "type": "BgTextLayout", "layoutType": "Height", "bgRect": "Back", "textRect": "Text",
                "heightEdgeDistance": 40, "maxLine": 2 } ],
            "children": [ { "name": "Text", "rect": { "size": [400, 300] }, "components": [ { "type": "Label" } ] } ] })");
        text = object->Child(0)->GetComponent<engine::Label>();
        std::string content = "one";
        for (int i = 1; i < lines; ++i) {
            content += "\nmore";
        }
        text->SetText(content);
        object->GetComponent<BgTextLayout>()->Refresh();
        Step();
        backHeight = RectOf(object).Size().y;
        textHeight = text->GetRectTransform().Size().y;
    }

    engine::Ref<engine::Label> text;
    float backHeight = 0, textHeight = 0;
};

TEST_F(BgTextLayoutTest, TheBackgroundFollowsTheTextUpToItsLimit)
{
    Fit(1);
    const float oneLine = textHeight;
    EXPECT_FALSE(text->HasBestFit());
    EXPECT_FLOAT_EQ(backHeight, oneLine + 40);

    Fit(2);
    EXPECT_FALSE(text->HasBestFit());
    EXPECT_NEAR(textHeight, oneLine * 2, 1);
    EXPECT_FLOAT_EQ(backHeight, textHeight + 40);

    Fit(3); // smaller letters instead of a third line's height
    EXPECT_TRUE(text->HasBestFit());
    EXPECT_LT(text->ShownFontSize(), text->FontSize());
    EXPECT_NEAR(backHeight, oneLine * 2 + 40, 1);
}

} // namespace
} // namespace vistoro
