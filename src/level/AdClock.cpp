#include "level/AdClock.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/GameForegroundCheck.h"
#include "core/GameLog.h"
#include "core/ScreenNamed.h"
#include "core/ViewBase.h"
#include "data/EventsRemoteConfig.h"
#include "data/FireStorePlayerData.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NativeDataManager.h"
#include "data/NoADPopupConfig.h"
#include "data/VitalityRemoteConfig.h"
#include "data/VitalitySystemData.h"
#include "engine/app/App.h"
#include "engine/json/Json.h"
#include "engine/storage/Preferences.h"
#include "level/AdOffer.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelQueue.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/ads/ADServiceBase.h"
#include "services/Analytics.h"
#include "widgets/LevelScreen.h"

#include <algorithm>

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* PlayerADGameTime = "PlayerADGameTime"; // seconds that a new player has been spared

std::shared_ptr<VitalitySystemData> Vitality()
{
    return NativeDataManager::GetNativeData<VitalitySystemData>();
}

/// What waits for its turn is asked again: the player may have seen a film since, or have bought the ads off.
bool NeedsRefill()
{
    return Vitality()->VitalityCount() <= 0 && !InterstitialConfig::IsRemoveInter();
}

/// New players see no ads during their first minutes in levels.
bool IsSpared()
{
    if (AdClock::NewPlayerTime().value_or(0) <= 0) {
        return false;
    }
    Preferences::SetInt(PlayerADGameTime, Preferences::GetInt(PlayerADGameTime) + 1);
    return true;
}

bool HasVitality(GameType type)
{
    return (type == GameType::FindIt || type == GameType::Match)
        && GameConfig::GetConfig<VitalityRemoteConfig>()->IsInterstitialADOpen();
}

bool IsAdReady()
{
    return Talvo::ADServiceBase::Instance().IsInterstitialADReady();
}

struct Offer {
    bool (*show)() = nullptr;
};

bool TryShowSubscriptionPopup(GameType type)
{
    const Offer& offer = engine::PerRun<Offer>();
    return (type == GameType::FindIt || type == GameType::Match) && offer.show != nullptr && offer.show();
}

} // namespace

void AdOffer::Set(bool (*offer)())
{
    engine::PerRun<Offer>().show = offer;
}

std::optional<int> AdClock::NewPlayerTime()
{
    if (!Talvo::ZPVConfig::ZPV_NEW_USER()) {
        return {};
    }
    return GameConfig::GetConfig<InterstitialConfig>()->new_user_time - Preferences::GetInt(PlayerADGameTime);
}

void AdClock::Start()
{
    delayCount = 0;
    isCovered = isHeld = false;
    interval = GameConfig::GetConfig<InterstitialConfig>()->inter_cold;
    adTime = 0;
    if (InterstitialConfig::IsRemoveInter()) {
        return;
    }
    const auto atLeast = static_cast<float>(GameConfig::GetConfig<VitalityRemoteConfig>()->open_level_def_vitality);
    SetVitalityCount(std::max(VitalityCount(), atLeast));
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &AdClock::OnSecond });
}

void AdClock::Stop()
{
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &AdClock::OnSecond });
}

void AdClock::SetPause(bool& pause, bool value)
{
    pause = value;
    GameLog::Log(isCovered || isHeld ? "广告暂停计时" : "广告继续计时");
}

void AdClock::Reset()
{
    GameLog::Log("主动重置广告计时时间");
    adTime = 0;
}

void AdClock::OnSecond()
{
    if (isCovered || isHeld || !GameForegroundCheck::Instance()->IsForeground()) {
        return;
    }
    if (InterstitialConfig::IsRemoveInter()) {
        Stop();
    } else if (IsSpared()) {
        return;
    } else if (HasVitality(levels.currentGameType)) {
        DrainVitality();
    } else {
        CountSecond();
    }
}

