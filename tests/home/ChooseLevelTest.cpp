#include "home/choose/ChooseLevelModel.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/MainMapListViewManager.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "home/BackgroundView.h"
#include "home/choose/ChooseLevelConfig.h"
#include "home/choose/ChooseLevelView.h"
#include "home/maps/LevelItem.h"
#include "modes/DownLoadingAssetsTipView.h"
#include "support/GameApp.h"
#include "support/ToldEvents.h"
#include "widgets/AdapterSafeArea.h"

#include <fstream>

namespace vistoro {
namespace {

/// A player who has passed the first three of six free maps.
class ChooseLevelTest : public test::GameApp {
protected:
    void Begin(int coins)
    {
        WriteData("PlayerData/Data.json",
            R"({ "PlayerMapInfos": { "hawaii": { "mainPass": 1 }, "newyork": { "mainPass": 1 }, "ocean": { "mainPass": 1 } },
                 "Coin": )"
                + std::to_string(coins) + " }");
        Start();
        ASSERT_TRUE(StepToHome());
    }
    engine::Ref<ChooseLevelView> Open(const std::string& map)
    {
        ViewMgr::Instance()->ShowView<ChooseLevelView>({ .data = ViewDatas::Of(map), .isSync = true });
        Step(60);
        return ViewMgr::Instance()->GetView<ChooseLevelView>();
    }
    template <class T> void Press(const engine::Ref<T>& view, std::string_view name)
    {
        for (const auto& button : view->GetObject().template FindComponents<engine::Button>()) {
            if (button->GetObject().Name() == name) {
                button->Press();
                Step(5);
                return;
            }
        }
        ADD_FAILURE() << "there is no button " << name;
    }
    void Confirm(const engine::Ref<ChooseLevelView>& view)
    {
        Press(view, "Play");
        ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<ChooseTheMapView>(); }));
        Step(30);
        Press(ViewMgr::Instance()->GetView<ChooseTheMapView>(), "Yes");
    }
    /// Its files aren't here yet.
    bool IsOnTheWayTo(const std::string& map)
    {
        Step(60);
        const ViewMgr& views = *ViewMgr::Instance();
        const std::string told = test::ToldEvents();
        return told.find('"' + map + '"', told.rfind("downloading_popup_imp")) != told.npos
            && views.IsViewShow<DownLoadingAssetsTipView>() && !views.IsViewShow<ChooseLevelView>();
    }
    static void Pass(const std::string& map)
    {
        PlayerDataMgr::Instance().ChangeTogether([&](PlayerData& player) { player.PlayerMapInfos[map].mainPass = 1; });
    }
    static ChooseLevelViewModel& State() { return *NativeDataManager::GetNativeData<ChooseLevelViewModel>(); }
    static bool IsOffered(const std::string& map)
    {
        return GameConfig::GetConfig<ChooseLevelConfig>()->IsLevelItemShowChooseButton(map);
    }
    static int Coins() { return PlayerDataMgr::Instance().Coin(); }
    /// On "another one for coins", with a finger.
    void TapAgain()
    {
        const auto button =
            ViewMgr::Instance()->GetView<ChooseLevelView>()->GetObject().Find("Sheet/Content/RightBox/Again");
        engine::Touches::ScriptDown(engine::Camera::Interface()->WorldToScreen(button->GetTransform().Position()));
        Step();
        engine::Touches::ScriptUp();
        Step(40);
    }
};

TEST_F(ChooseLevelTest, AMysteryIsBoughtDrawnAgainAndTakesThePlaceOfTheNextMap)
{
    Begin(450);
    EXPECT_FALSE(IsOffered("ocean")) << "passed";
    EXPECT_TRUE(IsOffered("hawaii_evening"));
    const auto view = Open("hawaii_evening");
    for (int step = 0; step < 3; ++step) {
        Press(view, "Tap"); // the lesson shows the first mystery for nothing
    }
    EXPECT_TRUE(State().isOpenMysteryMap);
    EXPECT_EQ(Coins(), 450);
    Step(60); // the picture has appeared

    const std::string first = State().mysteryMapId;
    GameConfig::GetConfig<ChooseLevelConfig>()->choose_gold_refresh_price = { 300, 200 };
    Press(view, "Again");
    EXPECT_NE(State().mysteryMapId, first);
    EXPECT_EQ(Coins(), 350) << "the button still said 100";
    Press(view, "Again");
    EXPECT_EQ(Coins(), 350) << "one draw for a double tap";
    Step(60);
    Press(view, "Again");
    EXPECT_EQ(Coins(), 150) << "the second draw costs 200";

    const std::string chosen = State().mysteryMapId;
    Confirm(view);
    EXPECT_TRUE(IsOnTheWayTo(chosen));
    EXPECT_TRUE(IsOffered("hawaii_evening")) << "the player may not want to wait";
    ViewMgr::Instance()->CloseView<DownLoadingAssetsTipView>();
    Step(60);

    PlayerDataMgr::Instance().ChangeTogether([](PlayerData& player) { player.PlayerMapInfos["hawaii"].mainPass = 0; });
    State().mysteryMapId = "hawaii"; // whose files are here
    const auto again = Open("hawaii_evening");
    Press(again, "RightBox");
    Confirm(again);
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetFreeViewList();
    EXPECT_EQ(maps[2] + " " + maps[3], "hawaii_evening hawaii") << "they change places";
    EXPECT_FALSE(IsOffered("hawaii")) << "it was chosen already";
    EXPECT_TRUE(State().mysteryMapId.empty());
}

