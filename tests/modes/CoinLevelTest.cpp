#include "data/CoinRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/assets/BundleWriter.h"
#include "engine/input/Keys.h"
#include "engine/render/Camera.h"
#include "engine/storage/Files.h"
#include "engine/ui/DrawingOrder.h"
#include "home/maps/MainHalfPageView.h"
#include "hud/LevelClock.h"
#include "hud/LevelEndBackView.h"
#include "modes/coin/CoinCompletedView.h"
#include "modes/coin/CoinGameExitView.h"
#include "modes/coin/CoinLevelTip.h"
#include "modes/coin/CoinLevelView.h"
#include "modes/coin/CoinTimeOutView.h"
#include "modes/coin/MapLevelCoin.h"
#include "props/MagnifiersProp.h"
#include "store/ItemStoreViews.h"
#include "support/LevelApp.h"
#include "support/ToldEvents.h"

using namespace vistoro;

namespace {

class CoinLevelTest : public vistoro::test::LevelApp {
protected:
    static MapLevelCoin& Level() { return dynamic_cast<MapLevelCoin&>(*Map().coin->MapLevelBase()); }
};

} // namespace

TEST_F(CoinLevelTest, WhatWasFoundIsPaidOnceHoweverTheHuntEnds)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    Open(*Map().coin);
    EXPECT_EQ(Level().AllCoinAmount(), 200);
    const int before = PlayerDataMgr::Instance().Coin();
    for (int i = 0; i < 5; ++i) {
        Level().FindItem(Level().ItemsInReach().front());
    }
    const int found = Level().FindCoinAmount();
    EXPECT_GE(found, 5);
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), before) << "not yet";

    const auto payment = Level().Settle();
    ASSERT_TRUE(payment);
    EXPECT_EQ(payment->won, found);
    EXPECT_FALSE(Level().Settle()) << "the clock ran out while the player left";
    Level().FindItem(Level().ItemsInReach().front());
    EXPECT_EQ(Level().FindCoinAmount(), found) << "too late";
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), before + found);
    const std::string told = vistoro::test::ToldEvents();
    EXPECT_LT(told.find("level_end  "), told.find("earn_virtual_currency  ")) << "the end comes first";
}

TEST_F(CoinLevelTest, ItIsOpenForOneVisitAndItsMapsPageLeadsThere)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    player.ChangeTogether([](PlayerData& data) { data.PlayerMapInfos.Set("hawaii", { 1, 1, 0, true }); });
    for (const auto& [mode, button] : { std::pair(GameType::Match, "Match"), std::pair(GameType::Coin, "Coin") }) {
        ViewMgr::Instance()->ShowView<MainHalfPageView>({ .isSync = true });
        const auto page = ViewMgr::Instance()->GetView<MainHalfPageView>();
        page->SetData(MainLevel::GetMainLevel("hawaii", EMainType::Free));
        page->GetObject().Find(std::string("Sheet/Content/Modes/") + button)->GetComponent<engine::Button>()->Press();
        ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loaded)) << button;
        EXPECT_EQ(LevelManager::Instance()->currentGameType, mode);
        EXPECT_EQ(player.playerData->MatchAvailableCount("hawaii"), mode == GameType::Match ? 1 : 0);
        Leave();
    }
}

TEST_F(CoinLevelTest, AnHourglassIsSpentForMoreTime)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    GameConfig::GetConfig<CoinRemoteConfig>()->coin_level_time = 1;
    PlayerDataMgr::Instance().SetTimerCount(1);
    Open(*Map().coin);
    ViewMgr::Instance()->CloseView<CoinLevelTip>();
    const auto clock = CoinLevelView::Running()->Clock();
    clock->ContinueTime();
    const auto isAsked = [] { return ViewMgr::Instance()->IsViewShow<CoinTimeOutView>(); };
    ASSERT_TRUE(app->StepUntil(isAsked));
    Step(60);
    ViewMgr::Instance()->GetView<CoinTimeOutView>()->OnHourglass();
    EXPECT_FALSE(isAsked());
    EXPECT_FALSE(clock->IsTimeOut());
    EXPECT_EQ(PlayerDataMgr::Instance().TimerCount(), 0);
}

TEST_F(CoinLevelTest, ATapOnTheBadgeIsNoMissWhileItStandsInForTheBanner)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    Open(*Map().coin);
    const auto screen = Map().coin->LevelViewBase();
    const auto isOnBadge = [&] {
        const engine::Vector3 badge = screen->GetObject().Find("Safe/Badge")->GetTransform().Position();
        return screen->ShowsProgressAt(engine::Camera::Interface()->WorldToScreen(badge));
    };
    EXPECT_FALSE(isOnBadge());
    screen->DownBanner();
    Step(40);
    EXPECT_TRUE(isOnBadge());
}

TEST_F(CoinLevelTest, CoinsUnderTheScreensTextsCanBeTapped)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    Open(*Map().coin);
    ViewMgr::Instance()->CloseView<CoinLevelTip>();
    const auto screen = Map().coin->LevelViewBase();
    screen->DownBanner();
    Step(60);
    for (const char* text : { "Safe/LevelName", "Safe/Badge/BadgeCount", "Safe/Badge/BadgeClock/BadgeTime" }) {
        const engine::Vector3 place = screen->GetObject().Find(text)->GetTransform().Position();
        EXPECT_FALSE(engine::DrawingOrder::Current().Find(engine::Camera::Interface()->WorldToScreen(place)).graphic)
            << text;
    }
}

