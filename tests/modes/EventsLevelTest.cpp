#include "content/ResourceSubstitutionManager.h"
#include "core/ViewMgr.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "data/SimpleRedData.h"
#include "engine/app/Clock.h"
#include "engine/assets/BundleWriter.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Files.h"
#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "home/BackgroundView.h"
#include "home/events/EventFragmentView.h"
#include "home/popups/NewEventsPopupWindows.h"
#include "hud/ClickedSuccessLabel.h"
#include "level/PopupWindowsMgr.h"
#include "modes/events/EventsLevelAndUI.h"
#include "modes/events/EventsLevelEndView.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "modes/events/LevelExitView.h"
#include "modes/events/Level_EventsVIew.h"
#include "modes/events/ThemeTypeMgr.h"
#include "progression/ChestConfig.h"
#include "store/BigLevelViewItem.h"
#include "store/GigBagRemoteConfig.h"
#include "support/LevelApp.h"
#include "widgets/LevelScreen.h"
#include "widgets/RewardChest.h"

using namespace vistoro;

namespace {

/// A day of three levels, all on the map that is there.
class EventsLevelTest : public vistoro::test::LevelApp {
protected:
    void Begin()
    {
        BeginAtHome();
        EventsLevelsDataMgr& events = EventsLevelsDataMgr::Instance();
        events.Initialize();
        ASSERT_TRUE(app->StepUntil([&] { return events.Initialized(); }));
        ThemeTypeMgr::Instance().RefreshGivenType(EThemeType::exercise);
        events.SetTodayLevelData(0, 0, 0);
        levels = ResourceSubstitutionManager::Instance().GetEventsAsset()->EventsMapAssets();
        ASSERT_EQ(levels.size(), 3u);
        Deliver(levels.front()->CurrentAdapterAsset(), "assets/release/android/events/exercise");
    }
    static bool IsLastFindNamed()
    {
        const auto label =
            ViewMgr::Instance()->GetView<Level_EventsVIew>()->GetObject().FindComponent<ClickedSuccessLabel>();
        return label->GetObject().FindComponent<engine::CanvasGroup>()->Alpha() > 0;
    }
    /// To the screen with the stars; returns the coins that its chests have brought.
    int PlayDay()
    {
        const int before = PlayerDataMgr::Instance().Coin();
        const auto shell = std::make_shared<EventsLevelAndUI>("exercise", levels);
        Open(*shell);
        MapLevelEvents& level = *shell->MapLevel();
        app->SetFocus(false);
        app->Step(3600); // in another window, which costs no chest
        app->SetFocus(true);
        for (int number = 0; number < 3; ++number) {
            EXPECT_TRUE(app->StepUntil(
                [&] { return level.CurLevelIndex() == number && level.ResidueTreasureCount() > 0; }, 60));
            EXPECT_FALSE(IsLastFindNamed()) << "in another picture";
            LevelScreen::Current()->Back(); // another thumb
            while (level.ResidueTreasureCount() > 0) {
                const auto item = level.ItemsInReach().front();
                level.FindItem(item);
                level.FindItem(item); // a second tap in the same frame
            }
            EXPECT_EQ(level.TreasureFindCount(), level.AllShowTreasureCount());
            if (number == 2) {
                EXPECT_EQ(EventsLevelsDataMgr::Instance().GetTodayLevelsData()->TheLargestStar, 3)
                    << "a game that is killed now has its chests";
            }
            Step(30);
            EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<LevelExitView>()) << "who leaves now loses the day";
            EXPECT_TRUE(IsLastFindNamed());
        }
        EXPECT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<EventsLevelEndView>(); }));
        EXPECT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
        const auto end = ViewMgr::Instance()->GetView<EventsLevelEndView>();
        const auto home = end->GetObject().Find("Safe/GoHome"),
                   claim = end->GetObject().Find("Safe/ClaimButtons/Claim");
        EXPECT_TRUE(app->StepUntil(
            [&] {
                if (claim->IsActiveInTree()) {
                    claim->GetComponent<engine::Button>()->Press();
                    const auto chest = end->GetObject().FindComponent<RewardChest>();
                    EXPECT_FALSE(chest->GetObject().Find("Chest/Coins")->IsActiveInTree()); // they fly
                }
                return home->IsActiveInTree();
            },
            60));
        const auto isFirstLeft = [&](const std::string& things) {
            const auto place = [&](const char* number) {
                return end->GetObject().Find(things + number)->GetTransform().Position().x;
            };
            return place("1") < place("3");
        };
        EXPECT_EQ(isFirstLeft("Safe/Panel/Boxes/Box"), isFirstLeft("Safe/Stars/Star"));
        const int won = PlayerDataMgr::Instance().Coin() - before; // at home they get what they have not taken here
        home->GetComponent<engine::Button>()->Press();
        Step(30);
        return won;
    }
    /// Of a run that has won so many stars, on a day with so many chests open.
    static engine::Ref<engine::Object> ShowEnd(int stars, int chests = 0)
    {
        const EventsLevelEnd run { .seconds = 600, .stars = stars, .chests = chests, .sceneId = "exercise" };
        ViewMgr::Instance()->ShowView<EventsLevelEndView>({ .data = ViewDatas::Of(run), .isSync = true });
        return &ViewMgr::Instance()->GetView<EventsLevelEndView>()->GetObject();
    }

    EventsAsset::Maps levels;
};

} // namespace

