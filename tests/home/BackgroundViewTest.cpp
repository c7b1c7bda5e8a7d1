#include "home/BackgroundView.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/DialogView.h"
#include "core/EventMgr.h"
#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "data/MainMapListViewManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/input/Keys.h"
#include "engine/render/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "home/maps/LevelItem.h"
#include "hud/LevelPauseView.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "support/LevelApp.h"

namespace vistoro {
namespace {

class BackgroundViewTest : public test::LevelApp {
protected:
    void SetUp() override
    {
        BeginAtHome();
        home = ViewMgr::Instance()->GetView<BackgroundView>();
        Step(40); // it takes no taps at once
    }
    /// Answers the question that the back key asks.
    void Answer(std::string_view button)
    {
        engine::Keys::ScriptPress(engine::Key::Back);
        ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<DialogView>(); }));
        for (const auto& each :
            ViewMgr::Instance()->GetView<DialogView>()->GetObject().FindComponents<engine::Button>()) {
            if (each->GetObject().Name() == button) {
                each->Press();
            }
        }
    }

    engine::Ref<BackgroundView> home;

    engine::Ref<engine::Toggle> Tab(std::string_view name) const
    {
        return home->GetObject().Find("Foot/Tabs/" + std::string(name))->GetComponent<engine::Toggle>();
    }
    float Place() const { return home->GetObject().FindComponent<engine::ScrollView>()->HorizontalPosition(); }
};

TEST_F(BackgroundViewTest, TabsSlideToTheirPages)
{
    EXPECT_EQ(home->ThisPage(), EToggleViewType::Home);
    Step();
    EXPECT_NEAR(Place(), 0.5f, 0.001f);
    Tab("EventsTab")->SetOn(true);
    EXPECT_EQ(home->ThisPage(), EToggleViewType::Events);
    Step(40);
    EXPECT_NEAR(Place(), 1, 0.001f);

    home->ShowFragmentView(EToggleViewType::Store); // by code
    Step(40);
    EXPECT_TRUE(Tab("StoreTab")->IsOn());
    EXPECT_FALSE(Tab("EventsTab")->IsOn());
    EXPECT_NEAR(Place(), 0, 0.001f);
}

TEST_F(BackgroundViewTest, TheCardsHaveTheirPicturesFromTheFirstFrame)
{
    for (const char* map : { "ocean", "ocean_treasure" }) {
        Deliver(ResourceSubstitutionManager::Instance().GetMapAsset(map)->CurrentThumbnailAsset(),
            "assets/challenge_thumbnail_bundle/Android/balloon/Balloon_1_hawaii.bundle");
    }
    app.reset();
    WriteData(
        "PlayerData/Data.json", R"({ "PlayerMapInfos": { "hawaii": { "mainPass": 1 }, "newyork": { "mainPass": 1 },
        "ocean": { "mainPass": 1 }, "hawaii_evening": { "mainPass": 1 }, "newyork_winter": { "mainPass": 1 },
        "ocean_reef": { "mainPass": 1 } } })"); // the list begins at its end, where it shows more above
    Start();
    ASSERT_TRUE(StepToHome());
    const auto picture = [](const char* map) {
        const engine::Ref<LevelItem> card = ViewMgr::Instance()->GetView<BackgroundView>()->GetLevelItem(map);
        return card->GetObject().Find("Content/Picture/Thumbnail")->GetComponent<engine::RawImage>()->GetTexture();
    };
    EXPECT_TRUE(picture("ocean"));

    const auto visit = [&](LevelAndUIBase& level, const char* map) {
        Open(level); // which takes their room
        EXPECT_FALSE(picture(map));
        engine::Keys::ScriptPress(engine::Key::Back);
        Step(30);
        EventMgr::Instance().Raise(GameQuitEvent());
        ASSERT_TRUE(StepToHome());
        EXPECT_TRUE(picture(map));
    };
    visit(*Map().findit, "ocean");
    ViewMgr::Instance()->GetView<BackgroundView>()->ShowFragmentView(EToggleViewType::Advanced);
    Step(60);
    visit(*std::make_shared<FinditLevelAndUI>(Map().finditMapAsset, EMainType::Advanced), "ocean_treasure");
}

TEST_F(BackgroundViewTest, TheWayToTheEventsOpensNoMapBeforeItsDay)
{
    engine::Calendar::Set({ 2026, 12, 30, 12 });
    MainMapListViewManager::Instance().RefreshFreeListView();
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetFreeViewList();
    ASSERT_FALSE(MainLevel::GetMainLevel(maps.back(), EMainType::Free)->IsUnLock());
    PlayerDataMgr::Instance().ChangeTogether([&](PlayerData& player) {
        for (std::size_t i = 0; i + 1 < maps.size(); ++i) {
            player.PlayerMapInfos[maps[i]].mainPass = 1;
        }
    });
    for (const auto& button : home->GetObject().FindComponents<engine::Button>(true)) {
        if (button->GetObject().Name() == "PlayFirst") {
            button->Press();
        }
    }
    EXPECT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<TipView>(); }));
}

TEST_F(BackgroundViewTest, AGameLeftOpenOvernightShowsTheNewDay)
{
    PlayerDataMgr::Instance().ChangeTogether(
        [](PlayerData& player) { player.PlayerMapInfos["hawaii"].mainPass = 1; }); // which opens the events
    const engine::Ref<engine::Object> dot = home->GetObject().Find("Foot/Tabs/EventsTab/EventsNew");
    Step(90);
    EXPECT_FALSE(dot->IsActive());
    BackgroundView::SetComesFromPass(true);
    engine::Calendar::Set(engine::Calendar::Now().AddDays(1));
    Step(90);
    EXPECT_TRUE(dot->IsActive());
    EXPECT_FALSE(BackgroundView::ComesFromPass()) << "who stopped after a passed map is invited, too";
}

TEST_F(BackgroundViewTest, TheBackKeyAsksBeforeTheGameEnds)
{
    Answer("No");
    EXPECT_FALSE(engine::App::IsQuitting());
    EXPECT_TRUE(home->IsActived());
    Answer("Yes");
    EXPECT_TRUE(engine::App::IsQuitting());
}

} // namespace
} // namespace vistoro
