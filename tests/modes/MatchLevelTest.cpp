#include "core/ViewMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/assets/Assets.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "home/finished/NewPictureView.h"
#include "level/InteractionItem.h"
#include "level/LevelManager.h"
#include "modes/MainLevel.h"
#include "modes/match/CollectItem.h"
#include "modes/match/Level_MatchView.h"
#include "modes/match/MapLevelMatch.h"
#include "support/LevelApp.h"
#include "widgets/FlyCoinAtLevelView.h"

#include <algorithm>
#include <set>

namespace vistoro {
namespace {

using engine::Object;
using engine::Ref;

/// The first map's Match level, as it ships.
class MatchLevelTest : public test::LevelApp {
protected:
    MatchLevelTest()
    {
        WriteData("GameGlobalData/LocalData.json",
            R"({ "_isFirstEnterTheGame": false, "_haveShowMatchDescriptionPageView": true })");
    }

    void Open()
    {
        ASSERT_TRUE(MainLevel::GetMainLevel("hawaii", EMainType::Free)->match->OpenLevel({}, {}));
        ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; }, 60));
        Step(60); // the bar is there
    }
    static MapLevelMatch& Level()
    {
        return dynamic_cast<MapLevelMatch&>(*LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase());
    }
    static void Tap(const Ref<Object>& item) { item->FindComponent<InteractionItem>()->ShowEffect(); }
    static int LayerOf(const Ref<Object>& item) { return item->GetComponent<engine::SpriteRenderer>()->SortingOrder(); }
    /// One thing of each of so many names.
    static std::vector<Ref<Object>> Different(std::size_t count)
    {
        std::vector<Ref<Object>> items;
        std::set<std::string> names;
        for (const Ref<Object>& item : Level().ItemsInReach()) {
            if (items.size() < count && names.insert(item->Name()).second) {
                items.push_back(item);
            }
        }
        return items;
    }
    static std::vector<Ref<CollectItem>> Entries()
    {
        return ViewMgr::Instance()->GetView<Level_MatchView>()->GetObject().FindComponents<CollectItem>();
    }
};

TEST_F(MatchLevelTest, TheFourthThingInHandLetsGoOfTheFirst)
{
    Start();
    ASSERT_TRUE(StepToHome());
    Open();
    const int all = Level().ResidueTreasureCount();
    const std::vector<Ref<Object>> items = Different(4);
    const int layer = LayerOf(items[0]);
    const engine::Vector3 size = items[0]->GetTransform().LocalScale();
    for (int i = 0; i < 3; ++i) {
        Tap(items[static_cast<std::size_t>(i)]);
        Step(20);
    }
    EXPECT_GT(LayerOf(items[0]), layer + 1000);
    EXPECT_NE(items[0]->GetTransform().LocalScale(), size);
    EXPECT_EQ(Level().ResidueTreasureCount(), all - 3);

    Tap(items[3]);
    Step(60);
    EXPECT_EQ(Level().ResidueTreasureCount(), all - 3);
    EXPECT_EQ(LayerOf(items[0]), layer);
    EXPECT_EQ(items[0]->GetTransform().LocalScale(), size);
    EXPECT_TRUE(items[0]->Children().empty()) << "the light behind it is out";
    EXPECT_EQ(Entries().front()->ItemId(), items[3]->Name());
    EXPECT_EQ(std::ranges::count_if(Entries(), [](const auto& entry) { return entry->IsSelected(); }), 3);

    Tap(items[3]); // held already
    EXPECT_EQ(Level().ResidueTreasureCount(), all - 3);
    const Ref<Object> hint = Level().HintTarget();
    EXPECT_TRUE(hint != items[3] && hint->Name() == items[3]->Name());
    EXPECT_EQ(Level().TreasureFindCount(), 0);
}

