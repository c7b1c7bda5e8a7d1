#include "content/NetworkTools.h"
#include "core/ILUtil.h"
#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "core/ViewVeil.h"
#include "data/PlayerDataMgr.h"
#include "engine/assets/BundleWriter.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Files.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "home/RestoreProgressManager.h"
#include "hud/LevelClock.h"
#include "modes/OpenLevel.h"
#include "modes/challenge/ChallengeDescriptionView.h"
#include "modes/challenge/ChallengeFailView.h"
#include "modes/challenge/ChallengeGameExitView.h"
#include "modes/challenge/ChallengeLevelView.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/ChallengeSucceedView.h"
#include "modes/challenge/MapLevelChallenge.h"
#include "progression/EnergySystem.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "store/LevelStoreView.h"
#include "store/ads/ConsentView.h"
#include "support/CloudCopy.h"
#include "support/LevelApp.h"

#include <algorithm>
#include <set>

using namespace vistoro;

namespace {

class ChallengeLevelTest : public vistoro::test::LevelApp {
protected:
    void Begin()
    {
        BeginAtHome();
        first = ChallengeLevelResourceData::GetChallengeLevelResourceData(ChallengeType::Balloon, 0);
        const auto files = first->ChallengeLevelResourceConfig();
        Deliver(files->Adapter(), "assets/release/android/challenge/balloon/Balloon_1_hawaii_balloon.ab");
        Deliver(files->Thumbnail(), "assets/challenge_thumbnail_bundle/Android/balloon/Balloon_1_hawaii.bundle");
    }
    void Play()
    {
        ASSERT_TRUE(OpenLevelNow(ChallengeRoad::Entrance(first, true)));
        ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loaded));
        Step(60);
    }
    static MapLevelChallenge& Level() { return ChallengeLevelView::Running()->Level(); }
    static int Energy() { return EnergySystem::Instance()->EnergyCount(); }

    ChallengeRoad::Level first;
};

} // namespace

TEST_F(ChallengeLevelTest, OnlyALevelThatOpensCostsEnergy)
{
    Begin();
    const ChallengeRoad::Level second =
        ChallengeLevelResourceData::GetChallengeLevelResourceData(ChallengeType::Balloon, 1);
    EXPECT_FALSE(OpenLevelNow(ChallengeRoad::Entrance(second, true))) << "its files are not here";
    EXPECT_EQ(Energy(), 60);
    Play();
    EXPECT_EQ(Energy(), 50);
    EXPECT_FALSE(OpenLevelNow(ChallengeRoad::Entrance(first, true))) << "a level runs";
    EXPECT_TRUE(Complained("不处于闲置状态"));
    EXPECT_EQ(Energy(), 50);
    Leave();

    EnergySystem::Instance()->UseEnergyCount(45);
    EXPECT_FALSE(OpenLevelNow(ChallengeRoad::Entrance(first, true))) << "5 are not enough";
    EXPECT_EQ(Energy(), 5);
}

TEST_F(ChallengeLevelTest, ALevelThatFailsToLoadGivesItsEnergyBack)
{
    Begin();
    engine::Files::Write(first->ChallengeLevelResourceConfig()->Adapter().LocalPath(), "damaged");
    ASSERT_TRUE(OpenLevelNow(ChallengeRoad::Entrance(first, true)));
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    EXPECT_EQ(Energy(), 60);
    EXPECT_TRUE(Complained("it is no sound bundle"));
    for (const char* consequence : { "AssetBundle!", "Asset Bundle Load Fail" }) {
        Complained(consequence);
    }
}

