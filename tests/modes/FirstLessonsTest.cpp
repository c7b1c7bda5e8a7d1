#include "core/EventMgr.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/input/Touches.h"
#include "engine/render/Screen.h"
#include "engine/ui/Button.h"
#include "level/GameTouchManager.h"
#include "level/InteractionItem.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "modes/MainLevel.h"
#include "modes/findit/NewRadarAndGlassGuide.h"
#include "modes/findit/NewUserGuideView.h"
#include "store/ads/ConsentView.h"
#include "support/GameApp.h"
#include "widgets/LevelScreen.h"

using namespace vistoro;
using engine::Touches;

namespace {

class FirstLessonsTest : public vistoro::test::GameApp {
protected:
    static bool IsTeaching()
    {
        return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<NewUserGuideView>();
    }
    /// Waits until a step asks for a tap, then taps.
    template <class View> bool TapWhenAsked(std::string_view name)
    {
        const auto button = [name]() -> engine::Ref<engine::Button> {
            const engine::Ref<ViewBase> view = ViewMgr::Instance()->GetView(engine::TypeOf<View>());
            for (const auto& each : view->GetObject().FindComponents<engine::Button>()) {
                if (each->GetObject().Name() == name && each->IsRunning() && each->IsInteractable()) {
                    return each;
                }
            }
            return {};
        };
        if (!app->StepUntil([&] { return static_cast<bool>(button()); }, 10)) {
            return false;
        }
        button()->Press();
        return true;
    }
    static bool IsPlaying()
    {
        return LevelManager::InstanceExists() && LevelManager::LoadType() == LevelManager::ELoadType::Loaded;
    }
    void FindOne()
    {
        MapLevelBase& level = *LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase();
        level.ItemsInReach().front()->FindComponent<InteractionItem>()->ShowEffect();
        Step(30);
    }
    void LearnUntilZoom() // from then on any touch ends the lesson
    {
        isNewPlayer = true;
        Start();
        ASSERT_TRUE(app->StepUntil(&IsTeaching, 30));
        ASSERT_TRUE(TapWhenAsked<NewUserGuideView>("Thing"));
        ASSERT_TRUE(TapWhenAsked<NewUserGuideView>("List"));
        Step(130);
    }
    static int Found() { return LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase()->TreasureFindCount(); }
};

} // namespace

TEST_F(FirstLessonsTest, ANewPlayerFindsAThingSeesTheListAndZooms)
{
    isNewPlayer = true;
    Start();
    ASSERT_TRUE(app->StepUntil(&IsTeaching, 30));
    EXPECT_TRUE(ViewMgr::DisableBack());
    ASSERT_TRUE(TapWhenAsked<NewUserGuideView>("Thing"));
    Step(2);
    EXPECT_EQ(Found(), 1);
    ASSERT_TRUE(TapWhenAsked<NewUserGuideView>("List"));
    Step(30);
    EXPECT_TRUE(IsTeaching());
    EXPECT_FALSE(GameGlobalData::LocalData().HavePassedNoviceGuidance());

    const engine::Vector2 middle = engine::Screen::Size() / 2;
    Touches::ScriptDown(middle, 1);
    Touches::ScriptDown(middle + engine::Vector2 { 60, 0 }, 2);
    Step();
    Touches::ScriptMove(middle + engine::Vector2 { 90, 0 }, 2);
    Step(2);
    EXPECT_FALSE(IsTeaching());
    EXPECT_TRUE(GameGlobalData::LocalData().HavePassedNoviceGuidance());
    EXPECT_FALSE(ViewMgr::DisableBack());
    EXPECT_TRUE(GameTouchManager::Instance()->HaveUIMask) << "the touch that ended the lesson may still find something";
    Touches::ScriptUp(1);
    Touches::ScriptUp(2);
    Step(12);
    EXPECT_FALSE(GameTouchManager::Instance()->HaveUIMask);
}

TEST_F(FirstLessonsTest, TheTouchThatEndsTheLastOneIsNoTap)
{
    LearnUntilZoom();
    EventMgr::Instance().AddListener<ComboEventFindItemFail>([](const auto&) { ADD_FAILURE(); });
    Touches::ScriptDown(engine::Screen::Size() / 2);
    Step(12);
    Touches::ScriptUp();
    Step(2);
    EXPECT_FALSE(IsTeaching());
    EXPECT_EQ(Found(), 1);
}

TEST_F(FirstLessonsTest, TheLessonWaitsForTheAnswerAboutConsent)
{
    isNewPlayer = true;
    Start();
    ASSERT_TRUE(app->StepUntil(&IsTeaching, 30));
    ViewMgr::Instance()->ShowView<ConsentView>({ .isSync = true });
    Step(120);
    EXPECT_FALSE(TapWhenAsked<NewUserGuideView>("Thing"));
    ViewMgr::Instance()->CloseView<ConsentView>();
    EXPECT_TRUE(TapWhenAsked<NewUserGuideView>("Thing"));
}

