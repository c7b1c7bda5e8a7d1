#include "level/LoadingView.h"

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

} // namespace
} // namespace vistoro
