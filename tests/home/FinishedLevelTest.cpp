#include "core/EventMgr.h"
#include "core/ViewMgr.h"
#include "data/MapMainLevelData.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/device/Device.h"
#include "engine/input/Keys.h"
#include "engine/input/Touches.h"
#include "engine/net/WebRequest.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Files.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "home/BackgroundView.h"
#include "home/favorites/FavoritesFolderBigImageUIView.h"
#include "home/favorites/PurchaseCollectionResultTip.h"
#include "home/finished/CollectPicturesView.h"
#include "home/finished/FinishedPicture.h"
#include "home/finished/NewPictureView.h"
#include "home/finished/PassLevelFlyEffectView.h"
#include "home/finished/PassLevelRewardView.h"
#include "home/maps/LevelItem.h"
#include "home/maps/MainHalfPageView.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "modes/findit/MapLevelFindIt.h"
#include "store/ADExtension.h"
#include "support/FullDisk.h"
#include "support/GameApp.h"

#include <algorithm>

namespace vistoro {
namespace {

/// The way from the last find home, in the game that a new player has.
class FinishedLevelTest : public test::GameApp {
protected:
    FinishedLevelTest() { isNewPlayer = true; }

    struct Listener : engine::Tracked {
        void OnUnLoaded(const UnLoadLeveledEvent&) { ++unloads; }
        int unloads = 0;
    };

    template <class T> bool StepTo()
    {
        return app->StepUntil([] { return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<T>(); }, 60);
    }
    static engine::Ref<engine::Object> Claim()
    {
        return ViewMgr::Instance()->GetView<PassLevelRewardView>()->GetObject().Find("Safe/ClaimButtons/Claim");
    }
    static int Coins() { return PlayerDataMgr::Instance().Coin(); }

    Listener listener;
};

TEST_F(FinishedLevelTest, TheRewardIsPaidOnceAndTheLevelLeftOnce)
{
    Start();
    engine::WebFaults::Hold("picture_bundle"); // else the player would be asked to collect it
    ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; }, 60));
    EventMgr::Instance().AddListener<UnLoadLeveledEvent>({ &listener, &Listener::OnUnLoaded });
    const auto shell = LevelManager::Instance()->ActiveLevelViewBase();
    dynamic_cast<MapLevelFindIt&>(*shell->MapLevelBase()).OnPassMap();

    const auto isRewardLoading = [] {
        return ViewMgr::Instance()->ViewIsLoading(engine::TypeOf<PassLevelRewardView>());
    };
    ASSERT_TRUE(app->StepUntil(isRewardLoading, 10));
    for (int i = 0; i < 5; ++i) {
        app->Step(0.25); // on a slow phone
    }
    EXPECT_EQ(LevelManager::LoadType(), LevelManager::ELoadType::Loaded) << "nothing else is there to be seen";
    ASSERT_TRUE(StepTo<PassLevelRewardView>());
    const auto reward = ViewMgr::Instance()->GetView<PassLevelRewardView>();
    EXPECT_TRUE(reward->GetObject().FindComponent<FinishedPicture>()->Picture()) << "it would jump in later";
    EXPECT_FALSE(Claim()->IsActiveInTree()) << "the chest opens first";
    ASSERT_TRUE(app->StepUntil([] { return Claim()->IsActiveInTree(); }));
    engine::Keys::ScriptPress(engine::Key::Back);
    Step();
    const int before = Coins();
    const auto button = Claim()->GetComponent<engine::Button>();
    button->Press();
    button->Press();
    EXPECT_EQ(Coins(), before + 12);

    ASSERT_TRUE(StepTo<BackgroundView>());
    Step(30);
    EXPECT_EQ(Coins(), before + 12);
    EXPECT_EQ(listener.unloads, 1);
    EXPECT_EQ(LevelManager::LoadType(), LevelManager::ELoadType::NoLoad);
    const auto home = ViewMgr::Instance()->GetView<BackgroundView>();
    const auto passes = home->GetLevelItem("hawaii")->Main()->GetObject().FindComponent<engine::Label>(true);
    EXPECT_EQ(passes->Text(), "0") << "the badge is still on its way";
    EXPECT_TRUE(StepTo<MainHalfPageView>()) << "the next map is one tap away";
    EXPECT_EQ(passes->Text(), "1");
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<PassLevelFlyEffectView>());
}

TEST_F(FinishedLevelTest, ThePictureComesThoughTheNetworkFailedWhenTheLevelOpened)
{
    Start();
    engine::WebFaults::Fail("picture_bundle");
    ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; }, 60));
    ASSERT_TRUE(app->StepUntil([&] { return Complained("资源下载失败"); }, 20));
    engine::WebFaults::Clear("picture_bundle");
    EXPECT_TRUE(app->StepUntil([] { return FinishedPicture::IsThere("hawaii"); }, 20));
    TakeFaults();
}

