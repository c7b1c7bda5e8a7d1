#include "core/EventMgr.h"
#include "data/BeCommonRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/device/Device.h"
#include "engine/input/Touches.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/storage/Files.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "hud/LevelPauseView.h"
#include "level/GameTouchManager.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/MagnifierSearch.h"
#include "level/QueueTaskManager.h"
#include "level/UnlockAreaManager.h"
#include "modes/coin/CountDownView.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "modes/findit/NewAreaUnlockView.h"
#include "progression/ChestConfig.h"
#include "support/LevelApp.h"
#include "widgets/LevelScreen.h"

using namespace vistoro;
using engine::Touches;
using engine::Vector2;

namespace {

class FinditLevelTest : public vistoro::test::LevelApp {
protected:
    void Begin()
    {
        BeginAtHome();
        Open();
    }
    void Open() { LevelApp::Open(*Map().findit); }
    static LevelAndUIBase& Shell() { return *Map().findit; }
    static MapLevelFindIt& Level() { return dynamic_cast<MapLevelFindIt&>(*Shell().MapLevelBase()); }
    /// Finds what opens the second quarter, and agrees to be taken there.
    void FlyToNewQuarter()
    {
        GameConfig::GetConfig<NewRadarConfig>()->open_magnifiers_guide = false; // it would wait for an answer
        GameConfig::GetConfig<ChestConfig>()->chest_rewards = "500,12"; // and so would a chest
        while (Level().TreasureFindCount() < 20) {
            Level().FindItem(Level().ItemsInReach().front());
        }
        const auto isAsked = [] { return ViewMgr::Instance()->IsViewShow<NewAreaUnlockView>(); };
        ASSERT_TRUE(app->StepUntil(isAsked, 30));
        ViewMgr::Instance()->GetView<NewAreaUnlockView>()->OnNextArea();
        Step(30); // it has closed
    }
    static int Passes() { return PlayerDataMgr::Instance().playerData->GetMapPassCount(ELevelType::Find_It, "hawaii"); }
};

float CameraSize()
{
    return engine::Camera::Main()->Size();
}

} // namespace

TEST_F(FinditLevelTest, ThePictureHasNoHolesWhileTheCameraFlies)
{
    Begin();
    const auto camera = engine::Camera::Main();
    const auto tiles = Level().Scene()->Find("Map")->FindComponents<engine::SpriteRenderer>();
    engine::MoveWorld(camera->GetTransform(), { 10, 60, -10 }, 0.3f);
    for (int frame = 0; frame < 20; ++frame) {
        Step();
        for (const auto& tile : tiles) {
            EXPECT_TRUE(tile->IsEnabled() || !tile->WorldBounds().Overlaps(camera->VisibleArea()));
        }
    }
}

TEST_F(FinditLevelTest, TheMagnifierShowsThingsAtThePicturesSideBelowTheWidgetsThere)
{
    Begin();
    const auto place = [](const engine::Ref<engine::Object>& item) { return item->GetTransform().Position(); };
    const auto items = Level().ItemsInReach();
    const auto last = *std::ranges::max_element(items, {}, [&](const auto& item) { return place(item).x; });
    ShowWithMagnifier(Level(), last);
    Step(90); // the camera has arrived
    EXPECT_LT(engine::Camera::Main()->WorldToScreen(place(last)).y, engine::Screen::Size().y * 0.45f);

    const float closeUp = engine::Camera::Main()->Size();
    engine::Screen::SetWindowSize(900, 1000);
    engine::Camera::Main()->SetSize(closeUp + 2);
    ShowWithMagnifier(Level(), last);
    Step(10);
    engine::Screen::SetWindowSize(450, 1000); // on the way there
    Step(90);
    EXPECT_LT(engine::Camera::Main()->WorldToScreen(place(last)).x, 450);
    EXPECT_EQ(engine::Camera::Main()->Size(), closeUp);
}

TEST_F(FinditLevelTest, WhatWasFoundStaysFoundWhateverHappensNext)
{
    Begin();
    const std::size_t hidden = Level().ItemsInReach().size();
    Level().FindItem(Level().ItemsInReach().front());
    Level().FindItem(Level().ItemsInReach().front());
    Step(70); // the flights are under way, the record is not: it takes a second at most
    app.reset(); // nothing is said or done at the end
    engine::Files::FinishWriting();

    Start();
    ASSERT_TRUE(StepToHome());
    Open();
    EXPECT_EQ(Level().TreasureFindCount(), 2);
    EXPECT_EQ(Level().ItemsInReach().size(), hidden - 2);
    EXPECT_TRUE(Level().IsContinue());
}

