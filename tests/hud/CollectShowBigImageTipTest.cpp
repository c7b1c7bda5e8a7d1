#include "hud/CollectShowBigImageTip.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "hud/PictureLevelView.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "support/LevelApp.h"

using namespace vistoro;

namespace {

class CollectShowBigImageTipTest : public vistoro::test::LevelApp {
protected:
    using Entry = TreasureItemsBarUI::Entry;

    /// A finger that needs some frames from touch to release.
    void Tap(const Entry& entry)
    {
        EventMgr::Instance().Raise(ResetLevelBottomItemTip());
        Step(6);
        CollectShowBigImageTip::ShowCollectShowBigImageTipAsync({}, entry->Root());
        Step(20);
    }
    /// Canvas units.
    static float HeightOver(const Entry& entry)
    {
        const auto bubble =
            engine::Scenes::FindComponents<CollectShowBigImageTip>().front()->GetObject().Find("Bubble");
        return (bubble->GetTransform().Position().y - entry->Root()->Position().y)
            / engine::Canvas::WorldUnitsPerUnit();
    }
    static bool IsShown()
    {
        const auto tips = engine::Scenes::FindComponents<CollectShowBigImageTip>();
        EXPECT_LE(tips.size(), 1u);
        return !tips.empty() && tips.front()->GetComponent<engine::CanvasGroup>()->Alpha() > 0;
    }
};

} // namespace

TEST_F(CollectShowBigImageTipTest, ThePictureMovesToTheNextEntryAndGoesWithASecondTapOrInTime)
{
    BeginAtHome();
    Open(*Map().findit);
    const auto isLevelOnTop = [] { return ViewMgr::GetTopView() == LevelScreen::Current(); };
    ASSERT_TRUE(app->StepUntil(isLevelOnTop, 20));
    const auto entries = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar()->GetItemList();
    ASSERT_GE(entries.size(), 2u);

    Tap(entries[0]);
    EXPECT_TRUE(IsShown());
    const float before = HeightOver(entries[0]);
    engine::Screen::SetWindowSize(650, 1000);
    Step(2);
    EXPECT_NEAR(HeightOver(entries[0]), before, 1) << "it stays over its entry";
    Tap(entries[1]);
    EXPECT_TRUE(IsShown());
    Tap(entries[1]);
    EXPECT_FALSE(IsShown());
    Tap(entries[1]);
    EXPECT_TRUE(IsShown());
    EXPECT_TRUE(app->StepUntil([] { return !IsShown(); }, 4));
    Tap(entries[1]);
    EXPECT_TRUE(IsShown()) << "it had gone by itself: this tap is not a second one";

    const auto tapWithinAFrame = [&](const Entry& entry) { // its touch is told last
        CollectShowBigImageTip::ShowCollectShowBigImageTipAsync({}, entry->Root());
        EventMgr::Instance().Raise(ResetLevelBottomItemTip());
        Step(20);
    };
    tapWithinAFrame(entries[0]);
    EXPECT_TRUE(IsShown());
    tapWithinAFrame(entries[0]);
    EXPECT_FALSE(IsShown());
    tapWithinAFrame(entries[0]);
    EXPECT_TRUE(IsShown());
}