TEST_F(FinishedLevelTest, CoinsThatNobodyTookBeforeTheGameEndedWaitAtHome)
{
    isNewPlayer = false;
    Start();
    ASSERT_TRUE(StepTo<BackgroundView>());
    const int before = Coins();
    PlayerDataMgr::Instance().CompleteLevel(ELevelType::Match, EMainType::Free, "hawaii");
    for (int i = 0; i < 2; ++i) {
        Start();
        ASSERT_TRUE(StepTo<BackgroundView>());
        EXPECT_EQ(Coins(), before + 12);
    }
    TakeFaults();
}

TEST_F(FinishedLevelTest, AFilmMultipliesTheCoinsWhenItWasSeen)
{
    isNewPlayer = false;
    servesAds = true;
    Start();
    ASSERT_TRUE(StepTo<BackgroundView>());
    PlayerDataMgr::Instance().CompleteLevel(ELevelType::Match, EMainType::Free, "hawaii");
    ASSERT_TRUE(app->StepUntil([] { return ADExtension::ServesFilms(); }));
    PassLevelRewardViewData data;
    data.mapId = "hawaii";
    data.levelType = ELevelType::Match;
    ViewMgr::Instance()->ShowView<PassLevelRewardView>({ .data = ViewDatas::Of(data), .isSync = true });
    const double begin = engine::Clock::Time();
    const auto view = ViewMgr::Instance()->GetView<PassLevelRewardView>();
    const auto news = engine::Scenes::FindComponents<NewPictureView>(true).front(); // of the last find
    EXPECT_NEAR(view->GetObject().Find("Safe/Stage/Owl")->GetTransform().Position().y,
        news->GetObject().Find("Safe/Owl")->GetTransform().Position().y, 0.01)
        << "the owl jumps";
    const auto film = view->GetObject().Find("Safe/ClaimButtons/FilmClaim"),
               plain = view->GetObject().Find("Safe/ClaimButtons/PlainClaim");
    ASSERT_TRUE(app->StepUntil([&] { return film->IsActiveInTree(); }));
    EXPECT_NEAR(engine::Clock::Time() - begin, 2, 0.1);
    EXPECT_FALSE(plain->IsActiveInTree()) << "the film has a head start";
    ASSERT_TRUE(app->StepUntil([&] { return plain->IsActiveInTree(); }));

    const auto count = [&] { return std::stoi(film->Find("Count")->GetComponent<engine::Label>()->Text()); };
    const int before = Coins(), offered = count();
    EXPECT_GT(offered, 12);
    engine::Touches::ScriptDown(engine::Camera::Interface()->WorldToScreen(film->GetTransform().Position()));
    for (int frame = 0; frame < 60; ++frame) { // a slow finger
        Step();
        EXPECT_EQ(count(), offered);
    }
    engine::Touches::ScriptMove({});
    engine::Touches::ScriptUp(); // that has changed its mind
    EXPECT_TRUE(app->StepUntil([&] { return count() != offered; }));
    ASSERT_TRUE(app->StepUntil([&] { return count() == offered; }));
    film->GetComponent<engine::Button>()->Press();
    EXPECT_TRUE(LeaveFilm());
    Step(30);
    EXPECT_EQ(Coins(), before);
    film->GetComponent<engine::Button>()->Press();
    EXPECT_TRUE(SeeFilm());
    plain->GetComponent<engine::Button>()->Press();
    EXPECT_EQ(Coins(), before + offered);
    EXPECT_TRUE(app->StepUntil([] { return !ViewMgr::Instance()->IsViewShow<PassLevelRewardView>(); }));
}

TEST_F(FinishedLevelTest, ThePictureFliesAloneIntoTheAlbum)
{
    isNewPlayer = false;
    Start();
    ASSERT_TRUE(StepTo<BackgroundView>());
    CollectPicturesViewData data;
    data.mapId = "hawaii";
    ViewMgr::Instance()->ShowView<CollectPicturesView>({ .data = ViewDatas::Of(data), .isSync = true });
    const engine::Object& view = ViewMgr::Instance()->GetView<CollectPicturesView>()->GetObject();
    const auto save = view.Find("Safe/Root/Save")->GetComponent<engine::Button>();
    const auto isSaid = [&] { return static_cast<bool>(view.FindComponent<PurchaseCollectionResultTip>()); };
    ASSERT_TRUE(app->StepUntil([&] { return save->IsInteractable(); }));
    save->Press();
    ASSERT_TRUE(app->StepUntil(isSaid));
    save->Press(); // this one is written while the picture leaves
    view.Find("Safe/Root/Claim")->GetComponent<engine::Button>()->Press();
    for (int frame = 0; frame < 30; ++frame) {
        Step(2);
        EXPECT_FALSE(isSaid()) << "it would stick out behind the picture";
    }
}