TEST_F(FinditLevelTest, AMapThatWasRedrawnSinceTheLastVisitGoesOn)
{
    Begin();
    const std::vector<LevelItemData> movable = Level().CurrentUserData().randomItem;
    const int all = Level().ResidueTreasureCount();
    Leave();
    const auto record = MapMainLevelData::Of("hawaii");
    record->randomItem[0].prefabName = "no longer drawn";
    record->randomItem[0].ID = "no longer drawn-1";
    record->randomItem[1].pos = { 1, 1 }; // a wall stands there today
    record->randomItem.pop_back(); // one more than there were

    Open();
    const std::vector<LevelItemData>& today = Level().CurrentUserData().randomItem;
    EXPECT_EQ(Level().ResidueTreasureCount(), all);
    ASSERT_EQ(today.size(), movable.size());
    EXPECT_NE(today[1].pos, Vector2(1, 1));
    EXPECT_EQ(today[2].pos, movable[2].pos) << "what is still right stays as it was";
}

TEST_F(FinditLevelTest, PlayersCanSeeWhatTheyAreToFind)
{
    Begin();
    const float cloudTop =
        GameTouchManager::Instance()->GetObject().FindComponent<engine::SpriteRenderer>()->WorldBounds().Top();
    for (const auto& item : Level().Areas().Objects()) {
        EXPECT_GT(item->GetTransform().Position().y, cloudTop) << item->Name();
    }

    // The clouds next door reach over the edges of the open quarter. No hint leads there.
    ASSERT_EQ(Level().GetUnLockAreaNum(), std::vector { 1 });
    constexpr float Fringe = 0.9f;
    for (const auto& item : Level().ItemsInReach()) {
        const engine::Vector3 place = item->GetTransform().Position();
        EXPECT_LT(place.x, 2 * Level().SpriteW() - Fringe) << item->Name();
        EXPECT_LT(place.y, 2 * Level().SpriteH() - Fringe) << item->Name();
    }
    EXPECT_FALSE(UnlockAreaManager::Instance()->Hides({ 2 * Level().SpriteW() - 1.2f, Level().SpriteH() }))
        << "a thing at the rim of the clouds can be seen";
}

TEST_F(FinditLevelTest, TheBarCountsWhatCloudsHideToTheirQuarter)
{
    Begin();
    const auto isInReach = [](const AreaItem& item) {
        return std::ranges::count(Level().ItemsInReach(), item.Transform) > 0;
    };
    const std::vector<AreaItem> open = Level().Areas().In({ 1 });
    const auto hidden = std::ranges::find_if_not(open, isInReach);
    ASSERT_NE(hidden, open.end());
    const std::string kind = hidden->prefabName;
    EXPECT_TRUE(Level().GetItemInUnlockAreaExist(kind));
    for (const AreaItem& item : open) {
        if (item.prefabName == kind && isInReach(item)) {
            Level().FindItem(item.Transform);
        }
    }
    EXPECT_FALSE(Level().GetItemInUnlockAreaExist(kind));
    EXPECT_EQ(std::ranges::count(Level().GetItemExistAreas(kind), 1), 0);
}

/// Some things at its edges have their middle there, and so has the screen over the clouds below.
TEST(FindAreasTest, APlaceBesideThePictureBelongsToTheQuarterNextToIt)
{
    FindAreas areas;
    areas.SetTile({ 1, 1 });
    EXPECT_EQ(areas.GetAreaNum({ 1, -1 }), 1);
    EXPECT_EQ(areas.GetAreaNum({ 5, 1 }), 2);
    EXPECT_EQ(areas.GetAreaNum({ -1, 3 }), 3);
    EXPECT_EQ(areas.GetAreaNum({ 3, 5 }), 4);
}

