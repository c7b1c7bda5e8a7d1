#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ViewMgr.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "hud/CollectTip.h"
#include "hud/PictureLevelView.h"
#include "level/LevelViewBase.h"
#include "modes/findit/AreaMiniMapItem.h"
#include "props/AreaTipConfig.h"
#include "props/AreaTipManager.h"
#include "support/FirstMapApp.h"

using namespace vistoro;
using engine::Object;

namespace {

class AreaTipTest : public vistoro::test::FirstMapApp {
protected:
    void Play(bool isOn = true)
    {
        Begin();
        const auto config = GameConfig::GetConfig<AreaTipConfig>();
        config->is_open_area_tip = isOn;
        config->area_tip_guide_unlock_find_count = 2;
        EnterMap();
    }
    static bool HasMiniMap()
    {
        const Object& screen = LevelManager::Instance()->ActiveLevelViewBase()->LevelViewBase()->GetObject();
        return static_cast<bool>(screen.FindComponent<AreaMiniMapItem>()); // of those that are active
    }
    static engine::Vector2 PixelOf(const Object& object)
    {
        return engine::Camera::Interface()->WorldToScreen(object.GetTransform().Position());
    }
    /// Else nobody can tap what it lights, and nothing else reacts.
    static bool IsLightOnScreen()
    {
        const engine::Vector2 light = PixelOf(*ViewMgr::GetTopView()->GetObject().Find("Spotlight/Prop"));
        return engine::Rect { 0, 0, engine::Screen::Size().x, engine::Screen::Size().y }.Contains(light);
    }
};

} // namespace

TEST_F(AreaTipTest, TheRemoteValueCountsUntilThePlayerHasChosen)
{
    Begin();
    const auto config = GameConfig::GetConfig<AreaTipConfig>();
    for (const bool remote : { false, true }) {
        config->is_open_area_tip = remote;
        EXPECT_EQ(AreaTipManager::GetAreaTipEnable(), remote);
    }
    AreaTipManager::SetSettingAreaTipEnable(false);
    EXPECT_FALSE(AreaTipManager::GetAreaTipEnable());
    AreaTipManager::SetSettingAreaTipEnable(true);
    config->is_open_area_tip = false;
    EXPECT_TRUE(AreaTipManager::GetAreaTipEnable());
}

TEST_F(AreaTipTest, TheLessonComesOnceAndHasAnEnd)
{
    Play();
    EXPECT_TRUE(HasMiniMap());
    FindAny();
    EXPECT_FALSE(IsShown("AreaTipsGuideUIView"));
    FindAny();
    ASSERT_TRUE(Tap("AreaTipsGuideUIView", "Prop"));
    const auto dark = ViewMgr::GetTopView()->GetObject().Find("Dark")->GetComponent<engine::Image>();
    EXPECT_TRUE(dark->IsEnabled()) << "it stays dark around the bubble";
    const auto bubble =
        LevelScreen::Current()->GetObject().FindComponent<CollectTip>()->GetComponent<engine::CanvasGroup>();
    Step(2);
    EventMgr::Instance().Raise(ResetLevelBottomItemTip()); // a second tap touches down
    Step(2);
    EXPECT_EQ(bubble->Alpha(), 1) << "the lesson still speaks of it";
    ASSERT_TRUE(Tap("AreaTipsGuideUIView", "Lit"));
    EXPECT_EQ(bubble->Alpha(), 0);
    ASSERT_TRUE(Tap("AreaTipsGuideUIView", "Map"));
    Step(30);
    EXPECT_FALSE(IsShown("AreaTipsGuideUIView"));

    GameConfig::GetConfig<AreaTipConfig>()->area_tip_guide_unlock_find_count = 3;
    FindAny();
    EXPECT_FALSE(IsShown("AreaTipsGuideUIView"));
}

TEST_F(AreaTipTest, ASwipeAlongTheBarLeavesTheLessonItsEntry)
{
    Play();
    FindAny();
    engine::Vector2 finger = PixelOf(*LevelScreen::Current()->GetObject().Find("Safe/Banner/Strip"));
    engine::Touches::ScriptDown(finger);
    Level().ItemsInReach().front()->FindComponent<InteractionItem>()->ShowEffect();
    ASSERT_TRUE(app->StepUntil([] { return IsShown("AreaTipsGuideUIView"); }, 5));
    for (int i = 0; i < 20; ++i) {
        finger.x -= 20;
        engine::Touches::ScriptMove(finger);
        Step();
    }
    engine::Touches::ScriptUp();
    Step(60);
    EXPECT_TRUE(IsLightOnScreen());
}

/// The second of two quick finds brings the lesson, and still flies as that opens.
TEST_F(AreaTipTest, TheLessonLightsNoEntryThatIsAboutToLeave)
{
    Play();
    const auto bar = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar();
    const TreasureItemsBarUI::Entry third = bar->GetItemList().at(2);
    std::vector<engine::Ref<Object>> things = Level().ItemsInReach();
    const auto others =
        std::ranges::partition(things, [&](const auto& thing) { return thing->Name().starts_with(third->ItemId()); });
    const engine::Ref<Object> last = things.front(), other = others.front();
    std::for_each(things.begin() + 1, others.begin(), [this](const auto& thing) { Find(thing); });
    GameConfig::GetConfig<AreaTipConfig>()->area_tip_guide_unlock_find_count = Level().TreasureFindCount() + 2;

    other->FindComponent<InteractionItem>()->ShowEffect();
    Step(25);
    last->FindComponent<InteractionItem>()->ShowEffect();
    ASSERT_TRUE(app->StepUntil([] { return IsShown("AreaTipsGuideUIView"); }, 5));
    ASSERT_TRUE(app->StepUntil([&] { return third->IsMoveAnimation; }, 5));
    Step(120); // it has left
    EXPECT_TRUE(IsLightOnScreen());
}

TEST_F(AreaTipTest, WhileHintsAreOffThereIsNeitherMapNorLesson)
{
    Play(false);
    EXPECT_FALSE(HasMiniMap());
    FindAny();
    FindAny();
    EXPECT_FALSE(IsShown("AreaTipsGuideUIView"));
}

TEST_F(AreaTipTest, ALessonGoesWithItsLevel)
{
    Play();
    FindAny();
    FindAny();
    ASSERT_TRUE(app->StepUntil([] { return IsShown("AreaTipsGuideUIView"); }, 5));
    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
    ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::NoLoad; }, 10));
    EXPECT_FALSE(IsShown("AreaTipsGuideUIView"));
}
