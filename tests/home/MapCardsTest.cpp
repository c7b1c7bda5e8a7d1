#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "data/MainMapListViewManager.h"
#include "data/MapMainLevelData.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/input/Touches.h"
#include "engine/net/Network.h"
#include "engine/render/Camera.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/text/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "home/BackgroundView.h"
#include "home/finished/PassLevelFlyEffectView.h"
#include "home/maps/LevelItem.h"
#include "home/maps/MainHalfPageView.h"
#include "home/maps/ScrollerTopBottomButton.h"
#include "level/LevelManager.h"
#include "modes/DownLoadingAssetsTipView.h"
#include "modes/LevelEntrance.h"
#include "modes/MainLevel.h"
#include "support/GameApp.h"

#include <algorithm>
#include <array>

namespace vistoro {
namespace {

using engine::Object;
using engine::Ref;

/// The home screen of a player who has passed the first map, with the shipped maps.
class MapCardsTest : public test::GameApp {
protected:
    MapCardsTest()
    {
        WriteData("PlayerData/Data.json",
            R"({ "PlayerMapInfos": { "hawaii": { "mainPass": 2, "isOpened": true } }, "Coin": 50 })");
    }
    void Begin()
    {
        Start();
        ASSERT_TRUE(StepToHome());
        Step(40);
        home = ViewMgr::Instance()->GetView<BackgroundView>();
    }
    Ref<LevelItem> Card(const std::string& map) const
    {
        const Ref<LevelItem> card = home->GetLevelItem(map);
        EXPECT_TRUE(card) << map;
        return card;
    }
    /// What the card offers: the one of its groups that can be seen.
    std::string Offer(const std::string& map) const
    {
        std::string offers;
        for (const char* group : { "MainType", "TowType", "Lock", "Purchase", "Foreshow" }) {
            if (Card(map)->GetObject().Find(std::string("Content/") + group)->IsActive()) {
                offers += offers.empty() ? group : std::string("+") + group;
            }
        }
        return offers;
    }
    static engine::Vector2 PixelOf(const Ref<Object>& object)
    {
        const auto rect = engine::RectTransform::Of(object);
        return engine::Camera::Interface()->WorldToScreen(rect->ToWorld(rect->GetRect().Center()));
    }
    static void Touch(const Ref<Object>& object) { engine::Touches::ScriptDown(PixelOf(object)); }
    void Tap(const Ref<Object>& object)
    {
        Touch(object);
        Step();
        engine::Touches::ScriptUp();
        Step();
    }
    void Tap(const std::string& map, const char* part) { Tap(Card(map)->GetObject().Find(part)); }

    Ref<BackgroundView> home;
};

TEST_F(MapCardsTest, ACardOffersTheNextStepAndFollowsTheProgress)
{
    Begin();
    EXPECT_EQ(Offer("hawaii"), "TowType");
    EXPECT_EQ(Offer("newyork"), "MainType");
    EXPECT_EQ(Offer("ocean"), "Lock");

    Tap("ocean", "Content/Name"); // the lock lies over all of it
    EXPECT_TRUE(ViewMgr::Instance()->IsViewShow<TipView>());
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<MainHalfPageView>());

    Tap("newyork", "Content/MainType/Play");
    EXPECT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<DownLoadingAssetsTipView>(); }))
        << "its files are on their way";

    const auto found = MapMainLevelData::Of("newyork");
    found->allItemCount = 100;
    found->findItemID.assign(25, "a-1");
    home->RefreshView();
    const auto progress = Card("newyork")->GetObject().Find("Content/MainType/Progress");
    EXPECT_FLOAT_EQ(progress->GetComponent<engine::Slider>()->Value(), 0.25f);
    engine::Texts::SetLanguage("ar");
    EXPECT_EQ(engine::RectTransform::Of(progress->Find("FillArea/Fill"))->Pivot().x, 1)
        << "it grows from where reading begins";

    PlayerDataMgr::Instance().CompleteLevel(ELevelType::Find_It, EMainType::Free, "newyork");
    home->RefreshView();
    EXPECT_EQ(Offer("newyork"), "TowType");
    EXPECT_EQ(Offer("ocean"), "MainType");
}

TEST_F(MapCardsTest, TheBadgeOfTheCoinLevelWaitsForThePassThatOpensIt)
{
    Begin();
    PlayerDataMgr::Instance().CompleteLevel(ELevelType::Match, EMainType::Free, "hawaii");
    home->RefreshView();
    const Ref<Object> badge(&Card("hawaii")->Coin()->GetObject());
    EXPECT_TRUE(badge->IsActive());
    PassLevelFlyEffectView::ResetUI(PassLevelFlyEffectViewData::Of("hawaii", EMainType::Free, ELevelType::Match));
    EXPECT_FALSE(badge->IsActive());
}

