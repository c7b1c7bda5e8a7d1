#include "level/LoadingView.h"

#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "support/GameViews.h"

namespace vistoro {
namespace {

using LoadingViewTest = test::ViewsTest;

TEST_F(LoadingViewTest, TheCurtainOpensBeforeTheViewCloses)
{
    for (int time = 0; time < 2; ++time) {
        const auto curtain = Show<LoadingView>();
        Step(60);
        PressBack();
        EXPECT_TRUE(curtain->IsActived());
        curtain->CloseLoading();
        Step(10);
        EXPECT_TRUE(curtain->IsActived());
        Step(60);
        EXPECT_FALSE(curtain->IsActived());
    }
}

TEST_F(LoadingViewTest, TheCurtainCoversAWindowThatGrowsMeanwhile)
{
    engine::Screen::SetWindowSize(650, 1000);
    const auto clouds = engine::RectTransform::Of(Show<LoadingView>()->GetObject().Find("Clouds"));
    engine::Screen::SetWindowSize(400, 1000);
    EXPECT_NEAR(clouds->Size().y * clouds->LocalScale().y, engine::Canvas::Height(), 1);
}

} // namespace
} // namespace vistoro
