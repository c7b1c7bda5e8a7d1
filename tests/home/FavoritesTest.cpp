#include "core/EventMgr.h"
#include "core/ViewMgr.h"
#include "data/DataTest.h"
#include "engine/device/Device.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "home/BackgroundView.h"
#include "home/favorites/FavoritesBtn.h"
#include "home/favorites/FavoritesEvents.h"
#include "home/favorites/FavoritesFolderMainUIView.h"
#include "home/favorites/FavoritesFolderManager.h"
#include "home/favorites/FavoritesFolderModel.h"
#include "home/favorites/PurchaseCollectionResultTip.h"
#include "home/favorites/TouchScaleController.h"
#include "home/finished/CollectPicturesView.h"
#include "home/finished/PassLevelFlyEffectView.h"
#include "support/GameApp.h"
#include "support/GameViews.h"

namespace vistoro {
namespace {

using engine::Ref;
using engine::Vector2;

/// A picture on an area that fills a screen of 1080 x 1920 pixels.
class TouchScaleTest : public test::ViewsTest {
protected:
    TouchScaleTest()
    {
        const Ref<engine::Object> layer(&views->LayerRoot(EViewLayer::TipLayer)->GetObject());
        const auto source = engine::KeepAsset(std::make_unique<engine::Template>(engine::Json::Parse(R"({
            "name": "Area", "rect": { "anchor": "stretch" },
            "components": [ { "type": "Image", "color": "#FFFFFF00" }, { "type": "TouchScaleController" } ],
            "children": [ { "name": "Picture", "rect": { "size": [1200, 1920] } } ] })")));
        const Ref<engine::Object> area = engine::Instantiate(source, layer);
        picture = engine::RectTransform::Of(area->Find("Picture"));
        area->GetComponent<TouchScaleController>()->StartTouchScale(picture);
        Step();
    }
    /// Two fingers on a line through the middle, each so many pixels away from it.
    void Pinch(Vector2 middle, float from, float to)
    {
        for (int i = 0; i <= 10; ++i) {
            const float distance = from + (to - from) * static_cast<float>(i) / 10;
            const Vector2 off { distance, 0 };
            if (i == 0) {
                engine::Touches::ScriptDown(middle - off, 0);
                engine::Touches::ScriptDown(middle + off, 1);
            } else {
                engine::Touches::ScriptMove(middle - off, 0);
                engine::Touches::ScriptMove(middle + off, 1);
            }
            Step();
        }
        engine::Touches::ScriptUp(0);
        engine::Touches::ScriptUp(1);
        Step();
    }
    /// The picture's edges beyond those of the screen, canvas units: left, right, bottom, top.
    std::array<float, 4> Overhang() const
    {
        const Vector2 half = picture->Size() * picture->LocalScale().x / 2, place = picture->AnchoredPosition();
        return { half.x - place.x - 540, half.x + place.x - 540, half.y - place.y - 960, half.y + place.y - 960 };
    }
    void ExpectNoGap() const
    {
        for (const float edge : Overhang()) {
            EXPECT_GE(edge, -0.5f);
        }
    }

    Ref<engine::RectTransform> picture;
};

TEST_F(TouchScaleTest, WhatLiesBetweenTheFingersStaysThere)
{
    const Vector2 middle = engine::Screen::Size() * Vector2 { 0.4f, 0.6f };
    const Vector2 held = picture->ScreenToLocal(middle);
    Pinch(middle, 60, 100);
    EXPECT_GT(picture->LocalScale().x, 1.4f);
    const Vector2 now = picture->ScreenToLocal(middle);
    EXPECT_NEAR(now.x, held.x, 3);
    EXPECT_NEAR(now.y, held.y, 3);
    Pinch(middle, 40, 200);
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 2) << "as far as it goes";