TEST_F(EventsLevelTest, LevelsFollowOneAnotherAndChestsOpenOnceADay)
{
    Begin();
    EXPECT_EQ(PlayDay(), 10 + 20 + 30);
    engine::Texts::SetLanguage("ar");
    EXPECT_EQ(PlayDay(), 0);
}

TEST_F(EventsLevelTest, ChestsThatAreStillClosedAreNotCalledWon)
{
    BeginAtHome();
    const auto why = ShowEnd(1, 1)->Find("Safe/Panel/Claimed");
    ASSERT_TRUE(app->StepUntil([&] { return why->IsActiveInTree(); }));
    EXPECT_EQ(why->GetComponent<engine::Label>()->Text(), "Each chest opens once a day.");
}

TEST_F(EventsLevelTest, EveryChestIsSeenOnASlowDevice)
{
    BeginAtHome();
    const auto end = ShowEnd(3);
    const auto place = end->Find("Safe/ChestPlace")->GetComponent<engine::CanvasGroup>();
    const auto claim = end->Find("Safe/ClaimButtons/Claim");
    for (int chest = 1; chest <= 3; ++chest) {
        for (int frame = 0; frame < 60 && !claim->IsActiveInTree(); ++frame) {
            Step(1, 0.25);
        }
        ASSERT_TRUE(claim->IsActiveInTree());
        EXPECT_EQ(place->Alpha(), 1) << chest;
        claim->GetComponent<engine::Button>()->Press();
    }
}

TEST_F(EventsLevelTest, TheFilmOfEachChestIsOfferedAloneForAsLong)
{
    servesAds = true;
    BeginAtHome();
    GameConfig::GetConfig<ChestConfig>()->button_show_delay_ms = 10000;
    const auto end = ShowEnd(2);
    const auto film = end->Find("Safe/ClaimButtons/FilmClaim"), plain = end->Find("Safe/ClaimButtons/PlainClaim");
    const auto isOffered = [&] { return film->IsActiveInTree(); };
    ASSERT_TRUE(app->StepUntil(isOffered, 30));
    film->GetComponent<engine::Button>()->Press();
    ASSERT_TRUE(SeeFilm());
    ASSERT_FALSE(isOffered());
    ASSERT_TRUE(app->StepUntil(isOffered, 30));
    EXPECT_FALSE(app->StepUntil([&] { return plain->IsActiveInTree(); }, 9));
    EXPECT_TRUE(app->StepUntil([&] { return plain->IsActiveInTree(); }, 2));
}

TEST_F(EventsLevelTest, WhatCarriesAThingTakesThePlaceOfTheScenesOwn)
{
    Begin();
    engine::BundleWriter adapter("carriers");
    adapter.AddText(engine::AssetType::Text, "exercise_treasure_pos",
        R"({ "allLevelDatas": [ { "sceneId": "hawaii_exercise", "showAreas": "1-1.5|3.5-4", "followUpPrefabName": "Carriers",
            "followUpEventsPosData": [ { "goodsName": "plane", "prefabName": "ball" } ],
            "fixedTreasureDatas": [ { "prefabName": "plane", "pos": { "x": 3, "y": 3 } } ] } ] })");
    adapter.AddText(engine::AssetType::Template, "plane", R"({ "components": [ { "type": "InteractionItem" } ] })");
    adapter.AddText(engine::AssetType::Template, "Carriers",
        R"({ "name": "Carriers", "children": [ { "name": "plane",
            "children": [ { "name": "ball", "components": [ { "type": "InteractionItem" } ] } ] } ] })");
    for (const char* thing : { "TreasuresAtlas_Events/ball", "TreasuresAtlas_Events/plane" }) {
        adapter.AddPicture(thing, engine::Pixels { 2, 2, std::vector<std::uint8_t>(16, 200) }.EncodePng());
    }
    engine::Files::Write(levels.front()->CurrentAdapterAsset().LocalPath(), adapter.Finish());
    const auto shell = std::make_shared<EventsLevelAndUI>("exercise", levels);
    Open(*shell);
    EXPECT_EQ(shell->MapLevel()->ResidueTreasureCount(), 2);
    EXPECT_FALSE(shell->MapLevel()->Scene()->Find("BigItem/plane"));
    EXPECT_TRUE(shell->MapLevel()->Scene()->Find("Treasures/plane"));
}

