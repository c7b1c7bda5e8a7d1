#include "content/ResourceSubstitutionManager.h"
#include "content/WhereIsAssetAndCard.h"
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/SerializeTools.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/SROptions.h"
#include "data/WhereIsItemViewData.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/app/Clock.h"
#include "engine/assets/Bundle.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"
#include "engine/ui/Image.h"
#include "home/BackgroundView.h"
#include "home/events/WhereIsItemView.h"
#include "hud/LevelPauseView.h"
#include "level/GameTouchManager.h"
#include "level/LoadingView.h"
#include "level/UnlockAreaManager.h"
#include "modes/DownLoadingAssetsTipView.h"
#include "modes/OpenLevel.h"
#include "modes/whereis/WhereIsDescriptionView.h"
#include "modes/whereis/WhereIsEntrance.h"
#include "modes/whereis/WhereIsGameExitView.h"
#include "modes/whereis/WhereIsLevelAndUI.h"
#include "modes/whereis/WhereIsSucceedView.h"
#include "progression/cards/CollectionSchedule.h"
#include "progression/cards/WonCard.h"
#include "store/ads/ADTipView.h"
#include "support/CloudCopy.h"
#include "support/LevelApp.h"
#include "widgets/LevelScreen.h"

using namespace vistoro;

namespace {

class WhereIsLevelTest : public vistoro::test::LevelApp {
protected:
    void Begin()
    {
        BeginAtHome();
        const auto next = WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard();
        ASSERT_EQ(next->WhereIsAsset->MapId(), "hawaii");
        const auto level =
            WhereIsEntrance(std::make_shared<WhereIsAssetAndCard>(next->WhereIsAsset, WhereIsAssetAndCard::Cards()));
        EXPECT_FALSE(OpenLevelNow(level)) << "its files are not here";
        Deliver(next->WhereIsAsset->WhereIsBase(), "assets/release/android/where_is/where_is_base");
        Deliver(next->WhereIsAsset->WhereIsAdapter(), "assets/release/android/where_is/hawaii_where_is");
        ASSERT_TRUE(OpenLevelNow(level));
        ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loaded));
    }
    static MapLevelWhereIs& Level()
    {
        return *LevelManager::Instance()->ConvertActiveLevelViewBase<WhereIsLevelAndUI>()->MapLevel();
    }
    /// What the character says before a quarter; false when it keeps silent.
    bool Listen(double limit = 20)
    {
        const auto isSpeaking = [] { return ViewMgr::Instance()->IsViewShow<WhereIsDescriptionView>(); };
        if (!app->StepUntil(isSpeaking, limit)) {
            return false;
        }
        Step(60);
        ViewMgr::Instance()->GetView<WhereIsDescriptionView>()->CloseSelf();
        return app->StepUntil([&] { return !isSpeaking(); });
    }
};

} // namespace

TEST_F(WhereIsLevelTest, TheCharacterWaitsForThePauseAndKeepsSilentInALevelThatWasLeft)
{
    Begin();
    ASSERT_TRUE(Listen());
    Step(10);
    ViewMgr::Instance()->ShowView<LevelPauseView>(); // it still loads when another thumb finds the character
    Level().FindItem(Level().ItemsInReach().front());
    EXPECT_FALSE(Listen(3));
    ViewMgr::Instance()->CloseView<LevelPauseView>();
    ASSERT_TRUE(Listen());
    Step(60);
    Level().FindItem(Level().ItemsInReach().front());
    Leave();
    EXPECT_FALSE(Listen(3));
}

TEST_F(WhereIsLevelTest, TheCharacterIsHeardOnceItIsSeen)
{
    Begin();
    ASSERT_TRUE(app->StepUntil([] { return IsHeard("speech"); }));
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<LoadingView>());
}

/// Its finds fill no chest, and the days of a ladder are counted.
TEST_F(WhereIsLevelTest, NoLadderOfChestsBeginsHere)
{
    Begin();
    Step(10);
    engine::Files::FinishWriting();
    EXPECT_FALSE(engine::Files::Exists(NativeDataManager::PathOf("PlayerChestData")));
}