TEST_F(CoinLevelTest, ACoinWhoseCarrierIsMissingLiesElsewhere)
{
    BeginAtHome();
    GameConfig::GetConfig<CoinRemoteConfig>()->once_coin_show_count = 2;
    engine::BundleWriter adapter("riding");
    adapter.AddText(engine::AssetType::Text, "CoinLevelMapData", R"({
        "AnimationCoinDatas": [ { "path": "/plane", "name": "coin" }, { "path": "/nothing", "name": "coin" } ],
        "CoinDatas": [ { "name": "coin" }, { "name": "coin" } ] })");
    adapter.AddText(engine::AssetType::Template, "coin", R"({ "components": [ { "type": "InteractionItem" } ] })");
    adapter.AddText(engine::AssetType::Template, "Cove", "{}");
    engine::Files::Write(Map().coinLevel->CoinAdapterAsset().LocalPath(), adapter.Finish());
    Open(*Map().coin);
    EXPECT_EQ(Level().AllCoinAmount(), 2);
    EXPECT_TRUE(Complained("没有找到这个宝藏的父物体"));
}

TEST_F(CoinLevelTest, AGameThatEndsInTheHuntPaysAtHome)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    Open(*Map().coin);
    const int before = PlayerDataMgr::Instance().Coin();
    Level().FindItem(Level().ItemsInReach().front());
    Level().FindItem(Level().ItemsInReach().front());
    const int found = Level().FindCoinAmount();
    Start(); // another run of the game
    ASSERT_TRUE(StepToHome());
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), before + found);
}

TEST_F(CoinLevelTest, TheBackKeyIsTooLateWhenTheHuntIsOver)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    Open(*Map().coin);
    ViewMgr::Instance()->CloseView<CoinLevelTip>();
    Step(60);
    CoinLevelView::Running()->End();
    engine::Keys::ScriptPress(engine::Key::Back);
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<CoinCompletedView>(); }));
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<CoinGameExitView>());
}

TEST_F(CoinLevelTest, TheResultFadesInFrontOfItsBackdrop)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    Open(*Map().coin);
    ViewMgr::Instance()->CloseView<CoinLevelTip>();
    CoinLevelView::Running()->End();
    const ViewMgr& views = *ViewMgr::Instance();
    ASSERT_TRUE(app->StepUntil([&] { return views.IsViewShow<CoinCompletedView>(); }));
    Step(60);
    views.GetView<CoinCompletedView>()->OnCollect();
    Step(5);
    EXPECT_TRUE(views.IsViewShow<CoinCompletedView>());
    EXPECT_TRUE(views.IsViewShow<LevelEndBackView>());
    EXPECT_TRUE(app->StepUntil([&] { return !views.IsViewShow<CoinCompletedView>(); }));
    EXPECT_FALSE(views.IsViewShow<LevelEndBackView>());
}

/// One that opens in the very frame of the last find would wait behind the result.
TEST_F(CoinLevelTest, NoDialogFollowsThePlayerHome)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    Open(*Map().coin);
    const engine::TypeInfo* const dialogs[] = { &engine::TypeOf<ItemStoreView1>(), &engine::TypeOf<ItemStoreView2>(),
        &engine::TypeOf<ItemStoreView3>(), &engine::TypeOf<ItemFreeStoreView>(), &engine::TypeOf<CoinGameExitView>() };
    for (const engine::TypeInfo* dialog : dialogs) {
        ViewMgr::Instance()->ShowView(*dialog, { .data = ViewDatas::Of(PropsType::Magnifier), .isSync = true });
    }
    Step(12); // until the count shows the find
    CoinLevelView::Running()->End();
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    Step(60);
    for (const engine::TypeInfo* dialog : dialogs) {
        EXPECT_FALSE(ViewMgr::Instance()->IsViewShow(*dialog)) << dialog->Name();
    }
}

TEST_F(CoinLevelTest, ATapThatWasMeantForACoinDoesNotEndTheHunt)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    Open(*Map().coin);
    ViewMgr::Instance()->ShowView<CoinTimeOutView>();
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<CoinTimeOutView>(); }));
    Step(30); // it has faded in, and the eye hasn't seen it yet
    const auto dialog = ViewMgr::Instance()->GetView<CoinTimeOutView>();
    dialog->GetObject().Find("Window/Buttons/MissOut")->GetComponent<engine::Button>()->Press();
    EXPECT_TRUE(Level().Settle());
}

TEST_F(CoinLevelTest, AMagnifierTappedWhenTimeIsUpIsNotSpent)
{
    BeginAtHome();
    Deliver(Map().coinLevel->CoinAdapterAsset(), "assets/release/android/coin/hawaii_coin");
    GameConfig::GetConfig<CoinRemoteConfig>()->coin_level_time = 1;
    PlayerDataMgr::Instance().SetMagnifierCount(1);
    Open(*Map().coin);
    ViewMgr::Instance()->CloseView<CoinLevelTip>();
    const auto clock = CoinLevelView::Running()->Clock();
    clock->ContinueTime();
    ASSERT_TRUE(app->StepUntil([&] { return clock->IsTimeOut(); }));
    CoinLevelView::Running()->MagnifierButton()->GetComponent<MagnifiersProp>()->Use();
    EXPECT_EQ(PlayerDataMgr::Instance().MagnifierCount(), 1);
}
