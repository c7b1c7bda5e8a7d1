#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/VitalityRemoteConfig.h"
#include "data/VitalitySystemData.h"
#include "engine/app/Clock.h"
#include "engine/input/Keys.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "hud/LevelBanner.h"
#include "level/QueueTaskManager.h"
#include "progression/vitality/VitalityCountItem.h"
#include "progression/vitality/VitalityDataView.h"
#include "progression/vitality/VitalityFilmButton.h"
#include "progression/vitality/VitalityGetTipView.h"
#include "progression/vitality/VitalityInsufficientView.h"
#include "progression/vitality/VitalityTipViews.h"
#include "sdk/TalvoSDK.h"
#include "store/ads/ADTipView.h"
#include "support/LevelApp.h"
#include "widgets/LevelScreen.h"

using namespace vistoro;

namespace {

/// A level that runs on vitality, of which there are 5.
class VitalityTest : public vistoro::test::LevelApp {
protected:
    void Begin()
    {
        BeginAtHome();
        const auto config = GameConfig::GetConfig<VitalityRemoteConfig>();
        config->main_switch_Interstitial_ad = true;
        config->vitality_damping_float = 0;
        config->open_level_def_vitality = 0;
        Vitality()->SetVitalityCount(5);
        Open(*Map().findit);
    }
    void BeginWithAds()
    {
        servesAds = true;
        Begin();
    }
    static std::shared_ptr<VitalitySystemData> Vitality()
    {
        return NativeDataManager::GetNativeData<VitalitySystemData>();
    }
    static int Count() { return static_cast<int>(Vitality()->VitalityCount()); }
    template <class T> static engine::Ref<T> Show(ViewDatas datas = {})
    {
        ViewMgr::Instance()->ShowView<T>({ .data = std::move(datas), .isSync = true });
        return ViewMgr::Instance()->GetView<T>();
    }
    template <class T> static bool IsShown() { return ViewMgr::Instance()->IsViewShow<T>(); }
    bool StepToLevel()
    {
        return app->StepUntil([] { return ViewMgr::GetTopView() == LevelScreen::Current(); }, 20);
    }
};

} // namespace

TEST_F(VitalityTest, WithoutAdsThePlayerJustGoesOn)
{
    Begin();
    for (const bool isAnnounced : { false, true }) {
        GameConfig::GetConfig<VitalityRemoteConfig>()->interstitial_ad_tips = isAnnounced;
        const auto view = Show<VitalityInsufficientView>();
        Step(30);
        if (!isAnnounced) {
            view->OnClickResetButton();
        }
        EXPECT_TRUE(StepToLevel());
        EXPECT_EQ(Count(), 5);
    }
}

TEST_F(VitalityTest, TheFirstAdBringsTheCounter)
{
    BeginWithAds();
    const auto view = Show<VitalityInsufficientView>();
    Step(30);
    view->OnClickResetButton();
    Step(30);
    EXPECT_TRUE(IsShown<VitalityInsufficientView>()) << "the ad is announced";
    EXPECT_FALSE(VitalityCountItem::OfLevel());
    EXPECT_TRUE(SeeFilm());
    EXPECT_EQ(Count(), 95);
    EXPECT_TRUE(StepToLevel());
    EXPECT_TRUE(VitalityCountItem::OfLevel());
    Leave();
    Open(*Map().findit);
    EXPECT_TRUE(VitalityCountItem::OfLevel());
}

TEST_F(VitalityTest, RulesPromiseOnlyWhatFindsBringBack)
{
    Begin();
    for (const int gain : { 2, 0 }) {
        GameConfig::GetConfig<VitalityRemoteConfig>()->main_add_vitality_count = gain;
        const auto page = Show<VitalityInfoTipView>();
        EXPECT_EQ(page->GetObject().Find("Window/Closing")->IsActive(), gain > 0);
        page->CloseSelf();
        EXPECT_TRUE(StepToLevel());
    }
}

TEST_F(VitalityTest, AnAdFillsItOnceWhateverIsShown)
{
    BeginWithAds();
    VitalityCountItem::Introduce();
    for (const bool hasCounter : { true, false }) {
        for (const bool hasEffect : { true, false }) {
            const auto config = GameConfig::GetConfig<VitalityRemoteConfig>();
            config->show_icon = hasCounter;
            config->show_get_vitality_effect = hasEffect;
            config->insert_vitality_count = 50; // of ads that nobody has chosen
            Vitality()->SetVitalityCount(5);
            ASSERT_TRUE(app->StepUntil([] { return Talvo::TalvoSDK::IsInterstitialAdReady(); }));
            const auto view = Show<VitalityInsufficientView>();
            Step(30);
            const auto promise = view->GetObject().Find("Window/Content/Choice/Break/Count");
            EXPECT_EQ(promise->GetComponent<engine::Label>()->Text(), "+90");
            view->OnClickInsertButton();
            EXPECT_TRUE(SeeFilm());
            Step(30);
            EXPECT_EQ(IsShown<VitalityGetTipView>(), hasCounter && hasEffect);
            EXPECT_TRUE(StepToLevel());
            EXPECT_EQ(Count(), 95);
        }
    }
}