/// Vitality drains while one plays; without any an ad fills it.
void AdClock::DrainVitality()
{
    const auto config = GameConfig::GetConfig<VitalityRemoteConfig>();
    SetVitalityCount(VitalityCount() - config->vitality_damping_float);
    const auto isNow = [this](int amount) { return std::abs(static_cast<float>(amount) - VitalityCount()) < 0.5f; };
    if (std::any_of(config->vitality_quiver.begin(), config->vitality_quiver.end(), isNow)) {
        EventMgr::Instance().Raise(VitalityItemQuiver());
    }
    if (VitalityCount() > 0 || TryShowSubscriptionPopup(levels.currentGameType) || !IsAdReady()) {
        return;
    }
    if (config->show_vitality_insufficient_view) {
        LevelPopupView announcement(ScreenNamed("VitalityInsufficientView"));
        announcement.isDue = &NeedsRefill;
        announcement.openCallBack = [](const engine::Ref<ViewBase>& view) {
            if (view) { // its buttons bring ads, and it comes in the midst of the search
                view->SwallowFirstTaps(ViewBase::WhileTapping);
            }
        };
        LevelQueue::Add(LevelPopSort::AD, std::move(announcement), QueueTaskScenesType::Normal);
    } else {
        ShowAd();
    }
    SetCovered(true); // by what was queued, until the level's screen is on top again
}

void AdClock::CountSecond()
{
    if (++adTime < interval || levels.currentGameType == GameType::Events) {
        hasMissed = false;
        return;
    }
    const auto config = GameConfig::GetConfig<InterstitialConfig>();
    if ((config->enable_click_error && !hasMissed) || TryShowSubscriptionPopup(levels.currentGameType)
        || !IsAdReady()) {
        return;
    }
    if (config->no_find_delay > 0 && !hasFound) {
        // Whoever has just found nothing is let search a little longer.
        if (++delayCount <= config->delay_count) {
            adTime = interval - config->no_find_delay;
            return;
        }
        delayCount = 0;
    }
    QueueAd({});
    adTime = 0;
    hasFound = hasMissed = false;
}

void AdClock::QueueAd(engine::Action seen, std::function<bool()> isDue)
{
    GameLog::Log("显示广告");
    const auto closed = [seen = std::move(seen)](const engine::Action& next) {
        GameConfig::GetConfig<NoADPopupConfig>()->AddInterNum();
        GameLog::Log("关闭广告");
        next();
        seen();
    };
    LevelPopupView ad(ScreenNamed("ADTipView"), LevelPopupView::CloseCallback(closed));
    ad.isDue = std::move(isDue);
    LevelQueue::Add(LevelPopSort::AD, std::move(ad), QueueTaskScenesType::Normal);
}

void AdClock::ShowAd()
{
    const auto refill = [this] {
        AddVitality(
            Analytics::EStaminaGetType::iad, GameConfig::GetConfig<VitalityRemoteConfig>()->insert_vitality_count, 0);
        EventMgr::Instance().Raise(VitalityRefilledByAdEvent());
    };
    QueueAd({ this, refill }, &NeedsRefill);
}

void AdClock::ShowEventsAd(engine::Action callback)
{
    const int pause = GameConfig::GetConfig<EventsRemoteConfig>()->events_interstitial_cd;
    if (InterstitialConfig::IsRemoveInter() || adTime < pause || !IsAdReady()) {
        callback();
        return;
    }
    QueueAd(std::move(callback));
    adTime = 0;
}

float AdClock::RemainTime() const
{
    return HasVitality(levels.currentGameType) ? VitalityCount() : static_cast<float>(std::max(interval - adTime, 0));
}

float AdClock::VitalityCount() const
{
    return Vitality()->VitalityCount();
}

void AdClock::SetVitalityCount(float count)
{
    if (VitalityCount() <= 0 && count > 0 && LevelScreen::IsWatched()) {
        SetCovered(false); // the ad that was queued to fill it won't come, and nothing else ends the pause for it
    }
    if (count != VitalityCount()) {
        Vitality()->SetVitalityCount(count);
    }
}

void AdClock::AddVitality(Analytics::EStaminaGetType source, int count, int extra)
{
    SetVitalityCount(VitalityCount() + static_cast<float>(count));
    Analytics::StaminaGet(levels.CurrentPlace(), source, count, static_cast<int>(VitalityCount()), extra);
}

void AdClock::ResetVitality()
{
    const auto config = GameConfig::GetConfig<VitalityRemoteConfig>();
    if (config->main_switch_Interstitial_ad && config->incentive_video_reset_vitality) {
        SetVitalityCount(std::max(VitalityCount(), static_cast<float>(config->incentive_video_reset_vitality_count)));
    }
}

void AdClock::UploadVitalityCount() const
{
    FireStorePlayerData::UploadCustomData({ { "vitality_count", static_cast<double>(VitalityCount()) } });
}

} // namespace vistoro
