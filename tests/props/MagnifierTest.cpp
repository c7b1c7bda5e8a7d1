#include "level/UseMagnifier.h"
#include "props/PropBar.h"
#include "support/FirstMapApp.h"

using namespace vistoro;
using engine::Object;
using engine::Ref;

namespace {

class MagnifierTest : public vistoro::test::FirstMapApp {
protected:
    void Play()
    {
        Begin();
        EnterMap();
        target = Level().HintTarget();
        ASSERT_TRUE(Level().MagnifierFindItem());
        EXPECT_FALSE(IsUsable()) << "one search at a time";
    }
    static bool IsCircleShown() { return LevelManager::Instance()->UseMagnifier()->IsShowing(); }
    static bool IsUsable()
    {
        return PropBar::GetRadarProp()
            ->Button(PropType::MagnifiersProp)
            ->FindComponent<engine::Button>()
            ->IsInteractable();
    }

    Ref<Object> target;
};

} // namespace

TEST_F(MagnifierTest, TheCircleStaysUntilItsThingIsFound)
{
    Play();
    Step(120);
    EXPECT_TRUE(IsCircleShown());
    Find(target);
    EXPECT_FALSE(IsCircleShown());
    EXPECT_TRUE(IsUsable());
    TakeFaults();
}

/// Match pairs go together: the second tap takes away what the circle lies around.
TEST_F(MagnifierTest, AThingThatVanishesFreesTheButton)
{
    Play();
    Step(120);
    engine::Destroy(target);
    Step(5);
    EXPECT_FALSE(IsCircleShown());
    EXPECT_TRUE(IsUsable());
    TakeFaults();
}

TEST_F(MagnifierTest, AThingFoundOnTheWayThereGetsNoCircle)
{
    Play();
    Step(10);
    Find(target);
    Step(120);
    EXPECT_FALSE(IsCircleShown());
    EXPECT_TRUE(IsUsable());
    TakeFaults();
}