TEST_F(FinditLevelTest, CloudsKeepWhatTheyCoverFromTaps)
{
    Begin();
    for (const AreaItem& item : Level().Areas().In(Level().GetLockAreaNum())) {
        const engine::Vector3 place = item.Transform->GetTransform().Position();
        const auto hit = GameTouchManager::Instance()->Cast(engine::Camera::Main()->WorldToScreen(place));
        ASSERT_TRUE(hit) << item.Transform->Name();
        EXPECT_EQ(hit->GetObject().Tag(), "CloudMask") << item.Transform->Name() << " " << place.x << " " << place.y;
    }
    const auto isCloudAt = [](Vector2 place) {
        const auto hit = GameTouchManager::Instance()->Cast(engine::Camera::Main()->WorldToScreen({ place, 0 }));
        return hit && hit->GetObject().Tag() == "CloudMask";
    };
    EXPECT_TRUE(isCloudAt({ 20.5f, 17 })) << "its banks hang over the open quarter";
    EXPECT_TRUE(isCloudAt({ 10, 34.5f }));
    for (const auto& item : Level().ItemsInReach()) {
        EXPECT_FALSE(isCloudAt(item->GetTransform().Position().XY())) << item->Name();
    }
}

TEST_F(FinditLevelTest, ATapOnWhatShowsTheProgressIsNoMiss)
{
    Begin();
    int misses = 0;
    EventMgr::Instance().AddListener<ComboEventFindItemFail>([&](const auto&) { ++misses; });
    const auto tap = [this](Vector2 pixel) {
        Touches::ScriptDown(pixel);
        Step(2); // a tap within one frame is never a miss
        Touches::ScriptUp();
        Step(2);
    };
    const engine::Object& screen = Shell().LevelViewBase()->GetObject();
    for (const char* panel : { "Safe/MiniMap", "Safe/Progress/Bar" }) {
        const engine::Ref<engine::RectTransform> rect = engine::RectTransform::Of(screen.Find(panel));
        tap(engine::Camera::Interface()->WorldToScreen(rect->ToWorld(rect->GetRect().Center())));
    }
    EXPECT_EQ(misses, 0);
    EXPECT_EQ(Level().TreasureFindCount(), 0);
}

TEST_F(FinditLevelTest, WhoDragsThePictureSlowlyMissesNothing)
{
    Begin();
    int misses = 0;
    EventMgr::Instance().AddListener<ComboEventFindItemFail>([&](const auto&) { ++misses; });
    Vector2 place { 270, 400 };
    while (GameTouchManager::Instance()->Cast(place)) { // until nothing is hidden there
        place.x += 5;
    }
    const auto drag = [&](float pixels) {
        Touches::ScriptDown(place);
        for (int i = 1; i <= 15; ++i) {
            Step();
            Touches::ScriptMove(place + Vector2 { 0, pixels * static_cast<float>(i) / 15 });
        }
        Step();
        Touches::ScriptUp();
        Step(2);
    };
    drag(2 * engine::Touch::Roll());
    EXPECT_EQ(misses, 0);
    drag(0);
    EXPECT_EQ(misses, 1);
}

TEST_F(FinditLevelTest, ACombosNameLeavesTheProgressFreeAlsoBelowANotch)
{
    Begin();
    engine::Device::Facts().safeArea = { 0, 0, 1, 0.92f };
    for (int find = 0; find < 3; ++find) {
        EventMgr::Instance().Raise(ComboEventFindItem());
    }
    Step(30); // it has popped up
    const auto boundsOf = [](const char* panel) {
        return engine::RectTransform::Of(Shell().LevelViewBase()->GetObject().Find(panel))
            ->BoundsThrough(engine::Camera::Interface()->ToScreen());
    };
    EXPECT_FALSE(boundsOf("ComboViewUI(Clone)/Word").Overlaps(boundsOf("Safe/Progress/Bar")));
}

TEST_F(FinditLevelTest, TheLastFindPassesTheMapOnce)
{
    Begin();
    while (!Level().Areas().Objects().empty() && !Level().IsPassed()) {
        Level().FindItem(Level().Areas().Objects().back());
    }
    EXPECT_EQ(Passes(), 0) << "the last thing still flies to the bar";
    Step(300);
    EXPECT_EQ(Passes(), 1);
    EXPECT_EQ(Level().TreasureFindCount(), 0) << "the next play begins anew";
    Level().OnPassMap();
    EXPECT_EQ(Passes(), 1);
}