TEST_F(MapCardsTest, BadgesMakeRoomForOneThatJoinsThem)
{
    Begin();
    for (const char* language : { "en", "ar" }) {
        SCOPED_TRACE(language);
        engine::Texts::SetLanguage(language);
        const Ref<LevelItem> card = Card("hawaii");
        const auto places = [&card] {
            return std::array { card->Main()->AnchoredPosition().x, card->Match()->AnchoredPosition().x };
        };
        for (const bool hasCoin : { false, true }) {
            card->ShowBadges(true, hasCoin);
            const auto rest = places();
            card->ShowBadges(hasCoin, false);
            if (hasCoin) {
                card->PlayAnimation2({});
            } else {
                card->PlayAnimation1({});
            }
            Step(90);
            EXPECT_EQ(places(), rest);
        }
    }
}

TEST_F(MapCardsTest, ACardThatIsFilledAnewEndsWhatItsBadgesWereDoing)
{
    Begin();
    Card("hawaii")->ShowBadges(false, false);
    Card("hawaii")->PlayAnimation1({});
    Step(6);
    PlayerDataMgr::Instance().CompleteLevel(ELevelType::Match, EMainType::Free, "hawaii");
    home->RefreshView();
    const engine::Vector2 rest = Card("hawaii")->Match()->AnchoredPosition();
    Step(60);
    EXPECT_EQ(Card("hawaii")->Match()->AnchoredPosition(), rest);
    EXPECT_EQ(Card("hawaii")->Match()->LocalScale(), engine::Vector3(1, 1, 1));
}

TEST_F(MapCardsTest, AMapThatIsAnnouncedCountsDownAndThenOpens)
{
    Begin();
    engine::Calendar::Set({ 2026, 12, 31, 10, 59, 50 });
    MainMapListViewManager::Instance().RefreshFreeListView();
    home->RefreshView();
    const auto list = home->GetObject().Find("Safe/Pages/Strip/HomePage/FindIt/FreeMaps");
    list->GetComponent<engine::RecyclingList>()->JumpTo(9);
    Step(2);
    EXPECT_EQ(Offer("hawaii_festival"), "Foreshow");
    const auto time = Card("hawaii_festival")->GetObject().Find("Content/Foreshow/Time/Label");
    const std::string before = time->GetComponent<engine::Label>()->Text();
    Step(2, 1.1);
    EXPECT_NE(time->GetComponent<engine::Label>()->Text(), before);
    engine::Calendar::Set({ 2027, 1, 1, 10, 0, 1 });
    Step(2, 1.1);
    EXPECT_EQ(Offer("hawaii_festival"), "Lock");
}

TEST_F(MapCardsTest, AfterAChangeOfTabQuickFingersMeanThePageThatArrives)
{
    Begin();
    const engine::Vector2 place = PixelOf(Card("hawaii")->GetObject().Find("Content/Paper"));
    const auto maps =
        home->GetObject().Find("Safe/Pages/Strip/HomePage/FindIt/FreeMaps")->GetComponent<engine::ScrollView>();
    const auto comeBack = [&] {
        home->ShowFragmentView(EToggleViewType::Challenges);
        Step(40);
        home->ShowFragmentView(EToggleViewType::Home);
        Step(10);
    };
    comeBack();
    engine::Touches::ScriptDown(place);
    for (int i = 1; i <= 10; ++i) {
        Step();
        engine::Touches::ScriptMove(place + engine::Vector2(0, 20) * static_cast<float>(i));
    }
    engine::Touches::ScriptUp();
    Step(40);
    EXPECT_LT(maps->VerticalPosition(), 0.9f);

    maps->SetVerticalPosition(1);
    comeBack();
    const auto tap = [&] {
        engine::Touches::ScriptTap(place);
        Step(14);
        return PlayerDataMgr::Instance().GetLastSelectedFreeMapId();
    };
    EXPECT_EQ(tap(), "") << "New York's card passed by";
    EXPECT_EQ(tap(), "hawaii");
}

TEST_F(MapCardsTest, AModeLooksPressedWhereItsProgressIsTouched)
{
    Begin();
    Tap("hawaii", "Content/Paper");
    Step(40);
    const Ref<Object> mode =
        ViewMgr::Instance()->GetView<MainHalfPageView>()->GetObject().Find("Sheet/Content/Modes/FindIt");
    Touch(mode->Find("Progress"));
    Step(10);
    EXPECT_LT(mode->GetTransform().LocalScale().x, 1);
    engine::Touches::ScriptUp();
    Step();
}