TEST_F(ChallengeLevelTest, ALevelClearsThingsFromThePictureByNameOrPath)
{
    Begin();
    engine::BundleWriter adapter("clears");
    adapter.AddText(engine::AssetType::Text, "ChallengeLevelConfig",
        R"({ "area": "1-1|2-2", "clearItemPath": ["plane", "BigItem/glider"] })");
    adapter.AddText(engine::AssetType::Template, "Challenges",
        R"({ "name": "Challenges", "children": [ { "name": "one", "components": [ { "type": "InteractionItem" } ] } ] })");
    engine::Files::Write(first->ChallengeLevelResourceConfig()->Adapter().LocalPath(), adapter.Finish());
    Play();
    const engine::Ref<engine::Object> things = Level().Scene()->Find("BigItem");
    EXPECT_FALSE(things->Find("plane"));
    EXPECT_FALSE(things->Find("glider"));
}

TEST_F(ChallengeLevelTest, AnHourglassIsSpentForMoreTime)
{
    Begin();
    Play();
    ViewMgr::Instance()->ShowView<ChallengeFailView>();
    const auto isShown = [] { return ViewMgr::Instance()->IsViewShow<ChallengeFailView>(); };
    ASSERT_TRUE(app->StepUntil(isShown));
    const engine::Ref<ChallengeFailView> dialog = ViewMgr::Instance()->GetView<ChallengeFailView>();
    engine::Scenes::FindObject("MissOut")->GetComponent<engine::Button>()->Press(); // meant for the picture
    dialog->OnHourglass(); // the store's door
    EXPECT_TRUE(isShown());
    EXPECT_EQ(Level().revive, 0);

    PlayerDataMgr::Instance().SetTimerCount(1);
    dialog->OnHourglass();
    EXPECT_FALSE(isShown());
    EXPECT_EQ(Level().revive, 1);
    EXPECT_EQ(PlayerDataMgr::Instance().TimerCount(), 0);
}

TEST_F(ChallengeLevelTest, TheClockHoldsWhileThePlayerSeesSomethingElse)
{
    Begin();
    Play();
    const auto rules = ViewMgr::Instance()->GetView<ChallengeDescriptionView>();
    EXPECT_EQ(rules->GetObject().SiblingIndex(), 0) << "the curtain opens before them";
    ViewMgr::Instance()->CloseView<ChallengeDescriptionView>();
    Step(60);
    ChallengeLevelView::Running()->OnStore();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<LevelStoreView>(); }));
    const engine::Ref<LevelClock> clock = ChallengeLevelView::Running()->Clock();
    clock->RunOut();
    Step(30);
    EXPECT_FALSE(clock->IsTimeOut());
    app->SetFocus(false);
    ViewMgr::Instance()->CloseView<LevelStoreView>();
    Step(2);
    EXPECT_FALSE(clock->IsTimeOut());
    ViewMgr::Instance()->ShowView<ConsentView>({ .isSync = true }); // the service has answered late
    app->SetFocus(true);
    Step(60);
    EXPECT_FALSE(clock->IsTimeOut()) << "nobody searches under a question";
    ViewMgr::Instance()->CloseView<ConsentView>();
    Step(30);
    EXPECT_TRUE(clock->IsTimeOut());
}

TEST_F(ChallengeLevelTest, TheClocksBarLeavesMostFramesAsTheyWere)
{
    Begin();
    Play();
    ViewMgr::Instance()->CloseView<ChallengeDescriptionView>();
    Step(60);
    const auto bar = ChallengeLevelView::Running()->Clock()->GetObject().GetComponent<engine::Slider>();
    std::set<float> shown;
    for (int frame = 0; frame < 60; ++frame) {
        Step();
        shown.insert(bar->Value());
    }
    EXPECT_GT(shown.size(), 1U) << "it runs out";
    EXPECT_LT(shown.size(), 15U) << "for each the whole level is drawn anew";
}

/// Its settings offer that, too.
TEST_F(ChallengeLevelTest, MagnifiersThatAreRestoredMeanwhileAreShown)
{
    Begin();
    Play();
    Talvo::LocalCloudBackend& cloud = Talvo::LocalCloudBackend::Instance();
    cloud.WriteDocument("zq_users", cloud.settings.userId, engine::Json::Parse(R"({ "magnifier": 20 })"), {});
    RestoreProgressManager::OnRestoreProgressBtnClick();
    const auto count = ChallengeLevelView::Running()->MagnifierButton()->FindComponent<engine::Label>();
    EXPECT_TRUE(app->StepUntil([&] { return count->Text() == "20"; }));
}