TEST_F(EventsLevelTest, NothingInSightOnlyLooksLikeAFind)
{
    Begin();
    engine::BundleWriter adapter("parrots");
    adapter.AddText(engine::AssetType::Text, "exercise_treasure_pos",
        R"({ "allLevelDatas": [ { "sceneId": "hawaii_exercise", "showAreas": "1-1|4-4",
            "fixedTreasureDatas": [ { "prefabName": "parrot", "pos": { "x": 3, "y": 3 } } ] } ] })");
    adapter.AddText(engine::AssetType::Template, "parrot", R"({ "components": [ { "type": "InteractionItem" } ] })");
    adapter.AddPicture(
        "TreasuresAtlas_Events/parrot", engine::Pixels { 2, 2, std::vector<std::uint8_t>(16, 200) }.EncodePng());
    engine::Files::Write(levels.front()->CurrentAdapterAsset().LocalPath(), adapter.Finish());
    const auto shell = std::make_shared<EventsLevelAndUI>("exercise", levels);
    Open(*shell);
    const auto scene = shell->MapLevel()->Scene();
    EXPECT_TRUE(scene->Find("Treasures/parrot")->IsActive());
    EXPECT_FALSE(scene->Find("TreasuresOnWhatAnimation/parrotRide/Body/parrot")->IsActive());
    EXPECT_TRUE(scene->Find("TreasuresOnWhatAnimation/bottleRide/Body/bottle")->IsActive());
}

TEST_F(EventsLevelTest, TheGiftBagStandsBesideTheMapsOwnLevelsOnly)
{
    Begin();
    PlayerDataMgr::Instance().CompleteLevel(ELevelType::Find_It, EMainType::Free, "hawaii");
    GameConfig::GetConfig<GigBagRemoteConfig>()->gift_level_item_enable = true;
    const auto isThere = [] {
        return LevelScreen::Current()->GetObject().FindComponent<BigLevelViewItem>(true)->GetObject().IsActive();
    };
    Open(*Map().findit);
    EXPECT_TRUE(isThere());
    Leave();
    const auto shell = std::make_shared<EventsLevelAndUI>("exercise", levels);
    Open(*shell);
    EXPECT_FALSE(isThere());
}

/// Also when the game wakes late on the new day, with less of it left than there was of the old one.
TEST_F(EventsLevelTest, ANewDayShowsItsChestsClosed)
{
    Begin();
    GameGlobalData::LocalData().SetIsUnlockedEvents(true);
    EventsLevelsDataMgr::Instance().EndRun(EventsLevelsDataMgr::Instance().BeginRun(), 2);
    const auto page =
        ViewMgr::Instance()->GetView<BackgroundView>()->GetObject().FindComponent<EventFragmentView>(true);
    page->GetObject().SetActive(true);
    page->RefreshView();
    const auto isFirstOpen = [&] {
        const auto boxes = page->GetObject().Find("Events/Content/Today/Boxes");
        return boxes->Find("Box1/Chest/LidOpen")->IsActive();
    };
    Step(2);
    EXPECT_TRUE(isFirstOpen());
    engine::Calendar::Set(engine::Calendar::Now().AddSeconds(26 * 3600));
    Step(2);
    EXPECT_FALSE(isFirstOpen());
}

TEST_F(EventsLevelTest, TheCardTellsHowManyPicturesThereAreNow)
{
    Begin();
    GameGlobalData::LocalData().SetIsUnlockedEvents(true);
    const auto page =
        ViewMgr::Instance()->GetView<BackgroundView>()->GetObject().FindComponent<EventFragmentView>(true);
    page->GetObject().SetActive(true);
    page->RefreshView();
    GameConfig::GetConfig<EventsRemoteConfig>()->number_of_events_levels = 3; // the publisher's answer came late
    page->RefreshView();
    const std::string rule = page->GetObject().Find("Events/Content/Today/Rule")->GetComponent<engine::Label>()->Text();
    EXPECT_NE(rule.find("<b>3</b>"), rule.npos) << rule;
}

TEST_F(EventsLevelTest, WhoseFilesAreHereIsInvitedOnceADay)
{
    Begin();
    GameGlobalData::LocalData().SetIsUnlockedEvents(true);
    const auto popups = PopupWindowsMgr::Instance();
    ASSERT_TRUE(popups->TryShowView<NewEventsPopupWindows>());
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<NewEventsPopupWindows>(); }));
    Step(60);
    ViewMgr::Instance()->CloseView<NewEventsPopupWindows>();
    Step(60);
    EXPECT_TRUE(NewEventsPopupWindows::IsReady());
    EXPECT_FALSE(popups->IsShowView<NewEventsPopupWindows>());
}

TEST_F(EventsLevelTest, NoRedDotCallsThoseWhoPlayByInvitation)
{
    Begin();
    SimpleRedData::SetIsShowEventRed(true);
    ViewMgr::Instance()->ShowView<NewEventsPopupWindows>({ .isSync = true });
    ViewMgr::Instance()->GetView<NewEventsPopupWindows>()->OnPlay();
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loaded));
    EXPECT_FALSE(SimpleRedData::IsShowEventRed());
}