TEST_F(MapCardsTest, AMapsPageLeadsIntoItsLevelAndBack)
{
    Begin();
    Tap("hawaii", "Content/Paper");
    Tap("hawaii", "Content/Paper"); // many tap twice
    Step(40);
    const auto page = ViewMgr::Instance()->GetView<MainHalfPageView>();
    ASSERT_TRUE(page && page->IsActived());
    EXPECT_EQ(PlayerDataMgr::Instance().GetLastSelectedFreeMapId(), "hawaii");
    const auto sheet = engine::RectTransform::Of(page->GetObject().Find("Sheet"));
    const float openPlace = sheet->AnchoredPosition().y;
    Tap(page->GetObject().Find("Sheet/Content/Modes/FindIt"));
    ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; }, 60));
    Step(10);
    EXPECT_FALSE(home->IsActived());
    EXPECT_FALSE(page->IsActived());
    EXPECT_EQ(LevelManager::Instance()->currentMapID(), "hawaii");

    EventMgr::Instance().Raise(UpdateBannerHeightEvent());
    Step(40);
    const auto veil = engine::CanvasGroup::StateOf(*page->GetObject().Find("Veil"));
    EXPECT_EQ(veil.alpha, 0) << "only an open page is dark";
    EXPECT_FALSE(veil.blocksInput) << "or takes touches";
    ViewMgr::Instance()->ShowView<MainHalfPageView>();
    EXPECT_LT(sheet->AnchoredPosition().y, openPlace); // it comes up anew
}

TEST_F(MapCardsTest, AMapsPageOnItsWayOutIsInNobodysWay)
{
    Begin();
    Tap("hawaii", "Content/Paper");
    Step(40);
    const auto page = ViewMgr::Instance()->GetView<MainHalfPageView>();
    page->Back();
    Step(5);
    Tap("newyork", "Content/Paper");
    Step(40);
    EXPECT_TRUE(page->IsActived());
    EXPECT_EQ(page->GetObject().Find("Sheet/Content/Ribbon/Title")->GetComponent<engine::Label>()->Text(), "New York");
    page->Back();
    Step(15);
    page->Back(); // already on its way
    Step(10);
    EXPECT_TRUE(ViewMgr::Instance()->IsInFront(engine::TypeOf<BackgroundView>()));

    Tap("newyork", "Content/Paper");
    Step(40);
    const engine::Vector2 place = PixelOf(page->GetObject().Find("Sheet/Content/Ribbon/Title"));
    engine::Touches::ScriptDown(place);
    Step();
    engine::Touches::ScriptMove(place - engine::Vector2 { 0, 30 });
    Step();
    page->CloseSelf(); // its level has opened
    Step();
    engine::Touches::ScriptUp();
    Step(40);
    EXPECT_FALSE(page->ViewCanvasGroup()->BlocksInput()) << "the finger that held it has raised it anew";
}

TEST_F(MapCardsTest, TheMapThatAPassHasOpenedCanBePlayedAsSoonAsItsLockIsGone)
{
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "hawaii": { "mainPass": 1 } } })");
    Begin();
    PassLevelFlyEffectView::Queue(PassLevelFlyEffectViewData::Of("hawaii", EMainType::Free, ELevelType::Find_It));
    for (const char* offer : { "Lock", "MainType" }) {
        ASSERT_TRUE(app->StepUntil([&] { return Offer("newyork") == offer; }));
    }
    Step();
    Tap("newyork", "Content/MainType/Play");
    EXPECT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<DownLoadingAssetsTipView>(); }));
    Step(60);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<MainHalfPageView>()) << "the map's page isn't needed any more";
}

TEST_F(MapCardsTest, ACoinLevelThatWasPlayedAsksForItsMapAgain)
{
    Begin();
    Tap("hawaii", "Content/Paper");
    Step(40);
    const auto page = ViewMgr::Instance()->GetView<MainHalfPageView>();
    const auto whatOpens = page->GetObject().Find("Sheet/Content/Modes/Coin/Lock/How")->GetComponent<engine::Label>();
    EXPECT_EQ(whatOpens->Text(), "First finish “Pairs”.");
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    player.CompleteLevel(ELevelType::Match, EMainType::Free, "hawaii");
    player.ChangeTogether([](PlayerData& data) { data.AddCoinLevelUseCount("hawaii"); });
    page->SetData(MainLevel::GetMainLevel("hawaii", EMainType::Free));
    EXPECT_EQ(whatOpens->Text(), "Finish “Pairs” again.");
}

/// A level whose download the test moves on.
class Download : public LevelEntrance {
public:
    Download() : LevelEntrance({ GameType::FindIt, EMainType::Free, "a" }) { }
    bool IsAvailable() const override { return isAvailable; }
    float GetProgress() const override { return progress; }
    void Fetch() override { ++queued; }
    std::shared_ptr<LevelAndUIBase> Shell() override { return nullptr; }