TEST_F(ChooseLevelTest, ThePictureThatIsTappedInTheLessonIsChosen)
{
    Begin(0);
    const auto view = Open("hawaii_evening");
    Press(view, "Tap");
    Press(view, "Tap");
    const auto picture = view->GetObject().Find("Sheet/Content/LeftBox/Picture/Thumbnail");
    engine::Touches::ScriptTap(engine::Camera::Interface()->WorldToScreen(picture->GetTransform().Position()));
    Step(5);
    Confirm(view);
    EXPECT_TRUE(IsOnTheWayTo("hawaii_evening"));
}

TEST_F(ChooseLevelTest, TheFirstLookIsPaidForOnce)
{
    WriteData("NativeData/ChooseLevelGuideModel.json", R"({ "isChooseLevelGuideComplete": true })");
    Begin(150);
    int& price = GameConfig::GetConfig<ChooseLevelConfig>()->choose_gold_unlock_price;
    price = 200;
    const auto view = Open("hawaii_evening");
    Press(view, "RightBox");
    Press(view, "Play");
    EXPECT_FALSE(State().isOpenMysteryMap);
    EXPECT_EQ(Coins(), 150);

    price = 100;
    Press(view, "LeftBox");
    Press(view, "RightBox");
    price = 120;
    Press(view, "Play");
    EXPECT_TRUE(State().isOpenMysteryMap);
    Press(view, "Play"); // asks whether it shall be this one
    EXPECT_EQ(Coins(), 50) << "the button still said 100";
}

TEST_F(ChooseLevelTest, ATapOnTheCardBringsItBackWhileItLeaves)
{
    WriteData("NativeData/ChooseLevelGuideModel.json", R"({ "isChooseLevelGuideComplete": true })");
    Begin(0);
    Step(60);
    const auto card = ViewMgr::Instance()->GetView<BackgroundView>()->GetLevelItem("hawaii_evening");
    Press(card, "Play");
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<ChooseLevelView>(); }));
    Step(60);
    const auto view = ViewMgr::Instance()->GetView<ChooseLevelView>();
    view->Back();
    Step(5);
    Press(card, "Play");
    Step(60);
    EXPECT_TRUE(view && view->IsActived());
}

/// The sheet that the card opens has the button for another map, which costs coins, under the same finger.
TEST_F(ChooseLevelTest, ASecondTapOnTheCardDrawsNoOtherMap)
{
    WriteData("NativeData/ChooseLevelGuideModel.json", R"({ "isChooseLevelGuideComplete": true })");
    WriteData(
        "NativeData/ChooseLevelViewModel.json", R"({ "mysteryMapId": "newyork_winter", "isOpenMysteryMap": true })");
    Begin(300);
    ViewMgr::Instance()->ShowView<ChooseLevelView>(
        { .data = ViewDatas::Of(std::string("hawaii_evening")), .isSync = true });
    Step(28);
    TapAgain();
    EXPECT_EQ(Coins(), 300);
    TapAgain();
    EXPECT_EQ(Coins(), 200);
}

/// The sheet moves up for the first banner, and with it that button to where the picture was.
TEST_F(ChooseLevelTest, ATapOnThePictureDrawsNoOtherMapWhenTheBannerComes)
{
    WriteData("NativeData/ChooseLevelGuideModel.json", R"({ "isChooseLevelGuideComplete": true })");
    WriteData(
        "NativeData/ChooseLevelViewModel.json", R"({ "mysteryMapId": "newyork_winter", "isOpenMysteryMap": true })");
    Begin(300);
    Open("hawaii_evening");
    AdapterBannerSafeArea::SetMeasure([] { return 80.0f; });
    EventMgr::Instance().Raise(UpdateBannerHeightEvent());
    Step(25);
    TapAgain();
    EXPECT_EQ(Coins(), 300);
    EventMgr::Instance().Raise(UpdateBannerHeightEvent()); // nothing moves this time
    TapAgain();
    EXPECT_EQ(Coins(), 200);
}

TEST_F(ChooseLevelTest, AnotherMapComesForOneThatWasPaidForAndTakenBack)
{
    Begin(0);
    State().mysteryMapId = "gone";
    State().isOpenMysteryMap = true;
    Open("hawaii_evening");
    EXPECT_TRUE(State().isOpenMysteryMap);
    EXPECT_TRUE(ChooseLevelModel::IsCandidate(State().mysteryMapId)) << State().mysteryMapId;
}