TEST_F(FirstLessonsTest, WhoAnswersAboutConsentStillLearnsToZoom)
{
    LearnUntilZoom();
    const auto tap = [this] {
        Touches::ScriptTap(engine::Screen::Size() / 2);
        Step(5);
    };
    ViewMgr::Instance()->ShowView<ConsentView>({ .isSync = true });
    Step(60);
    tap();
    ViewMgr::Instance()->CloseView<ConsentView>();
    Step(12);
    Touches::ScriptDown(engine::Screen::Size() / 2); // once more on the answer, until it has gone
    Step(12);
    Touches::ScriptUp();
    Step(60);
    EXPECT_TRUE(IsTeaching());
    tap();
    EXPECT_FALSE(IsTeaching());
}

TEST_F(FirstLessonsTest, WhoHasAMouseLearnsToTurnItsWheel)
{
    isNewPlayer = true;
    Start();
    ASSERT_TRUE(app->StepUntil(&IsTeaching, 30));
    ASSERT_TRUE(TapWhenAsked<NewUserGuideView>("Thing"));
    const engine::Vector2 middle = engine::Screen::Size() / 2;
    Touches::ScriptWheel(middle, 1); // too early
    ASSERT_TRUE(TapWhenAsked<NewUserGuideView>("List"));
    Step(30);
    ASSERT_TRUE(IsTeaching());
    const auto zoom = ViewMgr::Instance()->GetView<NewUserGuideView>()->GetObject().Find("Zoom");
    EXPECT_TRUE(zoom->Find("Wheel")->IsActiveInTree());
    EXPECT_FALSE(zoom->Find("Fingers")->IsActiveInTree());
    Touches::ScriptWheel(middle, 3);
    Step(10);
    EXPECT_FALSE(IsTeaching());
}

TEST_F(FirstLessonsTest, TheSixthFindBringsTheMagnifierAndItsFirstSearchIsFree)
{
    WriteData("GameGlobalData/LocalData.json", R"({ "_havePassedNoviceGuidance": true })");
    Start();
    const auto isLesson = [] { return ViewMgr::Instance()->IsViewShow<NewRadarAndGlassGuide>(); };
    ASSERT_TRUE(app->StepUntil(&IsPlaying, 30));
    EXPECT_FALSE(IsTeaching());
    while (!isLesson() && Found() < 9) {
        FindOne();
    }
    EXPECT_EQ(Found(), 6) << "finds that follow closely don't keep it waiting";
    Step(60); // until they are in the file

    Start(); // the player has left before the gift was used
    ASSERT_TRUE(StepToHome());
    MainLevel::GetMainLevel("hawaii", EMainType::Free)->findit->OpenLevel({}, {});
    ASSERT_TRUE(app->StepUntil(&IsPlaying, 30));
    Step(60);
    EXPECT_FALSE(isLesson());
    FindOne();
    EXPECT_FALSE(isLesson()) << "the find still flies";
    ASSERT_TRUE(app->StepUntil(isLesson, 5)) << "it comes again";
    const int magnifiers = PlayerDataMgr::Instance().GetItemCount(PropsType::Magnifier);
    ASSERT_TRUE(TapWhenAsked<NewRadarAndGlassGuide>("Prop"));
    Step(2);
    EXPECT_FALSE(isLesson());
    const auto dark = [] { return ViewMgr::Instance()->LayerRoot(EViewLayer::TipLayer)->GetObject().Find("Dark"); };
    EXPECT_TRUE(dark()) << "it fades";
    Step(30);
    EXPECT_FALSE(dark());
    EXPECT_EQ(PlayerDataMgr::Instance().GetItemCount(PropsType::Magnifier), magnifiers);
}

TEST_F(FirstLessonsTest, TheMagnifierComesWithoutItsLessonWhenThatIsSwitchedOffMeanwhile)
{
    WriteData("GameGlobalData/LocalData.json", R"({ "_havePassedNoviceGuidance": true })");
    Start();
    ASSERT_TRUE(app->StepUntil(&IsPlaying, 30));
    const engine::Ref<engine::Object> magnifier = LevelScreen::Current()->MagnifierButton();
    FindOne();
    EXPECT_FALSE(magnifier->IsActive());
    GameConfig::GetConfig<NewRadarConfig>()->open_magnifiers_guide = false; // the settings are here at last
    FindOne();
    EXPECT_TRUE(magnifier->IsActive());
}
