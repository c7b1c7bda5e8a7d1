#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/CanvasGroup.h"
#include "showcase/ShowcaseTypes.h"
#include "showcase/WidgetsPage.h"
#include "support/GameViews.h"

namespace vistoro {
namespace {

using engine::RectTransform;
using engine::Touches;
using engine::Vector2;
using showcase::SheetView;

/// The showcase's view, which is a sheet 1100 units high that goes down by 1160.
class HalfPageAnimationTest : public test::ViewsTest {
protected:
    static void SetUpTestSuite() { showcase::RegisterShowcaseTypes(); }
    void Open()
    {
        view = Show<SheetView>();
        sheet = RectTransform::Of(view->GetObject().Find("Sheet"));
    }
    float Dark() const { return engine::CanvasGroup::StateOf(*view->GetObject().Find("Veil")).alpha; }
    /// Pulls by the button on the sheet, by canvas units downwards, and leaves the finger there.
    void Pull(float units)
    {
        const auto button = RectTransform::Of(view->GetObject().Find("Sheet/Content/Play"));
        const Vector2 start = engine::Camera::Interface()->WorldToScreen(button->Position());
        const float pixels = units * engine::Screen::Size().x / 1080;
        Touches::ScriptDown(start);
        Step();
        const float slack = pixels > 0 ? engine::Touch::Roll() : -engine::Touch::Roll(); // until the drag begins
        for (int i = 1; i <= 8; ++i) {
            Touches::ScriptMove(start - Vector2 { 0, slack + pixels * static_cast<float>(i) / 8 });
            Step();
        }
    }
    void Release()
    {
        Touches::ScriptUp();
        Step();
    }

    engine::Ref<SheetView> view;
    engine::Ref<RectTransform> sheet;
};

TEST_F(HalfPageAnimationTest, ASheetPulledALittleSpringsBackAndPulledFurtherTakesItsViewAlong)
{
    constexpr float Travel = 1160;
    const struct {
        float share;
        bool stays;
    } cases[] = { { 0.15f, true }, { -0.2f, true }, { 0.25f, false } };
    Open();
    EXPECT_EQ(Dark(), 0);
    EXPECT_FLOAT_EQ(sheet->AnchoredPosition().y, -60);
    Step(25);
    EXPECT_FLOAT_EQ(sheet->AnchoredPosition().y, 1100);
    EXPECT_EQ(Dark(), 1);
    for (const auto& each : cases) {
        Pull(each.share * Travel);
        EXPECT_NEAR(sheet->AnchoredPosition().y, 1100 - std::max(each.share, 0.0f) * Travel, 2) << each.share;
        EXPECT_EQ(Dark() < 1, each.share > 0);
        Release();
        Step(25);
        ASSERT_EQ(views->IsViewShow<SheetView>(), each.stays) << each.share;
        if (each.stays) {
            EXPECT_FLOAT_EQ(sheet->AnchoredPosition().y, 1100);
            EXPECT_EQ(Dark(), 1);
        }
    }
}

TEST_F(HalfPageAnimationTest, ASecondTapThatSlipsLetsASheetRise)
{
    Open();
    Step(8);
    const Vector2 onSheet { 270, 60 };
    Touches::ScriptDown(onSheet);
    Step();
    Touches::ScriptMove(onSheet + Vector2 { 0, 8 });
    Step();
    Release();
    Step(25);
    EXPECT_TRUE(views->IsViewShow<SheetView>());
}

TEST_F(HalfPageAnimationTest, AFingerThatCameTooEarlyTakesHoldOnceTheSheetRests)
{
    Open();
    Step(10);
    Pull(0); // still on its way up
    Step(10);
    ASSERT_FLOAT_EQ(sheet->AnchoredPosition().y, 1100);
    Touches::ScriptMove({ 300, 200 });
    Step();
    EXPECT_FLOAT_EQ(sheet->AnchoredPosition().y, 1100); // no jump to where the finger is
    Release();
    Step(25);
    EXPECT_TRUE(views->IsViewShow<SheetView>());
    PressBack();
    Step(25);
    EXPECT_FALSE(views->IsViewShow<SheetView>());
}

} // namespace
} // namespace vistoro