TEST_F(ChooseLevelTest, NothingIsPaidWhenThereIsNoOtherMap)
{
    Begin(1000);
    const auto view = Open("hawaii_evening");
    for (int step = 0; step < 3; ++step) {
        Press(view, "Tap");
    }
    Step(60); // the picture has appeared
    // All others were passed in the meantime.
    for (const std::string& map : MainMapListViewManager::Instance().GetFreeViewList()) {
        if (map != "hawaii_evening") {
            Pass(map);
        }
    }
    ChooseLevelModel::Instance().ClearChooseLevelData();
    const std::string mystery = State().mysteryMapId;
    Press(view, "Again");
    EXPECT_EQ(Coins(), 1000);
    EXPECT_EQ(State().mysteryMapId, mystery);
}

/// Who is killed in between has seen another map for nothing, never paid for one that they don't get.
TEST_F(ChooseLevelTest, ADrawIsOnTheDiskBeforeItIsPaidFor)
{
    Begin(1000);
    ChooseLevelModel::Instance().BeginOffer("hawaii_evening");
    std::stringstream onDisk;
    EventMgr::Instance().AddListener<CoinChangeEvent>([&](const CoinChangeEvent&) {
        onDisk << std::ifstream(dataFolder / "NativeData/ChooseLevelViewModel.json").rdbuf();
    });
    ChooseLevelModel::Instance().DrawAgain("hawaii_evening", 100);
    EXPECT_NE(onDisk.str().find(State().mysteryMapId), std::string::npos) << onDisk.str();
}

TEST_F(ChooseLevelTest, AWrongPriceGivesNoCoinsAway)
{
    Begin(1000);
    const auto prices = GameConfig::GetConfig<ChooseLevelConfig>();
    prices->choose_gold_refresh_price = { -500 };
    ChooseLevelModel::Instance().BeginOffer("hawaii_evening");
    const int price = prices->GetRefreshNextMapNeedCoin(0).value();
    EXPECT_EQ(ChooseLevelModel::Instance().DrawAgain("hawaii_evening", price), ChooseLevelModel::Redraw::Done);
    EXPECT_EQ(Coins(), 1000);
}

TEST_F(ChooseLevelTest, WhatThePlayerHasFinishedMeanwhileIsNoMystery)
{
    Begin(1000);
    Open("hawaii_evening");
    ViewMgr::Instance()->CloseView<ChooseLevelView>();
    const std::string first = State().mysteryMapId;
    Pass(first);
    Open("hawaii_evening");
    const std::string second = State().mysteryMapId;
    EXPECT_NE(second, first);
    EXPECT_FALSE(second.empty());
    ViewMgr::Instance()->CloseView<ChooseLevelView>();
    Pass(second);
    Open("hawaii_evening");
    EXPECT_EQ(State().mysteryMapId, "") << "there were only two";
}

TEST_F(ChooseLevelTest, WhoLeavesTheMysteryAlonePlaysTheNextMap)
{
    WriteData("NativeData/ChooseLevelGuideModel.json", R"({ "isChooseLevelGuideComplete": true })");
    Begin(0);
    const auto view = Open("hawaii_evening");
    Press(view, "RightBox");
    Press(view, "LeftBox");
    Press(view, "Play");
    EXPECT_TRUE(IsOnTheWayTo("hawaii_evening"));
    EXPECT_TRUE(IsOffered("hawaii_evening")) << "the player may not want to wait";
}

TEST_F(ChooseLevelTest, TheNextCandidateIsFetchedBeforeItIsOffered)
{
    Begin(0);
    const auto queue = [](const std::string& map) {
        EventMgr::Instance().Raise(EventCacheNextMap(ELevelType::Find_It, map));
        return NativeDataManager::GetNativeData<ChooseLevelNativeData>()->m_chooseNextLevelDic;
    };
    EXPECT_TRUE(queue("newyork_winter").contains(5)) << "for the map that follows";
    const auto drawn = queue("ocean").at(3).AllRandomLevelIdList;
    ASSERT_FALSE(drawn.empty());
    Open("hawaii_evening");
    EXPECT_EQ(State().mysteryMapId, drawn.front()) << "what was fetched is what is offered";
}

TEST_F(ChooseLevelTest, TheCurveSaysHowHardTheNextMapsAre)
{
    Begin(0);
    std::string curve;
    for (int index = -1; index <= 10; ++index) {
        curve += std::to_string(static_cast<int>(ChooseLevelModel::GetDifficultyByLevelIndex(index)));
    }
    EXPECT_EQ(curve, "211211212231");

    const std::vector<std::string> easy { "e", "e" }, normal { "n", "n", "n" }, hard { "h" };
    const auto merged = [&](LevelDifficultyType wanted) {
        std::string order;
        for (const std::string& map : ChooseLevelModel::MergeLevelLists(wanted, easy, normal, hard)) {
            order += map;
        }
        return order;
    };
    EXPECT_EQ(merged(LevelDifficultyType::Easy), "eennnh");
    EXPECT_EQ(merged(LevelDifficultyType::Normal), "nnneeh");
    EXPECT_EQ(merged(LevelDifficultyType::Hard), "hnnnee");

    const ChooseLevelConfig prices;
    EXPECT_EQ(prices.GetRefreshNextMapNeedCoin(0), 100);
    EXPECT_EQ(prices.GetRefreshNextMapNeedCoin(7), 800);
}

} // namespace
} // namespace vistoro