TEST_F(WhereIsLevelTest, CloudsStayBelowThePictureWhileTheCameraLeavesItsLowerEdge)
{
    Begin();
    const auto isCloudBelowPicture = [] {
        const auto clouds = GameTouchManager::Instance()->GetObject().FindComponents<engine::SpriteRenderer>();
        return std::ranges::any_of(clouds, [](const auto& cloud) { return cloud->WorldBounds().Contains({ 10, -3 }); });
    };
    EXPECT_TRUE(isCloudBelowPicture());
    GameTouchManager::Instance()->SetArea(
        { 0, 2 * Level().SpriteH() }, { 2 * Level().SpriteW(), 4 * Level().SpriteH() });
    EXPECT_TRUE(isCloudBelowPicture());
}

TEST_F(WhereIsLevelTest, CloudsTravelWithTheCamera)
{
    Begin();
    ASSERT_TRUE(Listen());
    const auto clouds = GameTouchManager::Instance()->GetObject().FindComponent<engine::SpriteRenderer>();
    const auto heights = [&] {
        return engine::Vector2 { clouds->WorldBounds().y, engine::Camera::Main()->GetTransform().Position().y };
    };
    const engine::Vector2 before = heights();
    Step(60);
    Level().FindItem(Level().ItemsInReach().front());
    ASSERT_TRUE(Listen());
    engine::Vector2 last = before;
    for (int frame = 0; frame < 60; ++frame) {
        const engine::Vector2 now = heights();
        EXPECT_LT((now - last).Length(), 5) << frame;
        last = now;
        Step();
    }
    EXPECT_GT(std::abs(last.x - before.x), 30) << "the next quarter is another row";
}

TEST_F(WhereIsLevelTest, WhoLeavesRightAfterTheLastFindHasWon)
{
    Begin();
    for (int quarter = 0; quarter < Level().AreaCount(); ++quarter) {
        ASSERT_TRUE(Listen());
        Step(120);
        Level().FindItem(Level().ItemsInReach().front());
    }
    LevelScreen::Current()->Back();
    Step(30);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<WhereIsGameExitView>()) << "it says that the level is lost";
    ViewMgr::Instance()->ShowView<WhereIsGameExitView>({ .isSync = true });
    Step(120);
    EventMgr::Instance().Raise(GameQuitEvent());
    ViewMgr::Instance()->CloseView<WhereIsGameExitView>();
    EXPECT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<WhereIsSucceedView>(); }, 20));
}

TEST_F(WhereIsLevelTest, TheCharacterHidesInEveryQuarterAndThePassCountsOnce)
{
    Begin();
    const ViewMgr& views = *ViewMgr::Instance();
    MapLevelWhereIs& level = Level();
    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    for (int quarter = 1; quarter <= 4; ++quarter) {
        ASSERT_TRUE(Listen()) << quarter;
        Step(60);
        const auto hidden = level.ItemsInReach();
        ASSERT_EQ(hidden.size(), 1u) << quarter;
        EXPECT_FALSE(UnlockAreaManager::Instance()->Hides(hidden.front()->GetTransform().Position().XY())) << quarter;
        level.FindItem(hidden.front());
        level.FindItem(hidden.front()); // a second tap in the same frame
        EXPECT_EQ(level.TreasureFindCount(), quarter);
    }
    ASSERT_TRUE(app->StepUntil([&] { return views.IsViewShow<WhereIsSucceedView>(); }));
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    EXPECT_EQ(season->collectionProgress, 1);
    EXPECT_EQ(season->passLevelCount, 2);
    const auto found =
        views.GetView<WhereIsSucceedView>()->GetObject().Find("Stage/Person")->GetComponent<engine::Image>();
    ASSERT_TRUE(found->GetSprite()) << "the level is gone, its character still waves";
    EXPECT_GT(found->GetSprite()->GetTexture()->Width(), 0);
}

TEST_F(WhereIsLevelTest, NoCharacterStandsInTheViewWithWhichASearchBegins)
{
    Start();
    const auto files =
        engine::Bundle::FromFile(engine::test::NetworkFolder() + "/assets/release/android/where_is/hawaii_where_is");
    const auto level =
        SerializeTools::JsonStringToObj<WhereIsLevelData>(files->Find<engine::TextAsset>("WhereIsLevelData")->Text());
    EXPECT_EQ(level.peoplePoint.size(), 24u);
    for (const auto& quarter : level.unlockArea) {
        for (const auto& point : level.peoplePoint) {
            const engine::Vector2 way = point.position - quarter.pos;
            EXPECT_TRUE(std::abs(way.x) > level.cameraSiz * 9 / 16 || std::abs(way.y) > level.cameraSiz);
        }
    }
}

