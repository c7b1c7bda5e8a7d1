#include "widgets/SteppedReveal.h"
#include "data/GameConfig.h"
#include "engine/ui/CanvasGroup.h"
#include "modes/events/EventsTipView.h"
#include "support/GameViews.h"

using namespace vistoro;

namespace {

class SteppedRevealTest : public vistoro::test::ViewsTest {
protected:
    SteppedRevealTest() { GameConfig::InitGameConfig(); }

    static float AlphaOf(const engine::Ref<EventsTipView>& view, std::string_view part)
    {
        for (const auto& group : view->GetObject().FindComponents<engine::CanvasGroup>()) {
            if (group->GetObject().Name() == part) {
                return group->Alpha();
            }
        }
        return -1;
    }
};

} // namespace

TEST_F(SteppedRevealTest, PartsComeInOrderAndBeginAnewAfterAnEarlyClose)
{
    for (int showing = 0; showing < 2; ++showing) {
        const auto view = Show<EventsTipView>();
        Step(24); // 0.4 s: the first part is there, the second on its way
        EXPECT_FLOAT_EQ(AlphaOf(view, "Step1"), 1);
        EXPECT_FLOAT_EQ(AlphaOf(view, "Step2"), 0);
        if (showing == 1) {
            Step(80);
            EXPECT_FLOAT_EQ(AlphaOf(view, "Step3"), 1);
        }
        view->CloseSelf();
        Step(2);
    }
}