TEST_F(VitalityTest, SunsLandOnTheCounterThoughItSlidesIn)
{
    Begin();
    VitalityCountItem::Introduce();
    Step(10);
    LevelScreen::Current()->GetObject().FindComponent<LevelBanner>()->Down();
    Step(60);
    const auto sun = Show<VitalityGetTipView>(ViewDatas::Of(5))->GetObject().Find("Sun1");
    ASSERT_TRUE(app->StepUntil([&] { return sun->IsActive(); }));
    ASSERT_TRUE(app->StepUntil([&] { return !sun->IsActive(); }));
    EXPECT_NEAR(sun->GetTransform().Position().x, VitalityCountItem::OfLevel()->GetTransform().Position().x, 0.01);
}

TEST_F(VitalityTest, AFilmPaysEvenIfTheLevelIsGoneByThen)
{
    BeginWithAds();
    VitalityCountItem::Introduce();
    Show<VitalityDataView>()->GetObject().FindComponent<VitalityFilmButton>()->OnClick();
    Leave();
    EXPECT_TRUE(app->StepUntil([] { return Count() == 185; }));
    EXPECT_EQ(Vitality()->GetTodayResidueWatchVideoCount(), 6);
}

TEST_F(VitalityTest, AFilmBringsWhatItsButtonSaysAroundMidnight)
{
    BeginWithAds();
    VitalityCountItem::Introduce();
    GameConfig::GetConfig<VitalityRemoteConfig>()->watch_video_count = -1; // as many as one likes
    const auto passADay = [] { engine::Calendar::Set(engine::Calendar::Now().AddSeconds(24 * 3600)); };
    for (const bool isDuringFilm : { false, true }) {
        Vitality()->SetVitalityCount(5);
        Vitality()->WatchVideoSucceed();
        Vitality()->WatchVideoSucceed();
        if (!isDuringFilm) {
            passADay();
        }
        const auto button = Show<VitalityInsufficientView>()->GetObject().FindComponent<VitalityFilmButton>();
        Step(30);
        const std::string promise = button->GetObject().Find("Film/Count")->GetComponent<engine::Label>()->Text();
        button->OnClick();
        if (isDuringFilm) {
            passADay();
        }
        EXPECT_TRUE(SeeFilm());
        EXPECT_EQ("+" + std::to_string(Count() - 5), promise) << isDuringFilm;
        EXPECT_TRUE(StepToLevel());
    }
}

TEST_F(VitalityTest, ALongRowOfFilmsLocksNobodyIn)
{
    Begin();
    const auto view = Show<VitalityDataView>(ViewDatas::Of(9)); // there are five grades
    engine::Keys::ScriptPress(engine::Key::Back);
    Step(30);
    EXPECT_TRUE(IsShown<VitalityDataView>()) << "the bar still fills";
    Step(120);
    engine::Keys::ScriptPress(engine::Key::Back);
    Step(30);
    EXPECT_FALSE(IsShown<VitalityDataView>());
}

TEST_F(VitalityTest, ATapOnThePictureOpensNoAdWhenItIsEmptyJustThen)
{
    BeginWithAds();
    const auto config = GameConfig::GetConfig<VitalityRemoteConfig>();
    config->show_vitality_insufficient_view = true;
    GameConfig::GetConfig<InterstitialConfig>()->new_user_time = 0;
    config->vitality_damping_float = 5;
    ASSERT_TRUE(app->StepUntil(&IsShown<VitalityInsufficientView>, 10));
    const auto press = [] {
        engine::Scenes::FindObject("ResetButton")->GetComponent<engine::Button>()->Press();
        return ViewMgr::Instance()->IsViewShow<ADTipView>();
    };
    Step(30);
    EXPECT_FALSE(press());
    Step(10);
    EXPECT_TRUE(press());
}

TEST_F(VitalityTest, NoAdIsAnnouncedToWhoIsAwayOrNeedsNoneMeanwhile)
{
    BeginWithAds();
    const auto config = GameConfig::GetConfig<VitalityRemoteConfig>();
    config->show_vitality_insufficient_view = true;
    GameConfig::GetConfig<InterstitialConfig>()->new_user_time = 0;
    std::optional<QueueLock> reward(QueueTaskScenesType::Normal); // of a quest, which plays first
    config->vitality_damping_float = 5;
    app->SetFocus(false);
    Step(120);
    EXPECT_EQ(Count(), 5);
    app->SetFocus(true);
    Step(120);
    EXPECT_LE(Count(), 0);
    LevelManager::Instance()->AddVitality(EventKinds::EStaminaGetType::iad, 10, 0);
    reward.reset();
    Step(30);
    EXPECT_FALSE(IsShown<VitalityInsufficientView>());
    reward.emplace(QueueTaskScenesType::Normal);
    Step(180);
    EXPECT_LE(Count(), 0) << "it drains on";
    PlayerDataMgr::Instance().SetIsNoAD(true);
    reward.reset();
    Step(30);
    EXPECT_FALSE(IsShown<VitalityInsufficientView>());
}
