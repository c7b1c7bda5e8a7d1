#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/text/Label.h"
#include "hud/RewardControl.h"
#include "level/UseMagnifier.h"
#include "props/CompassProp.h"
#include "props/PropBar.h"
#include "store/ItemStoreViews.h"
#include "store/StoreCells.h"
#include "support/FirstMapApp.h"
#include "widgets/LevelScreen.h"
#include "widgets/PropButtonEvents.h"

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
    static Ref<engine::Button> Button()
    {
        return PropBar::GetRadarProp()->Button(PropType::MagnifiersProp)->FindComponent<engine::Button>();
    }
    static bool IsUsable() { return Button()->IsInteractable(); }

    Ref<Object> target;
};

} // namespace

TEST_F(MagnifierTest, ATapSpendsOneAndSearchesOnlyWithOne)
{
    Begin();
    EnterMap();
    PlayerDataMgr::Instance().SetMagnifierCount(1);
    target = Level().HintTarget();
    Button()->Press();
    EXPECT_EQ(PlayerDataMgr::Instance().MagnifierCount(), 0);
    Step(120);
    EXPECT_TRUE(IsCircleShown());
    Find(target);
    Button()->Press(); // the store's door
    Step(120);
    EXPECT_FALSE(IsCircleShown());
}

TEST_F(MagnifierTest, NoneIsSpentWhenABannerLiftsItUnderTheFinger)
{
    Begin();
    EnterMap();
    PlayerDataMgr::Instance().SetMagnifierCount(1);
    EventMgr::Instance().Raise(UpdateBannerHeightEvent());
    Step(10);
    Button()->Press();
    EXPECT_EQ(PlayerDataMgr::Instance().MagnifierCount(), 1);
    Step(10);
    Button()->Press();
    EXPECT_EQ(PlayerDataMgr::Instance().MagnifierCount(), 0);
}

TEST_F(MagnifierTest, TheCircleStaysUntilItsThingIsFound)
{
    Play();
    Step(120);
    EXPECT_TRUE(IsCircleShown());
    Find(target);
    EXPECT_FALSE(IsCircleShown());
    EXPECT_TRUE(IsUsable());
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
}

TEST_F(MagnifierTest, AThingFoundOnTheWayThereGetsNoCircle)
{
    Play();
    Step(10);
    Find(target);
    Step(120);
    EXPECT_FALSE(IsCircleShown());
    EXPECT_TRUE(IsUsable());
}

TEST_F(MagnifierTest, TheNextSearchIsItsOwnWhateverTheLastOneStillWaitsFor)
{
    Play();
    Step(20);
    target->FindComponent<InteractionItem>()->ShowEffect();
    Step(2);
    ASSERT_TRUE(IsUsable());
    ASSERT_TRUE(Level().MagnifierFindItem());
    Step(35); // the first search would have arrived by now
    EXPECT_FALSE(IsUsable()) << "a tap would spend another one on the same thing";
    Step(60);
    EXPECT_TRUE(IsCircleShown());
}

/// The last find may have opened an area, whose popup covers the picture and then takes the camera there.
TEST_F(MagnifierTest, PopupsWaitUntilItsThingWasSeen)
{
    Play();
    bool hasCome = false;
    LevelManager::Instance()->AddActionInQueueTask(
        [&] { hasCome = true; }, LevelPopSort::AreaUnlock, QueueTaskScenesType::Normal);
    Step(120);
    EXPECT_TRUE(IsCircleShown());
    EXPECT_FALSE(hasCome);
    Step(60);
    EXPECT_TRUE(hasCome);
}

TEST_F(MagnifierTest, PopupsWaitNoLongerOnceItsThingIsFound)
{
    Play();
    Step(10);
    Find(target);
    EXPECT_FALSE(QueueTaskManager::Instance().IsLocked(QueueTaskScenesType::Normal));
}

TEST_F(MagnifierTest, NothingIsSpentWhenEverythingIsFound)
{
    Begin();
    EnterMap();
    while (!Level().ItemsInReach().empty()) {
        Level().FindItem(Level().ItemsInReach().front());
    }
    PlayerDataMgr::Instance().SetMagnifierCount(1);
    PlayerDataMgr::Instance().SetCompassCount(1);
    Button()->Press();
    PropBar::GetRadarProp()->GetObject().FindComponent<CompassProp>(true)->Use();
    EXPECT_EQ(PlayerDataMgr::Instance().MagnifierCount(), 1);
    EXPECT_EQ(PlayerDataMgr::Instance().CompassCount(), 1);
}

TEST_F(MagnifierTest, OneThatIsGivenFliesToItsButton)
{
    Begin();
    EnterMap();
    struct Counter : engine::Tracked {
        void OnArrived(const MagnifiersDoScaleAnimationEvent&) { ++arrived; }
        int arrived = 0;
    } counter;
    EventMgr::Instance().AddListener<MagnifiersDoScaleAnimationEvent>({ &counter, &Counter::OnArrived });
    const Ref<Object> picture =
        LevelScreen::Current()->GetObject().FindComponent<RewardControl>()->GetObject().Find("Picture");
    EXPECT_EQ(picture->GetTransform().LocalScale().x, 0);
    PlayerDataMgr::Instance().SetCoin(100);
    ViewMgr::Instance()->ShowView<ItemFreeStoreView>({ .data = ViewDatas::Of(PropsType::Magnifier) });
    ASSERT_TRUE(app->StepUntil([] { return IsShown("ItemFreeStoreView"); }, 5));
    Step(60); // it has moved in
    const auto store = ViewMgr::Instance()->GetView<ItemFreeStoreView>();
    store->GetObject().FindComponent<CoinProductItem>()->OnCoinBuyBtnClick();
    Step(15);
    EXPECT_GT(picture->GetTransform().LocalScale().x, 1);
    EXPECT_EQ(counter.arrived, 0);
    const Ref<engine::Label> count = Button()->GetObject().Find("Count")->FindComponent<engine::Label>();
    EXPECT_EQ(count->Text(), std::to_string(PlayerDataMgr::Instance().MagnifierCount() - 1));
    Step(60);
    EXPECT_EQ(picture->GetTransform().LocalScale().x, 0);
    EXPECT_EQ(counter.arrived, 1);

    LevelScreen::Current()->MagnifierButton()->SetActive(false); // it comes with its lesson
    EventMgr::Instance().Raise(EventLevelCollectMagnifiers());
    for (int frame = 0; frame < 60; ++frame) {
        Step();
        EXPECT_EQ(picture->GetTransform().LocalPosition(), engine::Vector3()) << frame;
    }
    EXPECT_EQ(picture->GetTransform().LocalScale().x, 0);
    EXPECT_EQ(count->Text(), std::to_string(PlayerDataMgr::Instance().MagnifierCount()));
}