    float progress = 0.4567f;
    bool isAvailable = false;
    int queued = 0;
};

TEST_F(MapCardsTest, ADownloadOpensItsLevelOnceUnlessThePlayerGivesUp)
{
    Begin();
    const auto popup = [] { return ViewMgr::Instance()->GetView<DownLoadingAssetsTipView>(); };
    int opened = 0;
    auto download = std::make_shared<Download>();
    DownLoadingAssetsTipView::WaitFor(download, [&] { ++opened; });
    ASSERT_TRUE(app->StepUntil([&] { return popup() && popup()->IsActived(); }));
    EXPECT_EQ(download->queued, 1);
    Step();
    EXPECT_EQ(engine::Scenes::FindObject("Turning")->Parent()->Find("Progress")->GetComponent<engine::Label>()->Text(),
        "45.7%");
    download->progress = 1;
    Step(3);
    EXPECT_EQ(opened, 0) << "a file is still missing";
    download->isAvailable = true;
    Step(3);
    EXPECT_EQ(opened, 1);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<DownLoadingAssetsTipView>());
    const int before = download->queued;
    Step(600);
    EXPECT_EQ(download->queued, before) << "nobody waits any more";

    download = std::make_shared<Download>();
    DownLoadingAssetsTipView::WaitFor(download, [&] { ++opened; });
    ASSERT_TRUE(app->StepUntil([&] { return popup() && popup()->IsActived(); }));
    popup()->CloseSelf();
    download->progress = 1;
    download->isAvailable = true;
    Step(3);
    EXPECT_EQ(opened, 1);
}

TEST_F(MapCardsTest, WhoWaitsForADownloadHearsOfTheNetworkAndGetsNewTries)
{
    Begin();
    const auto download = std::make_shared<Download>();
    DownLoadingAssetsTipView::WaitFor(download, {});
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<DownLoadingAssetsTipView>(); }));
    const auto popup = ViewMgr::Instance()->GetView<DownLoadingAssetsTipView>();
    const std::string waiting = "download.title";
    const auto labels = popup->GetObject().FindComponents<engine::LocalizedLabel>();
    const auto found = std::ranges::find(labels, waiting, [](const auto& label) { return label->Key(); });
    ASSERT_NE(found, labels.end());
    const Ref<engine::LocalizedLabel> title = *found;
    Step(60 * 60);
    EXPECT_GE(download->queued, 5);
    EXPECT_LE(download->queued, 10) << "less and less often";
    engine::Network::SetReachability(engine::Reachability::None);
    Step();
    EXPECT_EQ(title->Key(), "no_wifi.title");
    engine::Network::SetReachability(engine::Reachability::Local);
    Step();
    EXPECT_EQ(title->Key(), waiting);
}

TEST_F(MapCardsTest, JumpButtonsComeWithADragUnlessTheyLeadNowhere)
{
    options.windowSize = { 650, 1000 }; // the lower edge of the premium list is a little out of sight
    Begin();
    const auto comeTo = [this](const std::string& page, const std::string& list) {
        const Ref<Object> parent = home->GetObject().Find("Safe/Pages/Strip/" + page);
        const auto window = engine::RectTransform::Of(parent->Find(list));
        const engine::Vector2 finger =
            engine::Camera::Interface()->WorldToScreen(window->ToWorld(window->GetRect().Center()));
        engine::Touches::ScriptDown(finger);
        Step();
        engine::Touches::ScriptMove({ finger.x, finger.y + 100 });
        Step();
        engine::Touches::ScriptUp();
        Step();
        return parent->FindComponent<ScrollerTopBottomButton>()->GetObject().Find("Up")->IsActive();
    };
    EXPECT_TRUE(comeTo("HomePage", "FindIt/FreeMaps"));
    home->ShowFragmentView(EToggleViewType::Advanced);
    Step(60);
    EXPECT_FALSE(comeTo("AdvancedPage", "PremiumMaps"));
}

TEST(JumpButtonsTest, TheCurrentMapComesToTheMiddleOfTheList)
{
    const auto position = &ScrollerTopBottomButton::PositionOfCurrentMap;
    EXPECT_NEAR(position(10, 100, 1366), 1 - 4.0f / 48, 0.0001f);
    EXPECT_EQ(position(0, 100, 1366), 1);
    EXPECT_EQ(position(100, 100, 1366), 0);
    EXPECT_EQ(position(3, 4, 1366), 1) << "a list that fits has one place only";
    EXPECT_EQ(position(0, 0, 1366), 1);
}

} // namespace
} // namespace vistoro