TEST_F(FinditLevelTest, WhoLeavesThroughAPauseThatOpenedWithTheLastFindSeesTheFinishedPictureFirst)
{
    Begin();
    GameConfig::GetConfig<BeCommonRemoteConfig>()->main_decrease = { Level().ResidueTreasureCount() - 1, 1, 1, 3 };
    ViewMgr::Instance()->ShowView<LevelPauseView>();
    Level().FindItem(Level().ItemsInReach().front());
    ASSERT_TRUE(Level().IsPassed());
    Step(300);
    ASSERT_TRUE(ViewMgr::Instance()->IsViewShow<LevelPauseView>());
    ASSERT_EQ(Passes(), 1);
    ViewMgr::Instance()->GetView<LevelPauseView>()->Quit();
    const auto isRewarded = [] { return ViewMgr::Instance()->IsViewShow(ScreenNamed("PassLevelRewardView")); };
    EXPECT_TRUE(app->StepUntil(isRewarded, 30));
}

TEST_F(FinditLevelTest, AGameKilledBetweenThePassAndTheNewRecordHasPassedOnce)
{
    Begin();
    const std::string record = "NativeData/hawaii_FindIt.json";
    while (!Level().IsPassed()) {
        Level().FindItem(Level().Areas().Objects().back());
    }
    MapMainLevelData::Of("hawaii")->Save(true);
    const std::string complete = ReadData(record);
    Step(300);
    ASSERT_EQ(Passes(), 1);
    app.reset();
    engine::Files::FinishWriting();
    WriteData(record, complete);

    Start();
    ASSERT_TRUE(StepToHome());
    Open();
    Step(60);
    EXPECT_EQ(Passes(), 1);
    EXPECT_EQ(Level().TreasureFindCount(), 0) << "the next play begins anew";
}

TEST_F(FinditLevelTest, AMapThatBecameEasierIsPassedWithWhatWasFoundBefore)
{
    Begin();
    Level().FindItem(Level().ItemsInReach().front());
    Level().FindItem(Level().ItemsInReach().front());
    const int left = Level().ResidueTreasureCount();
    Leave();
    GameConfig::GetConfig<BeCommonRemoteConfig>()->main_decrease = { left, 1, 1, 3 };
    Open();
    EXPECT_EQ(Passes(), 1);
}

TEST_F(FinditLevelTest, WhoIsTakenToANewQuarterSeesItBeforeAnythingElseComesUp)
{
    Begin();
    FlyToNewQuarter();
    const int area = Level().CurrentLevelData().unlockArea.at(1);
    const auto isOpen = [area] { return UnlockAreaManager::Instance()->IsOpen(area); };
    bool hasTurn = false;
    const engine::Action next([&hasTurn] { hasTurn = true; });
    LevelManager::Instance()->AddActionInQueueTask(
        next, LevelPopSort::TreasureChestProgress, QueueTaskScenesType::Normal);
    ASSERT_TRUE(app->StepUntil(isOpen));
    Step(150);
    EXPECT_FALSE(hasTurn);
    const MyRect quarter = UnlockAreaManager::AreaRect(area, { Level().SpriteW(), Level().SpriteH() });
    EXPECT_TRUE(quarter.Contains(engine::Camera::Main()->GetTransform().Position().XY()));
    EXPECT_TRUE(app->StepUntil([&] { return hasTurn; }, 5));
}

TEST_F(FinditLevelTest, AFlightToANewQuarterThatWasLeftHoldsNothingUp)
{
    Begin();
    FlyToNewQuarter();
    Step(30);
    Leave();
    Open();
    EXPECT_TRUE(UnlockAreaManager::Instance()->IsOpen(Level().CurrentLevelData().unlockArea.at(1)));
    EXPECT_FALSE(QueueTaskManager::Instance().IsLocked(QueueTaskScenesType::Normal));
}

TEST_F(FinditLevelTest, ThePictureIsHeardWhereOneLooks)
{
    Begin();
    const auto waves = Level().Scene()->Find("BigItem/waves")->GetComponent<engine::AudioSource>();
    EXPECT_TRUE(waves->IsPlaying());
    const engine::Vector3 sea = waves->GetTransform().Position();
    const auto volumeAt = [&](float distance) {
        engine::Camera::Main()->GetTransform().SetPosition({ sea.x, sea.y + distance, -10 });
        Step(90);
        return waves->Volume();
    };
    EXPECT_GT(volumeAt(0), 0.8f);
    EXPECT_LT(volumeAt(50), 0.01f);
}

TEST_F(FinditLevelTest, WhatTheHomeScreenHadInMindDoesNotComeUpInTheLevel)
{
    BeginAtHome();
    ASSERT_TRUE(Shell().OpenLevel({}, {}));
    Step(10);
    bool hasTurn = false;
    const engine::Action page([&hasTurn] { hasTurn = true; }); // the card of a new map has just been unveiled
    LevelManager::Instance()->AddActionInQueueTask(
        page, LevelPopSort::MainHalfPageView, QueueTaskScenesType::MainEffect);
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loaded));
    Step(60);
    EXPECT_FALSE(hasTurn);
}

