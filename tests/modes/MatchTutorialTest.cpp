#include "core/ViewMgr.h"
#include "data/GameGlobalData.h"
#include "engine/input/Keys.h"
#include "engine/input/Touches.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "modes/match/MatchTutorialView.h"
#include "support/GameApp.h"

using namespace vistoro;
using engine::Touches;

namespace {

class MatchTutorialTest : public vistoro::test::GameApp {
protected:
    MatchTutorialTest()
    {
        Start();
        EXPECT_TRUE(StepToHome());
        ViewMgr::Instance()->ShowView<MatchTutorialView>({ .isSync = true });
        Step(60);
    }

    static bool IsShown() { return ViewMgr::Instance()->IsViewShow<MatchTutorialView>(); }
    static long Page()
    {
        const auto view = ViewMgr::Instance()->GetView<MatchTutorialView>();
        return std::lround(view->GetObject().FindComponent<engine::ScrollView>()->HorizontalPosition() * 100);
    }
    /// Drags by this part of a page, and rests before letting go when it is slow.
    void Drag(float pages, bool isSlow)
    {
        const engine::Vector2 middle = engine::Screen::Size() / 2;
        const float way = -pages * 776 / 1080 * engine::Screen::Size().x;
        Touches::ScriptDown(middle);
        Step();
        for (int i = 1; i <= 10; ++i) {
            Touches::ScriptMove(middle + engine::Vector2 { way * static_cast<float>(i) / 10, 0 });
            Step();
        }
        Step(isSlow ? 10 : 0);
        Touches::ScriptUp();
        Step(40);
    }
};

} // namespace

TEST_F(MatchTutorialTest, PagesTurnBySwipeAndSettleOnTheNearestOne)
{
    Drag(0.4f, true);
    EXPECT_EQ(Page(), 0);
    Drag(0.65f, true);
    EXPECT_EQ(Page(), 100);
    Drag(0.2f, false); // there is no third one
    EXPECT_EQ(Page(), 100);
    Drag(-0.2f, false);
    EXPECT_EQ(Page(), 0);
}

TEST_F(MatchTutorialTest, TheWheelTurnsWholePages)
{
    const auto turn = [this](float lines) {
        Touches::ScriptWheel(engine::Screen::Size() / 2, lines);
        Step(40);
        return Page();
    };
    EXPECT_EQ(turn(-1), 100);
    EXPECT_EQ(turn(1), 0);
    Touches::ScriptWheel(engine::Screen::Size() / 2, -1);
    Step(5);
    engine::Keys::ScriptPress(engine::Key::Back); // meant in earnest: the player has turned the page
    Step(5);
    EXPECT_FALSE(IsShown());
}

TEST_F(MatchTutorialTest, TheBackKeyReadsOnBeforeItCloses)
{
    EXPECT_TRUE(GameGlobalData::LocalData().HaveShowMatchDescriptionPageView());
    for (int press = 0; press < 2; ++press) { // at once, as many do
        engine::Keys::ScriptPress(engine::Key::Back);
        Step(5);
    }
    Step(40);
    EXPECT_TRUE(IsShown());
    EXPECT_EQ(Page(), 100);
    engine::Keys::ScriptPress(engine::Key::Back);
    Step(5);
    EXPECT_FALSE(IsShown());
}
