#include "data/GameConfig.h"
#include "engine/ui/Image.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "progression/ItemGuideView.h"
#include "progression/LevelQuestConfig.h"
#include "progression/quests/ContinuousTaskLogic.h"
#include "progression/quests/LevelQuestUI.h"
#include "support/LevelApp.h"
#include "widgets/LevelScreen.h"

using namespace vistoro;

namespace {

/// A level in which the time quest asks for something.
class TipViewsTest : public vistoro::test::LevelApp {
protected:
    void Begin()
    {
        BeginAtHome();
        const auto quest = GameConfig::GetConfig<LevelQuestConfig>();
        quest->function_open_level_num_start = 1;
        quest->find_count = 0;
        Open(*Map().findit);
        const engine::TypeInfo& veil = ScreenNamed("LevelQuestShowTipEffectView");
        ASSERT_TRUE(app->StepUntil([&] { return ViewMgr::Instance()->IsViewShow(veil); }, 10));
        Step(60);
        ViewMgr::Instance()->CloseView(veil);
        Step(60);
    }
    static bool IsLevelOnTop() { return ViewMgr::GetTopView() == LevelScreen::Current(); }
};

} // namespace

TEST_F(TipViewsTest, TheBackKeyClosesEachAndLeavesTheLevelAsItWas)
{
    Begin();
    const auto target = LevelScreen::Current()->GetObject().FindComponent<LevelQuestUI>()->TargetImage();
    for (const char* name : { "VitalityTipView", "ItemGuideView", "LevelQuestTipView", "NewRadarExitTip" }) {
        SCOPED_TRACE(name);
        const engine::TypeInfo& view = ScreenNamed(name);
        ViewMgr::Instance()->ShowView(view);
        ASSERT_TRUE(app->StepUntil([&] { return ViewMgr::Instance()->IsViewShow(view); }, 10));
        Step(30);
        const engine::Ref<ViewBase> shown = ViewMgr::GetTopView();
        shown->Back();
        if (shown) {
            shown->Back(); // an impatient player
        }
        EXPECT_TRUE(app->StepUntil(&IsLevelOnTop, 2));
        EXPECT_TRUE(target->IsEnabled());
        EXPECT_EQ(LevelManager::LoadType(), LevelManager::ELoadType::Loaded);
    }
}

TEST_F(TipViewsTest, TheLightArrivesBeforeATapOnTheThingCloses)
{
    Begin();
    bool hasArrived = false;
    ViewMgr::Instance()->ShowView<ItemGuideView>({ .opened = [&](const engine::Ref<ItemGuideView>& guide) {
        guide->Animation(LevelScreen::Current()->MagnifierButton(), [&] { hasArrived = true; });
    } });
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<ItemGuideView>(); }, 10));
    const auto thing = ViewMgr::GetTopView()->GetObject().Find("Spotlight/Thing")->GetComponent<engine::Button>();
    EXPECT_FALSE(thing->IsInteractable());
    EXPECT_TRUE(app->StepUntil([&] { return hasArrived; }, 2));
    EXPECT_TRUE(thing->IsInteractable());
    thing->Press();
    EXPECT_TRUE(IsLevelOnTop());
}

TEST_F(TipViewsTest, ALevelTellsHowManyFindsAreLeft)
{
    Begin();
    auto& level = dynamic_cast<MapLevelFindIt&>(*Map().findit->MapLevelBase());
    EXPECT_EQ(ContinuousTaskLogic::GetRemainTreasureCount(), level.GetPassLevelNeedFindCount());
    level.FindItem(level.Areas().Objects().back());
    EXPECT_EQ(ContinuousTaskLogic::GetRemainTreasureCount(), level.GetPassLevelNeedFindCount() - 1);
    Leave();
    EXPECT_EQ(ContinuousTaskLogic::GetRemainTreasureCount(), 0) << "nobody answers";
}