TEST_F(FinditLevelTest, OneLevelAtATime)
{
    Begin();
    EXPECT_FALSE(Shell().OpenLevel({}, {})) << "it runs already";
    int ends = 0;
    struct Counter : engine::Tracked {
    } owner;
    const engine::Action count { &owner, [&ends] { ++ends; } };
    LevelManager::Instance()->UnLoadCurrentLevelAndUi(count);
    LevelManager::Instance()->UnLoadCurrentLevelAndUi(count);
    EXPECT_FALSE(Shell().OpenLevel({}, {})) << "it isn't quite gone";
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    EXPECT_EQ(ends, 2);
    EXPECT_TRUE(Complained("不处于闲置状态"));
    Open();
    Leave();
}

TEST_F(FinditLevelTest, TwoFingersZoomAndTheViewNeverLeavesThePicture)
{
    Begin();
    const Vector2 middle = engine::Screen::Size() / 2;
    const auto pinch = [&](float from, float to, int frames = 10) {
        for (int i = 0; i <= frames; ++i) {
            const float part = static_cast<float>(i) / static_cast<float>(frames);
            const Vector2 reach { (from + (to - from) * part) / 2, 0 };
            const auto touch = i == 0 ? &Touches::ScriptDown : &Touches::ScriptMove;
            touch(middle - reach, 0);
            touch(middle + reach, 1);
            Step();
        }
        Touches::ScriptUp(0);
        Touches::ScriptUp(1);
        Step();
    };
    const float before = CameraSize();
    pinch(100, 250);
    const float near = CameraSize();
    EXPECT_LT(near, before);
    pinch(250, 100); // the next frame
    EXPECT_NEAR(CameraSize(), before, 0.1f);
    pinch(100, 250, 1);
    EXPECT_NEAR(CameraSize(), near, 0.1f) << "a slow computer shows a quick pinch only once";
    pinch(250, 100);

    const engine::Rect area = GameTouchManager::Instance()->Area();
    for (const Vector2 way : { Vector2 { 400, 400 }, Vector2 { -400, 400 }, Vector2 { -400, -400 } }) {
        for (int i = 0; i < 12; ++i) {
            Touches::ScriptDown(middle);
            Step();
            Touches::ScriptMove(middle + way / 2);
            Step();
            Touches::ScriptUp();
            Step();
        }
        pinch(400, 60); // in the corner
        const engine::Rect view = engine::Camera::Main()->VisibleArea();
        EXPECT_GE(view.x, area.x - 0.01f);
        EXPECT_GE(view.y, area.y - 0.01f);
        EXPECT_LE(view.Right(), area.Right() + 0.01f);
        EXPECT_LE(view.Top(), area.Top() + 0.01f);
        EXPECT_GT(CameraSize(), near) << "one can zoom out everywhere";
        pinch(60, 200);
    }

    engine::Screen::SetWindowSize(650, 1000); // in the corner, wider than before
    Step();
    const engine::Rect view = engine::Camera::Main()->VisibleArea();
    EXPECT_LE(view.Right(), area.Right() + 0.01f);

    engine::Screen::SetWindowSize(450, 1000);
    MapLevelBase::MoveCamera(area.Position() + area.Size(), area.height / 2, 0.5f);
    Step(10);
    engine::Screen::SetWindowSize(650, 1000); // on the way to the corner, and too wide for what is seen from there
    Step(30);
    const engine::Rect wide = engine::Camera::Main()->VisibleArea();
    EXPECT_GE(wide.x, area.x - 0.01f);
    EXPECT_LE(wide.Right(), area.Right() + 0.01f);
}

