#include "home/BackgroundView.h"

#include "core/DialogView.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "support/GameViews.h"

namespace vistoro {
namespace {

class BackgroundViewTest : public test::ViewsTest {
protected:
    engine::Ref<BackgroundView> home = Show<BackgroundView>();

    engine::Ref<engine::Toggle> Tab(std::string_view name) const
    {
        return home->GetObject().Find("Tabs/" + std::string(name))->GetComponent<engine::Toggle>();
    }
    float Place() const { return home->GetObject().FindComponent<engine::ScrollView>()->HorizontalPosition(); }
};

TEST_F(BackgroundViewTest, TabsSlideToTheirPages)
{
    EXPECT_EQ(home->ThisPage(), EToggleViewType::Home);
    Step();
    EXPECT_NEAR(Place(), 0.5f, 0.001f);
    Tab("EventsTab")->SetOn(true);
    EXPECT_EQ(home->ThisPage(), EToggleViewType::Events);
    Step(40);
    EXPECT_NEAR(Place(), 1, 0.001f);

    home->ShowFragmentView(EToggleViewType::Store); // by code
    Step(40);
    EXPECT_TRUE(Tab("StoreTab")->IsOn());
    EXPECT_FALSE(Tab("EventsTab")->IsOn());
    EXPECT_NEAR(Place(), 0, 0.001f);
}

TEST_F(BackgroundViewTest, TheBackKeyAsksBeforeTheGameEnds)
{
    PressBack();
    Press(WaitFor<DialogView>(), "No");
    EXPECT_FALSE(engine::App::IsQuitting());
    EXPECT_TRUE(home->IsActived());
    PressBack();
    Press(WaitFor<DialogView>(), "Yes");
    EXPECT_TRUE(engine::App::IsQuitting());
}

} // namespace
} // namespace vistoro
