#include "modes/events/EventsLevelEndView.h"

#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "hud/LevelClock.h"
#include "hud/LevelEndBackView.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "modes/events/EventsBox.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "progression/ChestConfig.h"
#include "progression/chest/ChestLook.h"
#include "services/Analytics.h"
#include "store/CoinClaim.h"
#include "widgets/CoinBar.h"
#include "widgets/RewardChest.h"

#include <algorithm>

namespace vistoro {

namespace {

// Seconds.
constexpr double UntilStars = 0.6, UntilNextStar = 0.4;
constexpr float StarSettles = 0.35f;
constexpr double UntilChests = 0.7; // the stars have the stage first
constexpr float PanelFades = 0.3f;
constexpr double UntilShake = 0.4; // from then on
constexpr float FlightTime = 0.5f;
constexpr double UntilNextChest = 0.3; // after the coins of one have landed

constexpr float StarPop = 1.7f; // scale of a star that has just lit up

int CoinsOf(int grade)
{
    return GameConfig::GetConfig<EventsRemoteConfig>()->ChestCoins(grade);
}

} // namespace

void EventsLevelEndView::Describe(engine::Type<EventsLevelEndView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/EventsLevelEndView"));
    type.Field("stars", &EventsLevelEndView::stars);
    type.Field("goldenStar", &EventsLevelEndView::goldenStar);
    type.Field("greyStar", &EventsLevelEndView::greyStar);
    type.Field("timingText", &EventsLevelEndView::timingText);
    type.Field("day", &EventsLevelEndView::day);
    type.Field("boxes", &EventsLevelEndView::boxes);
    type.Field("alreadyClaimedText", &EventsLevelEndView::alreadyClaimedText);
    type.Field("chestPlace", &EventsLevelEndView::chestPlace);
    type.Field("chest", &EventsLevelEndView::chest);
    type.Field("coinBar", &EventsLevelEndView::coinBar);
    type.Field("claimButtons", &EventsLevelEndView::claimButtons);
    type.Field("homeButton", &EventsLevelEndView::homeButton);
    type.Operation("OnHome", &EventsLevelEndView::OnHome);
}

void EventsLevelEndView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    run = datas.Get<EventsLevelEnd>(0);
    noBanner.emplace(); // a short window has room for the chest or for it
    LevelManager& level = *LevelManager::Instance();
    level.eventsAnalyticsData.SetPassCount(level.eventsAnalyticsData.PassCount() + 1);
    level.eventsAnalyticsData.SaveData();
    const double time = LevelStatisticsData::Current().mapTime;
    Analytics::LevelEnd(level.CurrentPlace(), Analytics::LevelResult::success, time, time, 0);
    level.UnLoadCurrentLevelAndUi();

    timingText->SetText(LevelClock::GetTimeString(static_cast<float>(run.seconds)));
    for (const engine::Ref<engine::Image>& star : stars) {
        star->SetSprite(greyStar);
    }
    coinBar->SetCoinText(PlayerDataMgr::Instance().Coin());
    MusicManager::Instance()->PlayEffectMusic(ESoundType::audio_event_success);
    StartRoutine(Present());
}

engine::Task<> EventsLevelEndView::Present()
{
    co_await engine::Seconds(UntilStars);
    for (int i = 0; i < run.stars; ++i) {
        LightStar(*stars.at(static_cast<std::size_t>(i)));
        co_await engine::Seconds(UntilNextStar);
    }
    co_await engine::Seconds(UntilChests);
    alreadyClaimedText->GetObject().SetActive(run.chests >= run.stars);
    if (run.chests < EventsRemoteConfig::ChestCount) { // a faster run still wins the others today
        alreadyClaimedText->SetKey("events_explain3");
    }
    for (int grade = run.chests + 1; grade <= run.stars; ++grade) {
        if (CoinsOf(grade) > 0) {
            ShowBoxes(grade - 1);
            co_await OpenChest(grade);
        }
    }
    ShowBoxes(std::max(run.chests, run.stars));
    homeButton->SetActive(true);
    engine::FadeTo(homeButton->GetComponent<engine::CanvasGroup>(), 1, PanelFades);
}

