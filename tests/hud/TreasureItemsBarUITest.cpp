#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "hud/ClickedSuccess.h"
#include "hud/PictureLevelView.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "modes/findit/MapLevelFindIt.h"
#include "support/LevelApp.h"

using namespace vistoro;

using TreasureItemsBarUITest = vistoro::test::LevelApp;

TEST_F(TreasureItemsBarUITest, OneThingTooManyIsStillReached)
{
    BeginAtHome();
    Open(*Map().findit);
    const auto bar = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar();
    const auto list = bar->GetObject().FindComponent<engine::ScrollView>();
    std::vector<std::string> names(static_cast<std::size_t>(bar->CanShowItemCount()), "shell"); // the last one is cut
    bar->Init(names, {});
    bar->ToLocation(bar->GetItemList().back());
    Step(60);
    EXPECT_FLOAT_EQ(list->Position().x, 1);
}

TEST_F(TreasureItemsBarUITest, AFindLandsOnItsEntryAlsoWhenTheNextOneScrollsTheBar)
{
    BeginAtHome();
    Open(*Map().findit);
    auto& screen = dynamic_cast<PictureLevelView&>(*LevelScreen::Current());
    ASSERT_TRUE(app->StepUntil([&] { return !screen.Bar()->GetItemList().empty(); }));
    const auto first = screen.Bar()->GetItemList().front(), last = screen.Bar()->GetItemList().back();
    screen.RefreshItems(first->ItemId(), {}, {}, false);
    const auto flight = screen.GetObject().FindComponent<ClickedSuccess>();
    Step(30); // it is on its way
    const float before = first->GetTransform().Position().x;
    screen.RefreshItems(last->ItemId(), {}, {}, false);
    Step(30);
    EXPECT_LT(first->GetTransform().Position().x, before - 1);
    EXPECT_NEAR(flight->GetTransform().Position().x, first->GetTransform().Position().x, 0.01f);
    screen.Bar()->MoveEntry(last, first); // the others make room
    Step(20);
    EXPECT_NEAR(flight->GetTransform().Position().x, first->GetTransform().Position().x, 0.1f);
}

TEST_F(TreasureItemsBarUITest, AnEntryWaitsForTheLastOfItsFinds)
{
    BeginAtHome();
    Open(*Map().findit);
    auto& level = dynamic_cast<MapLevelFindIt&>(*Map().findit->MapLevelBase());
    const auto bar = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar();
    const TreasureItemsBarUI::Entry entry = bar->GetItemList().front();
    std::vector<engine::Ref<engine::Object>> things = level.Areas().Objects();
    std::erase_if(things, [&](const auto& thing) { return !thing->Name().starts_with(entry->ItemId()); });
    const auto last = things.back();
    things.pop_back();
    for (const auto& thing : things) {
        level.FindItem(thing);
    }
    Step(36);
    level.FindItem(last);
    Step(45); // it still flies; the one before has landed
    EXPECT_FALSE(entry->IsMoveAnimation);
    Step(60);
    EXPECT_EQ(bar->GetItemList().back(), entry);
}

TEST_F(TreasureItemsBarUITest, QuickFindsOfAKindLeaveItsEntryAsLargeAsItWas)
{
    BeginAtHome();
    Open(*Map().findit);
    const auto bar = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar();
    bar->Init({ "shell", "crab" }, {});
    const TreasureItemsBarUI::Entry entry = bar->GetItemList().back();
    const float width = entry->Slot()->Size().x;
    for (int find = 0; find < 2; ++find) {
        entry->DoScaleAnimation();
        Step(9); // it still bounces
    }
    for (int find = 0; find < 2; ++find) {
        bar->MoveEntry(entry, {});
        Step(20); // it has arrived, its place still opens
    }
    Step(90);
    EXPECT_EQ(entry->Root()->LocalScale().x, 1);
    EXPECT_EQ(entry->Slot()->Size().x, width);
}
