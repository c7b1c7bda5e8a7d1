#include "data/CompassConfig.h"
#include "data/FirstMap.h"
#include "data/PlayerDataMgr.h"
#include "engine/render/Camera.h"
#include "engine/storage/Files.h"
#include "engine/ui/CanvasGroup.h"
#include "hud/LevelPauseView.h"
#include "level/LevelViewBase.h"
#include "level/QueueTaskManager.h"
#include "modes/MainLevel.h"
#include "modes/MapEntrances.h"
#include "modes/OpenLevel.h"
#include "props/AreaTipConfig.h"
#include "props/CompassGuideUIView.h"
#include "props/CompassProp.h"
#include "props/CompassUIModel.h"
#include "props/CompassUIView.h"
#include "props/PropBar.h"
#include "support/FirstMapApp.h"
#include "support/FullDisk.h"

#include <cmath>

using namespace vistoro;
using engine::Object;
using engine::Ref;

namespace {

class CompassTest : public vistoro::test::FirstMapApp {
protected:
    /// The first map, with the compass's moment after this many finds.
    void Play(int unlockFindCount)
    {
        Begin();
        GameConfig::GetConfig<CompassConfig>()->compass_guide_unlock_find_count = unlockFindCount;
        EnterMap();
    }
    static Ref<CompassProp> Button()
    {
        const Ref<Object> button = PropBar::GetRadarProp()->Button(PropType::CompassProp);
        return button ? button->GetComponent<CompassProp>() : nullptr;
    }
    static Ref<CompassUIView> Compass()
    {
        return LevelManager::Instance()
            ->ActiveLevelViewBase()
            ->LevelViewBase()
            ->GetObject()
            .FindComponent<CompassUIView>();
    }
    static int Owned() { return PlayerDataMgr::Instance().CompassCount(); }
    static bool IsLesson() { return ViewMgr::Instance()->IsViewShow<CompassGuideUIView>(); }
};

} // namespace

TEST_F(CompassTest, TheFindAfterTheUnlockBringsItWithAGiftAndAFreeFirstUse)
{
    Play(2);
    Find(Level().ItemsInReach().front());
    Find(Level().ItemsInReach().front());
    EXPECT_FALSE(Button());
    EXPECT_FALSE(IsLesson());
    Find(Level().ItemsInReach().front());
    ASSERT_TRUE(Button());
    ASSERT_TRUE(IsLesson());
    EXPECT_EQ(Owned(), 1);
    EXPECT_EQ(Button()->GetCompassPropState(), CompassPropState::FreeState);
    GameConfig::GetConfig<CompassConfig>()->compass_guide_unlock_find_count = 95;
    EXPECT_TRUE(CompassUIModel::IsActiveCompass(FirstMap::FindCount())) << "nobody takes it back";

    ASSERT_TRUE(Tap("CompassGuideUIView", "Prop"));
    Step(2);
    EXPECT_FALSE(IsLesson());
    EXPECT_EQ(Button()->GetCompassPropState(), CompassPropState::TimerState);
    EXPECT_EQ(Compass()->SecondsLeft(), 15);
    app->StepUntil([] { return !Compass(); }, 20);
    EXPECT_EQ(Owned(), 1) << "the first use is free";

    Button()->Use();
    EXPECT_EQ(Owned(), 0);
    Button()->Use();
    Step(30);
    app->StepUntil([] { return !Compass(); }, 20);
    EXPECT_EQ(Button()->GetCompassPropState(), CompassPropState::AddState);
    Button()->Use(); // the store's door
    EXPECT_FALSE(Compass());
}

TEST_F(CompassTest, LessonsWhoseTurnDidNotComeAreGivenInTheNextVisit)
{
    Play(0);
    GameConfig::GetConfig<AreaTipConfig>()->area_tip_guide_unlock_find_count = 1;
    {
        const QueueLock reward(QueueTaskScenesType::Normal); // of a quest, which plays first
        FindAny();
        EXPECT_EQ(Owned(), 1);
        LevelManager::Instance()->UnLoadCurrentLevelAndUi();
        ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::NoLoad; }, 10));
    }
    ASSERT_TRUE(OpenLevelNow(FinditEntrance(*MainLevel::GetMainLevel("hawaii", EMainType::Free))));
    EnterMap();
    FindAny();
    for (const char* lesson : { "CompassGuideUIView", "AreaTipsGuideUIView" }) {
        ASSERT_TRUE(app->StepUntil([&] { return IsShown(lesson); }, 5)) << lesson;
        Step(60);
        ViewMgr::Instance()->CloseView(ScreenNamed(lesson));
    }
    FindAny();
    EXPECT_FALSE(IsLesson());
    EXPECT_EQ(Owned(), 1);
}

TEST_F(CompassTest, WhoeverTriesItBeforeTheLessonNeedsNone)
{
    Play(0);
    {
        const QueueLock reward(QueueTaskScenesType::Normal); // of a quest, which plays first
        FindAny();
        Step(30);
        Button()->Use();
    }
    EXPECT_FALSE(app->StepUntil(&IsLesson, 3));
}

