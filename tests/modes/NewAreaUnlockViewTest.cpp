#include "modes/findit/NewAreaUnlockView.h"

#include "core/EventMgr.h"
#include "engine/text/Label.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "support/GameViews.h"

namespace vistoro {
namespace {

class NewAreaUnlockViewTest : public test::ViewsTest {
protected:
    NewAreaUnlockViewTest() { engine::Object::Create("LevelManager")->AddComponent<LevelManager>(); }

    engine::Ref<NewAreaUnlockView> Open(int area)
    {
        done.clear();
        const NewAreaUnlockData data { "hawaii", area, {}, [this] { done += "unlock "; },
            [this](const engine::Action& arrived) {
                done += "camera ";
                arrived();
            } };
        return Show<NewAreaUnlockView>(ViewDatas::Of(data));
    }

    std::string done;
};

TEST_F(NewAreaUnlockViewTest, TheQuarterOpensOnceWhateverThePlayerAnswers)
{
    const struct {
        std::function<void(const engine::Ref<NewAreaUnlockView>&)> answer;
        std::string done;
    } cases[] = {
        { [](const auto& view) { Press(view, "Close"); }, "unlock " },
        { [](const auto& view) { Press(view, "NextArea"); }, "camera " },
        { [this](const auto&) {
             PressBack();
             PressBack(); // while it fades
         },
            "unlock " },
        { [](const auto&) { EventMgr::Instance().Raise(LevelPopViewCloseEvent()); }, "" }, // the level goes
    };
    for (const auto& each : cases) {
        each.answer(Open(3));
        ASSERT_TRUE(app->StepUntil([this] { return !views->IsViewShow<NewAreaUnlockView>(); }));
        EXPECT_EQ(done, each.done);
        Step();
    }
}

TEST_F(NewAreaUnlockViewTest, ItSaysWhichQuarterAndWhereItLies)
{
    const auto view = Open(4);
    const auto find = [&](const char* path) { return view->GetObject().Find(path); };
    EXPECT_EQ(find("Window/Ribbon/Title")->GetComponent<engine::Label>()->Text(), "Area 4 is open!");
    const std::string map = "Window/Content/SmallMap/";
    EXPECT_TRUE(find((map + "Place4/Area4").c_str())->IsActiveInTree());
    EXPECT_FALSE(find((map + "Place1/Area1").c_str())->IsActiveInTree());
}

} // namespace
} // namespace vistoro