    engine::Touches::ScriptWheel(middle, -3); // on a desktop the wheel does it
    Step(30);
    EXPECT_LT(picture->LocalScale().x, 2);
}

TEST_F(TouchScaleTest, WhoHasJustOpenedThePictureMayZoomAtOnce)
{
    const Ref<engine::Object> layer(&views->LayerRoot(EViewLayer::TipLayer)->GetObject());
    const Ref<engine::Object> cell = engine::Object::Create("Cell", layer);
    cell->AddComponent<engine::Image>();
    cell->AddComponent<engine::Button>();
    Step();
    const Vector2 middle = engine::Screen::Size() / 2;
    engine::Touches::ScriptTap(middle);
    Step(2);
    cell->SetActive(false);
    const float before = picture->LocalScale().x;
    Pinch(middle + Vector2 { 100, 0 }, 100, 300);
    EXPECT_GT(picture->LocalScale().x, before);
}

TEST_F(TouchScaleTest, NoGapOpensAtAnyEdge)
{
    const Vector2 screen = engine::Screen::Size();
    Pinch(screen * 0.5f, 60, 120);
    for (const Vector2 way : { Vector2 { 0.9f, 0 }, Vector2 { -0.9f, 0.4f }, Vector2 { 0.5f, -0.9f } }) {
        for (int swipe = 0; swipe < 3; ++swipe) {
            const Vector2 from = screen * 0.5f - screen * way * 0.5f;
            engine::Touches::ScriptDown(from);
            for (int i = 1; i <= 5; ++i) {
                Step();
                engine::Touches::ScriptMove(from + screen * way * (static_cast<float>(i) / 5));
            }
            Step();
            engine::Touches::ScriptUp();
            Step();
        }
        ExpectNoGap();
    }
    Pinch(screen * Vector2 { 0.3f, 0.8f }, screen.x / 4, 10); // small again, in a corner
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 1);
    ExpectNoGap();
}

class AlbumTest : public test::DataTest { };

TEST_F(AlbumTest, PremiumPicturesComeFirstAndLaterOnesBeforeEarlierOnes)
{
    Begin();
    Change([](PlayerData& player) {
        for (const char* map : { "a", "c", "q" }) {
            player.PassMap(ELevelType::Find_It, map);
        }
        player.PassMap(ELevelType::Match, "d");
    });
    const int reached = Player().GetUnlockedMapCount();
    std::string order;
    for (const FavoritesItemData& picture : FavoritesFolderModel::GetAllMapFavoritesDataList()) {
        order += picture.MapId + (picture.IsVipMap ? "* " : " ");
    }
    EXPECT_EQ(order, "q* c a ");
    EXPECT_EQ(Player().GetUnlockedMapCount(), reached) << "looking at the album reaches no map";
    TakeComplaints();
}

class AlbumButtonTest : public test::GameApp { };

TEST_F(AlbumButtonTest, TheAlbumOpensOnceThePictureIsInIt)
{
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "hawaii": { "mainPass": 2 } } })");
    Start();
    ASSERT_TRUE(StepToHome());
    ViewMgr& views = *ViewMgr::Instance();
    CollectPicturesViewData data;
    data.mapId = "hawaii";
    views.ShowView<CollectPicturesView>({ .data = ViewDatas::Of(data), .isSync = true });
    views.GetView<CollectPicturesView>()->OnClaim();
    Step(30);
    const auto button = views.GetView<BackgroundView>()->GetObject().FindComponent<FavoritesBtn>();
    const auto opens = [&] {
        engine::Touches::ScriptTap(engine::Camera::Interface()->WorldToScreen(button->GetTransform().Position()));
        Step(30);
        return views.IsViewShow<FavoritesFolderMainUIView>();
    };
    EXPECT_FALSE(opens()) << "the picture would fly over it, and the badge after it";
    ASSERT_TRUE(app->StepUntil([&] { return views.IsViewShow<PassLevelFlyEffectView>(); }));
    ASSERT_TRUE(app->StepUntil([&] { return !views.IsViewShow<PassLevelFlyEffectView>(); }));
    EXPECT_TRUE(opens());
    Step(90);
    EXPECT_TRUE(std::filesystem::exists(dataFolder / "NativeData/FirstPassTimeSaveData.json"))
        << "a picture from another phone would have a new day each day";
}

TEST_F(AlbumButtonTest, SparksEndThoughThePlayerLeavesTheTab)
{
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "hawaii": { "mainPass": 2 } } })");
    Start();
    ASSERT_TRUE(StepToHome());
    const auto home = ViewMgr::Instance()->GetView<BackgroundView>();
    const auto sparks = home->GetObject().Find("Safe/Header/Favorites/Sparks");
    EventMgr::Instance().Raise(FavoritesBtnScaleAnimationEvent());
    Step(10);
    EXPECT_EQ(sparks->ChildCount(), 1);
    home->ShowFragmentView(EToggleViewType::Store);
    Step(60);
    EXPECT_EQ(sparks->ChildCount(), 0) << "they would burst again at each return";
}

class SavePictureTest : public test::ViewsTest {
protected:
    SavePictureTest() { engine::Object::Create("assets")->AddComponent<GameAssetMgr>(); }

    /// What the player is told.
    std::string Save(const Ref<engine::Texture>& picture)
    {
        const Ref<engine::Object> screen = engine::Object::Create("Screen", &views->ViewRoot().GetObject());
        FavoritesFolderManager::Instance().SaveBigImage(
            "map", picture, screen, FavoritesFolderManager::EMapDownloadResultFrom::collection);
        Ref<PurchaseCollectionResultTip> tip;
        const auto find = [&] {
            tip = screen->FindComponent<PurchaseCollectionResultTip>();
            return static_cast<bool>(tip);
        };
        app->StepUntil(find, 2);
        const std::string text = tip ? tip->GetObject().FindComponent<engine::Label>()->Text() : std::string();
        engine::Destroy(screen);
        Step();
        return text;
    }
};

TEST_F(SavePictureTest, AFailureIsSaidAndKeepsNoOtherPictureBack)
{
    const auto good = engine::Texture::Create({ 2, 1, { 255, 0, 0, 255, 0, 0, 255, 255 } });
    engine::Device::Facts().grantsPermissions = false;
    EXPECT_EQ(Save(good), "Please allow access to your pictures first");
    engine::Device::Facts().grantsPermissions = true;
    EXPECT_EQ(Save(engine::Texture::Create({})), "The picture could not be saved");
    EXPECT_EQ(Save(good), "Saved to your pictures");
    EXPECT_TRUE(std::filesystem::exists(engine::Device::Facts().picturesFolder + "/vistoro/map.jpg"));
    EXPECT_EQ(Save({}), "");
}

} // namespace
} // namespace vistoro