TEST_F(WhereIsLevelTest, AWonCardComesForwardAndIsBackInItsPlaceAfterATap)
{
    WriteData("Outside/cloud.json", R"({ "userId": "me" })");
    Begin();
    PlayerDataMgr::Instance().SetCoin(1); // which begins the copy
    Step(60);
    GameConfig::GetConfig<WhereIsRemoteConfig>()->delight_card = { 1 };
    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    season->RefreshCard();
    season->NotePass();
    const std::vector<engine::Ref<engine::Sprite>> nobody { nullptr };
    ViewMgr::Instance()->ShowView<WhereIsSucceedView>({ .data = ViewDatas::Of(nobody), .isSync = true });
    const auto view = ViewMgr::Instance()->GetView<WhereIsSucceedView>();
    const auto won = view->GetObject().FindComponent<WonCard>(true);
    const auto place = view->GetObject().FindComponent<SeasonCard>()->Card();
    ASSERT_TRUE(app->StepUntil([&] { return won->GetObject().IsActive(); }));
    EXPECT_FALSE(place->GetObject().IsActive());
    Step(60);
    view->Back(); // too early
    won->OnTap();
    Step(60);
    EXPECT_FALSE(won->GetObject().IsActive());
    EXPECT_TRUE(place->GetObject().IsActive());
    const std::string& card = season->showCollectionCard.front();
    EXPECT_TRUE(season->IsCollected(card));
    EXPECT_EQ(test::CloudCopy(*app)["collection_card"].Print(), "[\"" + card + "\"]");
    view->Back();
    Step(60);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<WhereIsSucceedView>());
}

TEST_F(WhereIsLevelTest, ASeasonEndsBetweenTwoLevels)
{
    Begin();
    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    const engine::DateTime start = season->startTime;
    const auto home = ViewMgr::Instance()->GetView<BackgroundView>();
    home->GetObject().FindComponent<WhereIsItemView>(true)->Show(); // it looks after the season, each second
    engine::Calendar::Set({ 2027, 1, 1 }, false);
    Step(120);
    EXPECT_EQ(season->startTime, start);
    Leave();
    Open(*LevelManager::Instance()->ActiveLevelViewBase());
    EXPECT_NE(season->startTime, start);
}

TEST_F(WhereIsLevelTest, AfterALevelThatDoesNotLoadTheNextOneIsReady)
{
    BeginAtHome();
    SROptions::SetIsOpenCheat(true);
    SROptions::Keep(&SROptions::DeBugData::whereIsShowMapId, std::string("nowhere")); // so they come in turn
    SROptions::Keep(&SROptions::DeBugData::whereIsShowPointAnimation, std::string("nobody"));
    GameConfig::GetConfig<WhereIsRemoteConfig>()->unlock_level = 0;
    const auto home = ViewMgr::Instance()->GetView<BackgroundView>();
    home->ShowFragmentView(EToggleViewType::Events);
    const auto play = [&] { home->GetObject().FindComponent<WhereIsItemView>()->OnPlayButtonClick(); };
    play();
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loading));
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    EXPECT_FALSE(TakeFaults().empty());
    EXPECT_TRUE(ResourceSubstitutionManager::Instance().GetWhereIsAsset()->WhereIsBase().IsAvailable())
        << "all these levels need it";
    play();
    EXPECT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<DownLoadingAssetsTipView>(); }));
}

TEST_F(WhereIsLevelTest, AnAdFollowsOnlyALongLevel)
{
    servesAds = true;
    Begin();
    GameConfig::GetConfig<InterstitialConfig>()->new_user_time = 0;
    ASSERT_TRUE(Listen());
    Step(150); // the clock of ads has begun
    for (const bool isLong : { false, true }) {
        GameConfig::GetConfig<WhereIsRemoteConfig>()->i_ad_time = isLong ? 0 : 1000;
        const std::vector<engine::Ref<engine::Sprite>> nobody { nullptr };
        ViewMgr::Instance()->ShowView<WhereIsSucceedView>({ .data = ViewDatas::Of(nobody), .isSync = true });
        ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
        Step(60);
        ViewMgr::Instance()->GetView<WhereIsSucceedView>()->OnLeave();
        EXPECT_EQ(ViewMgr::Instance()->IsViewShow<ADTipView>(), isLong);
        EXPECT_EQ(ViewMgr::Instance()->IsViewShow<WhereIsSucceedView>(), isLong) << "it waits for the ad";
    }
}