TEST_F(ChallengeLevelTest, WhoLeavesSeesAnAdOnTheWay)
{
    servesAds = true;
    Begin();
    Play();
    ViewMgr::Instance()->CloseView<ChallengeDescriptionView>();
    ASSERT_TRUE(app->StepUntil([] { return Talvo::TalvoSDK::IsInterstitialAdReady(); }));
    ChallengeLevelView::Running()->OnHome();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<ChallengeGameExitView>(); }));
    ViewMgr::Instance()->GetView<ChallengeGameExitView>()->OnYes();
    EXPECT_EQ(LevelManager::LoadType(), LevelManager::ELoadType::Loaded) << "it is announced first";
    EXPECT_TRUE(SeeFilm());
    EXPECT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ChallengeGameExitView>());
}

TEST_F(ChallengeLevelTest, TheLastBalloonOpensTheNextLevel)
{
    WriteData("Outside/cloud.json", R"({ "userId": "me" })");
    Begin();
    PlayerDataMgr::Instance().SetCoin(1); // which begins the copy
    Play();
    const int all = Level().FindAllCount();
    EXPECT_EQ(all, 6);
    Level().StopFinding(); // the time is up
    Level().FindItem(Level().ItemsInReach().front());
    EXPECT_EQ(Level().TreasureFindCount(), 0);
    Level().GoOnFinding(); // an hourglass
    ChallengeLevelView::Running()->Clock()->RunOut();
    ChallengeLevelView::Running()->OnHome(); // another thumb, in the last moment
    for (int i = 0; i < all; ++i) {
        Level().FindItem(Level().ItemsInReach().front());
    }
    ChallengeLevelView::Running()->OnHome(); // too late to give up
    for (const char* late : { "SettingView", "ChallengeGameExitView" }) { // they may open in the very frame
        ViewMgr::Instance()->ShowView(ScreenNamed(late), { .isSync = true });
    }
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<ChallengeSucceedView>(); }));
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    Step(60);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow(ScreenNamed("SettingView")));
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ChallengeGameExitView>());
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ChallengeFailView>());
    EXPECT_EQ(ChallengeRoad::Passed(ChallengeType::Balloon), 1);
    EXPECT_EQ(ChallengeRoad::NextLevel(ChallengeType::Balloon), 1);
    EXPECT_EQ(test::CloudCopy(*app)["c_balloon"], engine::Json(1));
    ViewMgr::Instance()->GetView<ChallengeSucceedView>()->OnLeave();
    EXPECT_TRUE(OpenLevelNow(ChallengeRoad::Entrance(first, false))) << "nothing is in the way of the next one";

    std::string told;
    for (const engine::Json& entry : Talvo::LocalCloudBackend::Instance().analytics.Entries()) {
        told += entry.Print() + "\n";
    }
    for (const char* event : { "level_start", "level_end" }) {
        const std::size_t place = told.find(event);
        ASSERT_NE(place, told.npos) << event;
        EXPECT_NE(told.substr(place, told.find('\n', place) - place).find("challenges_balloon"), told.npos) << event;
    }
}

TEST_F(ChallengeLevelTest, NobodySeesAnAdOnlyToHearThatTheyLackEnergy)
{
    servesAds = true;
    Begin();
    ASSERT_TRUE(app->StepUntil(&Talvo::TalvoSDK::IsInterstitialAdReady, 15));
    ViewMgr::Instance()->ShowView<ChallengeSucceedView>({ .data = ViewDatas::Of(first, true), .isSync = true });
    EnergySystem::Instance()->UseEnergyCount(EnergySystem::Instance()->EnergyCount());
    ViewMgr::Instance()->GetView<ChallengeSucceedView>()->OnContinue();
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<ChallengeSucceedView>()) << "it waits for an ad";
}

