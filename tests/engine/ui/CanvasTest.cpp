#include "support/TestApp.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

class CanvasTest : public test::AppTest { };

/// The game keeps spotlight radii as world units of a 9:16 screen and scales them by
/// the canvas's height. On every screen they must surround the same button.
TEST_F(CanvasTest, ASpotlightFitsTheSameButtonOnEveryScreen)
{
    const Ref<Object> canvas = Canvas::Create();
    const Ref<RectTransform> button = RectTransform::Of(Object::Create("Button", canvas));
    button->SetSizeDelta({ 276, 276 });
    for (const int height : { 1920, 2400 }) {
        Screen::SetWindowSize(1080, height);
        EXPECT_EQ(RectTransform::Of(canvas)->Size(), Vector2(1080, static_cast<float>(height)));
        const float radius = 0.72f / (Canvas::Height() / 1920);
        const auto corners = button->WorldCorners();
        EXPECT_NEAR(corners[3].x - corners[0].x, 2 * radius, 0.01) << height;

        const float units = radius / Canvas::WorldUnitsPerUnit();
        EXPECT_NEAR(units, 138.24, 0.01) << height;
        const float pixels = Camera::Interface()->WorldToScreen({ radius, 0 }).x - 540;
        EXPECT_NEAR(pixels, 138.24, 0.01) << height;
    }
}

TEST_F(CanvasTest, FillsTheViewOfTheInterfaceCamera)
{
    const Ref<Object> canvas = Canvas::Create();
    for (const Vector2 window : { Vector2 { 540, 960 }, { 1080, 2400 }, { 2000, 1000 } }) {
        Screen::SetWindowSize(static_cast<int>(window.x), static_cast<int>(window.y));
        const Rect view = Camera::Interface()->VisibleArea();
        const auto corners = RectTransform::Of(canvas)->WorldCorners();
        EXPECT_NEAR(corners[0].x, view.x, 1e-4);
        EXPECT_NEAR(corners[0].y, -5, 1e-4);
        EXPECT_NEAR(corners[2].x, view.Right(), 1e-4);
        EXPECT_NEAR(corners[2].y, 5, 1e-4);
        EXPECT_TRUE(RectTransform::Of(canvas)->ContainsScreenPoint(Screen::Size() / 2));
        EXPECT_FALSE(RectTransform::Of(canvas)->ContainsScreenPoint(Screen::Size() + Vector2 { 5, 0 }));
    }
}

} // namespace
} // namespace engine
