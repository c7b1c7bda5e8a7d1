#include "modes/events/EventsLevelEndView.h"

#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "hud/LevelClock.h"
#include "hud/LevelEndBackView.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "modes/events/Level_EventsVIew.h"
#include "progression/ChestConfig.h"
#include "store/CoinClaim.h"
#include "widgets/CoinBar.h"

#include <array>
#include <cstdlib>
#include <sstream>

namespace vistoro {

namespace {

// Seconds.
constexpr double UntilChests = 1.4; // the stars have the stage first
constexpr double UntilClaim = 1.3; // after a chest has dropped in
constexpr double UntilNextChest = 0.3; // after its coins have landed

constexpr std::array ChestNames { "one", "two", "three" };
constexpr std::array ChestScreens { "RewardChestOneView", "RewardChestTwoView", "RewardChestThreeView" };

int CollectedToday()
{
    const EventsTodayLevelsData* today = EventsLevelsDataMgr::Instance().GetTodayLevelsData();
    return today ? today->TheLargestStar : 0;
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

int EventsLevelEndView::CoinsOf(int grade)
{
    std::istringstream numbers(GameConfig::GetConfig<EventsRemoteConfig>()->number_of_events_gold_coins);
    std::vector<int> coins;
    for (std::string number; std::getline(numbers, number, '_');) {
        coins.push_back(std::max(std::atoi(number.c_str()), 0));
    }
    if (coins.size() != ChestNames.size()) {
        coins = { 5, 10, 30 };
    }
    return coins.at(static_cast<std::size_t>(grade - 1));
}

void EventsLevelEndView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    run = datas.Get<EventsLevelEnd>(0);
    LevelManager& level = *LevelManager::Instance();
    level.eventsAnalyticsData.SetPassCount(level.eventsAnalyticsData.PassCount() + 1);
    level.eventsAnalyticsData.SaveData();
    const double time = LevelStatisticsData::Current().mapTime;
    Analytics::LevelEnd(level.CurrentPlace(), Analytics::LevelResult::success, time, time, 0);
    level.UnLoadCurrentLevelAndUi();

    timingText->SetText(LevelClock::GetTimeString(static_cast<float>(run.seconds)));
    starNum = Level_EventsVIew::StarsFor(run.seconds / 60);
    int left = starNum;
    for (const engine::Ref<engine::Image>& star : stars) {
        star->SetSprite(left-- > 0 ? goldenStar : greyStar);
    }
    coinBar->SetCoinText(PlayerDataMgr::Instance().Coin());
    MusicManager::Instance()->PlayEffectMusic(ESoundType::audio_event_success);
    StartRoutine(Present());
}

engine::Task<> EventsLevelEndView::Present()
{
    co_await engine::Seconds(UntilChests);
    const int before = CollectedToday();
    for (int grade = before + 1; grade <= starNum; ++grade) {
        co_await OpenChest(grade);
    }
    alreadyClaimedText->SetActive(before >= starNum);
    ShowDay();
}

engine::Task<> EventsLevelEndView::OpenChest(int grade)
{
    isClaimed = false;
    const int coins = CoinsOf(grade);
    const auto place = static_cast<std::size_t>(grade - 1);
    Analytics::SetCurrentScreen(std::string("reward_chest_") + ChestNames.at(place), ChestScreens.at(place));
    const engine::Ref<engine::Object> box = engine::Instantiate(chest, chestPlace);
    box->FindComponent<engine::Label>(true)->SetText("+" + std::to_string(coins));
    MusicManager::Instance()->PlayEffectMusic(ESoundType::ChestOpen);
    co_await engine::Seconds(UntilClaim);
    claimButtons->Offer(coins, "daily_events_chest", { this, [this, grade](int claimed) { Collect(grade, claimed); } },
        GameConfig::GetConfig<ChestConfig>()->button_show_delay_ms / 1000.0);
    const engine::Until claimed([this] { return isClaimed; });
    co_await claimed;
    co_await engine::Seconds(UntilNextChest);
    engine::Destroy(box);
}

/// The chest is noted before its coins: one that was paid never opens again.
void EventsLevelEndView::Collect(int grade, int coins)
{
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    const int before = player.Coin();
    EventsLevelsDataMgr::Instance().CollectChest(grade);
    const std::string name = ChestNames.at(static_cast<std::size_t>(grade - 1));
    Analytics::RewardChestClick(
        { .gameType = GameType::Events, .mapID = run.sceneId }, name, coins / std::max(CoinsOf(grade), 1));
    player.AddCoin("daily_events_chest_" + name, coins);
    coinBar->ShowAnimation(
        chestPlace->GetTransform().Position(), before, coins, { this, [this] { isClaimed = true; } });
}

void EventsLevelEndView::ShowDay()
{
    Analytics::SetCurrentScreen("new_picture", "NewPictureView");
    int open = CollectedToday();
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