TEST_F(ChallengeLevelTest, TheListIsThereWhenTheLevelGoes)
{
    Begin();
    ASSERT_TRUE(OpenLevelNow(ChallengeRoad::Entrance(first, false)));
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loaded));
    Step(60);
    ChallengeRoad::GoBack(*first);
    Step();
    const engine::Ref<ViewBase> list = ViewMgr::Instance()->GetView(ScreenNamed("ChallengeLevelsView"));
    ASSERT_TRUE(list);
    const auto scenery = list->GetObject().FindComponent<ViewVeil>();
    EXPECT_EQ(engine::CanvasGroup::StateOf(scenery->GetObject()).alpha, 1) << "behind it is nothing but black";

    TipUtil::ShowTip(ILUtil::Translate("insufficient_energy"));
    Step(30);
    const auto strip = engine::RectTransform::Of(ViewMgr::Instance()->GetView<TipView>()->GetObject().Find("Strip"));
    const auto energy = engine::RectTransform::Of(list->GetObject().Find("Safe/Energy"));
    EXPECT_GT(strip->ToWorld({ 0, strip->GetRect().y, 0 }).y, energy->ToWorld({ 0, energy->GetRect().Top(), 0 }).y)
        << "it covers what it speaks of";
}

TEST_F(ChallengeLevelTest, ItsDialogsFollowAChangeOfLanguage)
{
    Begin();
    Play();
    const auto follows = [this](const engine::TypeInfo& dialog, const char* place = "Window/Content") {
        EXPECT_TRUE(app->StepUntil([&] { return ViewMgr::Instance()->IsViewShow(dialog); }));
        const auto content = ViewMgr::Instance()->GetView(dialog)->GetObject().Find(place);
        const auto text = content->FindComponent<engine::Label>();
        const std::string english = text->Text();
        ILUtil::ChangeLanguage(ILLanguage::German);
        const std::string german = text->Text();
        ILUtil::ChangeLanguage(ILLanguage::English);
        return german != english && text->Text() == english;
    };
    EXPECT_TRUE(follows(engine::TypeOf<ChallengeDescriptionView>(), "Window/Content/What"));
    EXPECT_TRUE(follows(engine::TypeOf<ChallengeDescriptionView>(), "Window/Content/Text"));
    ViewMgr::Instance()->ShowView<ChallengeFailView>();
    EXPECT_TRUE(follows(engine::TypeOf<ChallengeFailView>()));
    ViewMgr::Instance()->ShowView<ChallengeSucceedView>({ .data = ViewDatas::Of(first, true) });
    EXPECT_TRUE(follows(engine::TypeOf<ChallengeSucceedView>()));
}

TEST_F(ChallengeLevelTest, TheListFetchesPicturesAndOnlyTheNextLevels)
{
    BeginAtHome();
    ASSERT_GT(ChallengeRoad::LevelCount(ChallengeType::Balloon), 3);
    ChallengeRoad::ShowLevels(ChallengeType::Balloon, 0);
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow(ScreenNamed("ChallengeLevelsView")); }));
    Step(5);

    int levels = 0, pictures = 0;
    const auto count = [&](const NetworkTools::Task& task) {
        const bool isBalloon = task->TaskID().find("Balloon_") != std::string::npos;
        levels += isBalloon && task->TaskID().ends_with("_balloon.ab");
        pictures += isBalloon && task->TaskID().ends_with(".bundle");
    };
    for (const auto& [priority, tasks] : NetworkTools::DictionaryTasks()) {
        std::ranges::for_each(tasks, count);
    }
    std::ranges::for_each(NetworkTools::DowingTasks(), count);
    EXPECT_LE(levels, 2);
    EXPECT_GT(pictures, 2);
}