/// The player's file needs more room than the note that the gift was given.
TEST_F(CompassTest, AGiftThatFindsNoRoomOnTheDiskComesAgain)
{
    Play(1);
    FindAny();
    PlayerDataMgr::Instance().ChangeTogether([](PlayerData& player) {
        for (int i = 0; i < 1000; ++i) { // who has played for long
            player.PlayerMapInfos["map" + std::to_string(i)].matchPass = 1;
        }
    });
    Step(90);
    engine::Files::FinishWriting();
    {
        const engine::test::FullDisk disk(std::filesystem::file_size(dataFolder / "PlayerData/Data.json") - 1);
        FindAny();
        EXPECT_EQ(Owned(), 1);
        app.reset(); // the game is killed
        engine::Files::FinishWriting();
    }
    TakeFaults();
    Begin();
    GameConfig::GetConfig<CompassConfig>()->compass_guide_unlock_find_count = 1;
    ASSERT_TRUE(StepToHome());
    ASSERT_TRUE(OpenLevelNow(FinditEntrance(*MainLevel::GetMainLevel("hawaii", EMainType::Free))));
    EnterMap();
    EXPECT_EQ(Owned(), 0);
    FindAny();
    EXPECT_EQ(Owned(), 1);
    EXPECT_TRUE(IsLesson());
}

TEST_F(CompassTest, ItPointsAtTheNearestThingAsDrawnAndRestsUnderDialogs)
{
    Play(0);
    ASSERT_TRUE(Button()) << "nothing found yet, and known already";
    Button()->UseForFree();
    EXPECT_EQ(Compass()->GetObject().SiblingIndex(), 0) << "it covers nothing that buttons have to say";
    const engine::Vector2 middle = Compass()->GetTransform().Position().XY();
    const auto away = [&](const Ref<Object>& item) {
        const auto pixel = engine::Camera::Main()->WorldToScreen(item->GetTransform().Position());
        return engine::Camera::Interface()->ScreenToWorld(pixel).XY() - middle;
    };
    for (const float size : { 4.0f, 8.0f, 14.0f }) {
        engine::Camera::Main()->SetSize(size);
        Step(120);
        const auto items = Level().ItemsInReach();
        const auto nearest = *std::min_element(items.begin(), items.end(),
            [&](const auto& a, const auto& b) { return away(a).Length() < away(b).Length(); });
        const engine::Vector2 direction = away(nearest) / away(nearest).Length();
        const Ref<Object> needle = Compass()->GetObject().Children().front();
        const engine::Vector3 up = needle->GetTransform().ToWorld({ 0, 1, 0 }) - needle->GetTransform().Position();
        EXPECT_GT((up.x * direction.x + up.y * direction.y) / up.Length(), 0.99f) << size;
    }

    const int left = Compass()->SecondsLeft();
    app->SetFocus(false); // the player is in another window
    Step(300);
    app->SetFocus(true);
    ViewMgr::Instance()->ShowView<LevelPauseView>();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<LevelPauseView>(); }));
    Step(600);
    EXPECT_GE(Compass()->SecondsLeft(), left - 1);

    LevelManager::Instance()->UnLoadCurrentLevelAndUi(); // in the middle of its use
    EXPECT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::NoLoad; }, 10));
    Step(60);
}

TEST_F(CompassTest, FromAfarItPassesOverWhatStaysUnderTheButtons)
{
    Play(0);
    FindAny(); // brings the lesson
    const Ref<engine::Camera> camera = engine::Camera::Main();
    const auto look = [&](float size) {
        camera->SetSize(size);
        camera->GetTransform().SetPosition({ 10, 10, -10 });
    };
    look(16); // the view goes no further down
    const std::vector<Ref<Object>> items = Level().ItemsInReach();
    for (const Ref<Object>& item : items) {
        item->GetTransform().SetPosition({ 10, 22, 0 });
    }
    const auto putNearest = [&](float height) { // canvas units above the button, but below the compass
        const engine::Vector3 place = Button()->GetTransform().ToWorld({ 0, height, 0 });
        const engine::Vector2 pixel = engine::Camera::Interface()->WorldToScreen(place);
        items.front()->GetTransform().SetPosition(camera->ScreenToWorld(pixel).XY());
    };
    const auto isDown = [&](int frames = 120) {
        Step(frames);
        const engine::Transform& needle = Compass()->GetObject().Children().front()->GetTransform();
        return needle.ToWorld({ 0, 1, 0 }).y < needle.Position().y;
    };
    putNearest(130);
    ASSERT_TRUE(Tap("CompassGuideUIView", "Prop"));
    EXPECT_TRUE(isDown(20)) << "at once: the lesson that covers it is no button";
    ViewMgr::Instance()->ShowView<LevelPauseView>();
    EXPECT_TRUE(isDown()) << "nor is a dialog";
    ViewMgr::Instance()->CloseView<LevelPauseView>();

    putNearest(0);
    EXPECT_FALSE(isDown());
    look(5);
    EXPECT_TRUE(isDown());
}

TEST_F(CompassTest, WhatItPointsAtShowsThroughTheNeedle)
{
    Play(0);
    Button()->UseForFree();
    const auto alphaOver = [&](float distance) { // canvas units above its middle
        const engine::Vector3 place = Compass()->GetTransform().ToWorld({ 0, distance, 0 });
        const engine::Vector2 pixel = engine::Camera::Interface()->WorldToScreen(place);
        for (const Ref<Object>& item : Level().ItemsInReach()) {
            item->GetTransform().SetPosition(engine::Camera::Main()->ScreenToWorld(pixel).XY());
        }
        Step(60);
        return Compass()->GetComponent<engine::CanvasGroup>()->Alpha();
    };
    EXPECT_LT(alphaOver(150), 0.6f);
    EXPECT_GT(alphaOver(500), 0.95f);
}