TEST_F(FinditLevelTest, TwoThumbsTapInTurnAndAPinchFindsNothing)
{
    Begin();
    engine::Camera::Main()->SetSize(9); // or there is too little in sight
    Step();
    std::vector<Vector2> places; // of things that a tap there finds
    for (const auto& thing : Level().ItemsInReach()) {
        const Vector2 place = engine::Camera::Main()->WorldToScreen(thing->GetTransform().Position());
        const auto hit = GameTouchManager::Instance()->Cast(place);
        if (hit && hit->GetObject().IsBelow(*thing) && engine::Rect { 60, 260, 420, 500 }.Contains(place)) {
            places.push_back(place);
        }
    }
    ASSERT_GE(places.size(), 2u);
    const int found = Level().TreasureFindCount();
    const Vector2 roll { 8, 1 };

    // One finger rests on a thing, the other one moves away from its own.
    Touches::ScriptDown(places[0], 0);
    Touches::ScriptDown(places[1], 1);
    Step();
    for (int i = 1; i <= 10; ++i) {
        Touches::ScriptMove(places[1] + (places[1] - places[0]) * (0.02f * static_cast<float>(i)), 1);
        Step();
    }
    Touches::ScriptUp(0);
    Step();
    Touches::ScriptUp(1);
    Step(2);
    EXPECT_EQ(Level().TreasureFindCount(), found);

    engine::Camera::Main()->SetSize(9);
    Touches::ScriptDown(places[0], 0);
    Step(2);
    Touches::ScriptDown(places[1], 1);
    Touches::ScriptMove(places[0] + roll, 0);
    Step(2);
    Touches::ScriptUp(0);
    Step(2);
    EXPECT_EQ(Level().TreasureFindCount(), found + 1);
    Touches::ScriptUp(1);
    Step(2);
    EXPECT_EQ(Level().TreasureFindCount(), found + 2);

    // Many tap twice. That is no miss, and it finds what lay behind.
    EventMgr::Instance().AddListener<ComboEventFindItemFail>([](const auto&) { ADD_FAILURE(); });
    const auto tapAgain = [&] {
        Touches::ScriptDown(places[1]);
        Step(2);
        Touches::ScriptUp();
        Step(2);
    };
    tapAgain();
    Level().ItemsInReach().front()->GetTransform().SetPosition(engine::Camera::Main()->ScreenToWorld(places[1]));
    tapAgain();
    EXPECT_EQ(Level().TreasureFindCount(), found + 3);
}

TEST_F(FinditLevelTest, AFingerThatComesBeforeAWindowHasGoneDragsThePictureButFindsNothing)
{
    Begin();
    const Vector2 middle = engine::Screen::Size() / 2, way { 100, 100 };
    Level().ItemsInReach().front()->GetTransform().SetPosition(engine::Camera::Main()->ScreenToWorld(middle));
    const auto pans = [&](Vector2 place) {
        const engine::Vector3 before = engine::Camera::Main()->GetTransform().Position();
        Touches::ScriptMove(place);
        Step();
        Touches::ScriptUp();
        Step(2);
        return !(engine::Camera::Main()->GetTransform().Position() == before);
    };
    for (const Vector2 place : { middle, middle - way }) {
        ViewMgr::Instance()->ShowView<CountDownView>({ .isSync = true });
        Step(170); // its last number is still there
        Touches::ScriptDown(middle);
        Step(40);
        EXPECT_EQ(pans(place), place != middle);
        EXPECT_EQ(Level().TreasureFindCount(), 0);
    }

    const auto button =
        engine::Object::Create("Button", engine::Ref<engine::Object>(&LevelScreen::Current()->GetObject()));
    button->AddComponent<engine::Image>();
    LevelScreen::Current()->SwallowFirstTaps();
    Step();
    Touches::ScriptDown(middle);
    Step();
    Touches::ScriptMove(middle + way);
    Step(30); // by now the button reacts, but the finger has left it
    EXPECT_FALSE(pans(middle - way)) << "it began on a button";
}

TEST_F(FinditLevelTest, TheSecondTapOnAButtonThatClosesAWindowFindsNothingBehindIt)
{
    Begin();
    const Vector2 middle = engine::Screen::Size() / 2;
    Level().ItemsInReach().front()->GetTransform().SetPosition(engine::Camera::Main()->ScreenToWorld(middle));
    const auto button =
        engine::Object::Create("Button", engine::Ref<engine::Object>(&LevelScreen::Current()->GetObject()));
    button->AddComponent<engine::Image>();
    Step(2);
    const auto tap = [&] {
        Touches::ScriptDown(middle);
        Step(2);
        Touches::ScriptUp();
        Step(2);
        return Level().TreasureFindCount();
    };
    EXPECT_EQ(tap(), 0);
    button->SetActive(false);
    EXPECT_EQ(tap(), 0);
    Step(30);
    EXPECT_EQ(tap(), 1);
}
