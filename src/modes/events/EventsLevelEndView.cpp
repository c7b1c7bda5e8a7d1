#include "modes/events/EventsLevelEndView.h"

#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "hud/LevelClock.h"
#include "hud/LevelEndBackView.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "progression/ChestConfig.h"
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
constexpr double DropIn = 0.4, UntilClaim = 0.9; // of a chest: it falls, then it opens
constexpr double UntilNextChest = 0.3; // after its coins have landed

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
    type.Field("chest", &EventsLevelEndView::chest);
    type.Field("chestPlace", &EventsLevelEndView::chestPlace);
    type.Field("coinBar", &EventsLevelEndView::coinBar);
    type.Field("claimButtons", &EventsLevelEndView::claimButtons);
    type.Field("phase3", &EventsLevelEndView::phase3);
    type.Field("boxes", &EventsLevelEndView::boxes);
    type.Field("boxOpen", &EventsLevelEndView::boxOpen);
    type.Field("boxClose", &EventsLevelEndView::boxClose);
    type.Field("alreadyClaimedText", &EventsLevelEndView::alreadyClaimedText);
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
    for (int grade = run.chests + 1; grade <= run.stars; ++grade) {
        if (CoinsOf(grade) > 0) {
            co_await OpenChest(grade);
        }
    }
    alreadyClaimedText->GetObject().SetActive(run.chests >= run.stars);
    if (run.chests < EventsRemoteConfig::ChestCount) { // a faster run still wins the others today
        alreadyClaimedText->SetKey("events_explain3");
    }
    ShowDay();
}

void EventsLevelEndView::LightStar(engine::Image& star) const
{
    star.SetSprite(goldenStar);
    star.GetTransform().SetLocalScale({ StarPop, StarPop, 1 });
    engine::ScaleTo(star.GetTransform(), 1, StarSettles).SetEase(engine::Ease::OutBack);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::day_star);
}

engine::Task<> EventsLevelEndView::OpenChest(int grade)
{
    isClaimed = false;
    const int coins = CoinsOf(grade);
    Analytics::EventsRewardChestView(grade);
    const engine::Ref<engine::Object> box = engine::Instantiate(chest, chestPlace);
    reward = box->GetComponent<RewardChest>();
    const float room = engine::RectTransform::Of(chestPlace)->Size().y / engine::RectTransform::Of(box)->Size().y;
    box->GetTransform().SetLocalScale(engine::Vector3(1, 1, 1) * std::min(room, 1.0f));
    reward->SetCount(coins);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::ChestOpen);
    chestPlace->MoveToFront(); // it falls in front of the time, but its light shines behind that
    co_await engine::Seconds(DropIn);
    chestPlace->MoveToBack();
    co_await engine::Seconds(UntilClaim);
    claimButtons->Offer(coins, "daily_events_chest", { this, [this, grade](int claimed) { Collect(grade, claimed); } },
        GameConfig::GetConfig<ChestConfig>()->button_show_delay_ms / 1000.0,
        { this, [this, grade](int multiplier) {
             Analytics::RewardChestClick({ .gameType = GameType::Events, .mapID = run.sceneId },
                 EventsLevelsDataMgr::ChestName(grade), multiplier);
         } });
    const engine::Until claimed([this] { return isClaimed; });
    co_await claimed;
    co_await engine::Seconds(UntilNextChest);
    engine::Destroy(box);
}

/// The chest was won with the run; its coins wait until now, or until the player is at home.
void EventsLevelEndView::Collect(int grade, int coins)
{
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    const int before = player.Coin();
    player.CollectOwed(EventsLevelsDataMgr::ChestCategory(grade), coins);
    reward->Empty(coins, coinBar, before, { this, [this] { isClaimed = true; } });
}

void EventsLevelEndView::ShowDay()
{
    Analytics::EventsNewPictureView();
    int open = std::max(run.chests, run.stars);
    for (const engine::Ref<engine::Image>& box : boxes) {
        box->SetSprite(open-- > 0 ? boxOpen : boxClose);
    }
    phase3->SetActive(true);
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