TEST_F(FinishedLevelTest, PicturesFollowAWindowThatChangesItsShape)
{
    Start();
    ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; }, 60));
    ViewMgr& views = *ViewMgr::Instance();
    views.ShowView<FavoritesFolderBigImageUIView>({ .data = ViewDatas::Of(std::string("hawaii")), .isSync = true });
    const auto album = views.GetView<FavoritesFolderBigImageUIView>();
    const auto save = album->GetObject().Find("Safe/Save");
    EXPECT_FALSE(save->IsActive()) << "the album is still seen, and its title lies there";
    const auto large = album->GetObject().Find("Area/Picture")->GetComponent<engine::RawImage>();
    ASSERT_TRUE(app->StepUntil([&] { return static_cast<bool>(large->GetTexture()); }, 60));
    EXPECT_TRUE(save->IsActive());
    PassLevelRewardViewData data;
    data.mapId = "hawaii";
    views.ShowView<PassLevelRewardView>({ .data = ViewDatas::Of(data), .isSync = true });
    const auto framed = views.GetView<PassLevelRewardView>()->GetObject().FindComponent<FinishedPicture>();
    ASSERT_TRUE(app->StepUntil([&] { return static_cast<bool>(framed->Picture()); }));

    const auto filled = [](const engine::RectTransform& picture, engine::Object& room) {
        const engine::Vector2 size = picture.Size(), space = engine::RectTransform::Of(&room)->Size();
        return std::minmax({ size.x / space.x, size.y / space.y });
    };
    for (const int width : { 650, 450, 650 }) {
        engine::Device::Facts().safeArea.height = width == 450 ? 0.9f : 1; // a phone that folds
        engine::Screen::SetWindowSize(width, 1000);
        Step();
        EXPECT_NEAR(filled(*framed->Frame(), framed->GetObject()).second, 1, 0.001) << "as large as there is room";
        EXPECT_NEAR(filled(large->GetRectTransform(), album->GetObject()).first, 1, 0.001) << "without a gap";
    }
    Step(60);
    EXPECT_EQ(framed->Frame()->AnchoredPosition(), engine::Vector2()) << "also while it goes into its frame";
}

/// The player's file needs more room than a map that begins anew.
TEST_F(FinishedLevelTest, APassThatFindsNoRoomOnTheDiskTakesNoFinds)
{
    const auto isLoaded = [] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; };
    Start();
    ASSERT_TRUE(app->StepUntil(isLoaded, 60));
    auto& level = dynamic_cast<MapLevelFindIt&>(*LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase());
    const auto hidden = level.ItemsInReach();
    for (std::size_t i = 0; i < 20; ++i) {
        level.FindItem(hidden.at(i));
    }
    PlayerDataMgr::Instance().ChangeTogether([](PlayerData& player) {
        for (int i = 0; i < 100; ++i) { // who has played for long
            player.PlayerMapInfos["map" + std::to_string(i)].mainPass = 1;
        }
    });
    Step(120);
    engine::Files::FinishWriting();
    const int finds = MapMainLevelData::Of("hawaii")->FindAllCount();
    ASSERT_GT(finds, 0);
    {
        const engine::test::FullDisk disk(std::filesystem::file_size(dataFolder / "PlayerData/Data.json") - 1);
        level.OnPassMap();
        Step(90);
        app.reset(); // the game is killed
        engine::Files::FinishWriting();
    }
    Start();
    ASSERT_TRUE(app->StepUntil([] { return PlayerDataMgr::Instance().playerData != nullptr; }));
    EXPECT_EQ(PlayerDataMgr::Instance().playerData->GetMapPassCount(ELevelType::Find_It, "hawaii"), 0);
    EXPECT_EQ(MapMainLevelData::Of("hawaii")->FindAllCount(), finds);
    TakeFaults();
}

TEST_F(FinishedLevelTest, AMapThatHasLeftTheListsKeepsNobodyInItsLevel)
{
    Start();
    ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; }, 60));
    ViewMgr::Instance()->ShowView<NewPictureView>(
        { .data = ViewDatas::Of(NewPictureViewData { "gone", ELevelType::Find_It, EMainType::Free }) });
    EXPECT_TRUE(StepTo<BackgroundView>());
    EXPECT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::NoLoad; }));
    EXPECT_TRUE(app->StepUntil([] { return !ViewMgr::Instance()->IsViewShow<NewPictureView>(); }));
    EXPECT_FALSE(TakeFaults().empty()) << "somebody has to hear of it";
}

} // namespace
} // namespace vistoro
