#include "engine/ui/Image.h"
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

TEST_F(TreasureItemsBarUITest, AScrollGoesOnFromWhereTheOneBeforeHadCome)
{
    BeginAtHome();
    Open(*Map().findit);
    Step(60);
    const auto bar = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar();
    const auto list = bar->GetObject().FindComponent<engine::ScrollView>();
    bar->OnClickToRightButton();
    Step(3);
    const float place = list->Position().x;
    bar->ToLocation(bar->GetItemList().front());
    Step();
    EXPECT_GT(list->Position().x, 0);
    EXPECT_LT(list->Position().x, place);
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

TEST_F(TreasureItemsBarUITest, WhatFliesInFollowsABarThatMakesRoomForABanner)
{
    BeginAtHome();
    Open(*Map().findit);
    const auto bar = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar();
    ASSERT_TRUE(app->StepUntil([&] { return !bar->GetItemList().empty(); }));
    Step(60); // it has come in once
    const TreasureItemsBarUI::Entry entry = bar->GetItemList().front();
    const engine::Transform& picture = entry->GetObject().Find("Root/Picture")->GetTransform();
    entry->ShowApproachBezierAnimation({});
    Step(20);
    engine::Transform& place = bar->GetTransform();
    place.SetPosition(place.Position() + engine::Vector3 { 0, 2, 0 });
    Step(13); // it is about to land
    EXPECT_NE(picture.Position().y, entry->GetTransform().Position().y);
    EXPECT_NEAR(picture.Position().y, entry->GetTransform().Position().y, 0.5f);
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
    for (const TreasureItemsBarUI::Entry& follower : { bar->GetItemList().front(), TreasureItemsBarUI::Entry() }) {
        bar->MoveEntry(entry, follower);
        Step(20); // it has arrived, its place still opens
    }
    Step(90);
    EXPECT_EQ(entry->Root()->LocalScale().x, 1);
    EXPECT_EQ(entry->Slot()->Size().x, width);
}

TEST_F(TreasureItemsBarUITest, AnEntryThatIsTheLastAlreadyStaysWhereItIs)
{
    BeginAtHome();
    Open(*Map().findit);
    const auto bar = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar();
    const TreasureItemsBarUI::Entry last = bar->GetItemList().back();
    const float place = last->Root()->Position().x;
    bar->MoveEntry(last, {});
    Step(15);
    EXPECT_FLOAT_EQ(last->Root()->Position().x, place);
}

TEST_F(TreasureItemsBarUITest, AThingThatComesToTheBarIsSeenOnItsWay)
{
    BeginAtHome();
    Open(*Map().findit);
    Step(30); // all have come
    const auto bar = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar();
    const std::vector<TreasureItemsBarUI::Entry> entries = bar->GetItemList();
    const auto isCut = [](const TreasureItemsBarUI::Entry& entry) {
        return entry->GetObject().Find("Root/Picture")->GetComponent<engine::Image>()->IsMasked();
    };
    const auto& first = entries.front();
    const auto& last = entries.at(static_cast<std::size_t>(bar->CanShowItemCount()) - 1);
    for (const auto& entry : { first, last }) {
        entry->ShowApproachBezierAnimation({}); // from the middle of the screen
    }
    Step(10);
    EXPECT_FALSE(isCut(first));
    EXPECT_TRUE(isCut(last)) << "its place is beyond the bar's end";
    Step(60);
    EXPECT_TRUE(isCut(first)) << "there the bar's ends cut it off";
}

TEST_F(TreasureItemsBarUITest, AFindWithoutAPictureArrivesLikeAnyOther)
{
    BeginAtHome();
    Open(*Map().findit);
    auto& screen = dynamic_cast<PictureLevelView&>(*LevelScreen::Current());
    screen.Bar()->Init({ "unpainted" }, {});
    bool hasArrived = false;
    const engine::Action arrive = [&] { hasArrived = true; };
    screen.RefreshItems("unpainted", {}, arrive, false);
    EXPECT_TRUE(app->StepUntil([&] { return hasArrived; }));
    EXPECT_FALSE(TakeFaults().empty()) << "the log names it";
}