TEST_F(MatchLevelTest, AMatchedPairStaysMatchedWhoeverLeavesInMidFlight)
{
    Start();
    ASSERT_TRUE(StepToHome());
    Open();
    const int entries = static_cast<int>(Entries().size());
    const int pairs = Level().PlayerMatchData().GetAllNeedFindCount();
    EXPECT_EQ(entries, pairs);
    for (int i = 0; i < 2; ++i) { // the second pair while the first one flies
        Tap(Level().ItemsInReach().front());
        const Ref<Object> twin = Level().HintTarget();
        Tap(twin);
        Step(10);
        EXPECT_FALSE(twin);
    }
    EXPECT_EQ(Level().TreasureFindCount(), 2);
    Step(180);
    EXPECT_EQ(static_cast<int>(Entries().size()), entries - 2);
    Tap(Level().ItemsInReach().front());
    Tap(Level().HintTarget());
    Tap(Level().ItemsInReach().front()); // something in hand
    Step(5);
    Leave();

    Open();
    EXPECT_EQ(Level().TreasureFindCount(), 3);
    EXPECT_EQ(Level().ResidueTreasureCount(), 2 * (pairs - 3));
    EXPECT_EQ(static_cast<int>(Entries().size()), pairs - 3);
}

TEST_F(MatchLevelTest, APairLeavesTheBarToTheNextPairOfItsKind)
{
    Start();
    ASSERT_TRUE(StepToHome());
    Open();
    const std::vector<Ref<CollectItem>> entries = Entries();
    const auto twice = std::ranges::adjacent_find(entries, {}, &CollectItem::ItemId);
    ASSERT_NE(twice, entries.end());
    const std::string kind = (*twice)->ItemId();
    const std::vector<Ref<Object>> items = Level().ItemsInReach();
    Tap(*std::ranges::find_if(items, [&](const Ref<Object>& item) { return item->Name() == kind; }));
    Tap(Level().HintTarget());
    Step(180);
    EXPECT_EQ(std::ranges::count(Entries(), kind, &CollectItem::ItemId), 1);
}

TEST_F(MatchLevelTest, ATapOnWhatShowsHowMuchIsHeldIsNoMiss)
{
    Start();
    ASSERT_TRUE(StepToHome());
    Open();
    const auto screen = ViewMgr::Instance()->GetView<Level_MatchView>();
    const engine::Vector3 hand = screen->GetObject().Find("Safe/Progress/Hand")->GetTransform().Position();
    EXPECT_TRUE(screen->ShowsProgressAt(engine::Camera::Interface()->WorldToScreen(hand)));
    EXPECT_FALSE(screen->ShowsProgressAt(engine::Screen::Size() / 2));
}

TEST_F(MatchLevelTest, WhatShowsHowMuchIsHeldStaysInSightWhileAQuestPays)
{
    Start();
    ASSERT_TRUE(StepToHome());
    Open();
    const Ref<Object> screen(&ViewMgr::Instance()->GetView<Level_MatchView>()->GetObject());
    const auto counter = engine::Instantiate(engine::Assets::LoadNow<engine::Template>("FlyCoinAtLevelView"), screen);
    counter->GetComponent<FlyCoinAtLevelView>()->ShowAnimation({}, 200, 1, {});
    Step(30);
    const Ref<Object> held = screen->Find("Safe/Progress/Hand")->Children().front();
    EXPECT_LT(engine::RectTransform::Of(counter)->WorldCorners()[1].y, held->GetTransform().Position().y);
}

TEST_F(MatchLevelTest, TheLastPairPassesTheMapOnce)
{
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "hawaii": { "isOpened": true } } })");
    Start();
    ASSERT_TRUE(StepToHome());
    Open();
    while (Level().ResidueTreasureCount() > 0) {
        Tap(Level().ItemsInReach().front());
        Tap(Level().HintTarget());
        Step(2);
    }
    Claim("ChestNoBgView"); // the pairs have filled a chest, and it has its turn first
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<NewPictureView>(); }, 20));
    Step(60);
    EXPECT_EQ(PlayerDataMgr::Instance().playerData->GetMapPassCount(ELevelType::Match, "hawaii"), 1);
    EXPECT_EQ(MatchTreasuresData::Of("hawaii")->GetAllFindCount(), 0) << "everything is hidden anew";
}

} // namespace
} // namespace vistoro