void EventsLevelEndView::LightStar(engine::Image& star) const
{
    star.SetSprite(goldenStar);
    star.GetTransform().SetLocalScale({ StarPop, StarPop, 1 });
    engine::ScaleTo(star.GetTransform(), 1, StarSettles).SetEase(engine::Ease::OutBack);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::day_star);
}

void EventsLevelEndView::ShowBoxes(int open)
{
    Analytics::EventsNewPictureView();
    for (const engine::Ref<EventsBox>& box : boxes) {
        box->SetBoxState(open);
    }
    engine::FadeTo(day, 1, PanelFades);
}

engine::Task<> EventsLevelEndView::OpenChest(int grade)
{
    co_await engine::Seconds(UntilShake);
    co_await BringToFront(grade);
    Analytics::EventsRewardChestView(grade);
    chest->Open(CoinsOf(grade));
    co_await engine::Seconds(RewardChest::OpeningSeconds);
    isClaimed = false;
    Offer(grade);
    const engine::Until claimed([this] { return isClaimed; });
    co_await claimed;
    co_await engine::Seconds(UntilNextChest);
    engine::FadeTo(chestPlace, 0, PanelFades);
}

/// It shakes among the others and flies out of their row.
engine::Task<> EventsLevelEndView::BringToFront(int grade)
{
    const engine::Ref<EventsBox>& box = boxes.at(static_cast<std::size_t>(grade - 1));
    engine::KillTweens(chestPlace); // after a long frame the last chest may still fade
    chestPlace->SetAlpha(1);
    chest->GetObject().SetActive(true);
    chest->Close(LookOfChest(grade));
    chest->StandAt(box->Picture());
    box->HideImage();
    chest->Shake();
    co_await engine::Seconds(RewardChest::ShakingSeconds);

    engine::FadeTo(day, 0, PanelFades);
    const auto chestSize = engine::RectTransform::Of(&chest->GetObject())->Size();
    const float room = engine::RectTransform::Of(&chestPlace->GetObject())->Size().y / chestSize.y;
    engine::MoveAnchored(chest->GetTransform(), {}, FlightTime).SetEase(engine::Ease::InOutSine);
    const engine::Tween flight = engine::ScaleTo(chest->GetTransform(), std::min(room, 1.0f), FlightTime);
    co_await flight;
}

void EventsLevelEndView::Offer(int grade)
{
    claimButtons->Offer(CoinsOf(grade), "daily_events_chest",
        { this, [this, grade](int claimed) { Collect(grade, claimed); } },
        GameConfig::GetConfig<ChestConfig>()->button_show_delay_ms / 1000.0,
        { this, [this, grade](int multiplier) {
             Analytics::RewardChestClick({ .gameType = GameType::Events, .mapID = run.sceneId },
                 EventsLevelsDataMgr::ChestName(grade), multiplier);
         } });
}

/// The chest was won with the run; its coins wait until now, or until the player is at home.
void EventsLevelEndView::Collect(int grade, int coins)
{
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    const int before = player.Coin();
    player.CollectOwed(EventsLevelsDataMgr::ChestCategory(grade), coins);
    chest->Empty(coins, coinBar, before, { this, [this] { isClaimed = true; } });
}

void EventsLevelEndView::OnHome()
{
    Analytics::NewPictureHomeClk({ .gameType = GameType::Events, .mapID = run.sceneId });
    ViewMgr::Instance()->ShowView(ScreenNamed("BackgroundView"));
    CloseSelf();
}

void EventsLevelEndView::OnClose()
{
    ViewBase::OnClose();
    ViewMgr::Instance()->CloseView<LevelEndBackView>();
}

} // namespace vistoro
