// The clocks of the running level: towards the next ad, of the vitality, and of idleness.
#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/ScreenNamed.h"
#include "data/EventsRemoteConfig.h"
#include "data/FireStorePlayerData.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NativeDataManager.h"
#include "data/NoADPopupConfig.h"
#include "data/PropertyHintAnimationConfig.h"
#include "data/VitalityRemoteConfig.h"
#include "data/VitalitySystemData.h"
#include "engine/json/Json.h"
#include "engine/storage/Preferences.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "sdk/ADServiceBase.h"
#include "sdk/ZPVConfig.h"

#include <algorithm>

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* PlayerADGameTime = "PlayerADGameTime"; // seconds that a new player has been spared

std::shared_ptr<VitalitySystemData> Vitality()
{
    return NativeDataManager::GetNativeData<VitalitySystemData>();
}

/// New players see no ads during their first minutes in levels.
bool IsSpared()
{
    if (!Talvo::ZPVConfig::ZPV_NEW_USER()
        || Preferences::GetInt(PlayerADGameTime) >= GameConfig::GetConfig<InterstitialConfig>()->new_user_time) {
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

} // namespace

void LevelManager::ADInit()
{
    delayCount = 0;
    isContinue = isOtherContinue = true;
    maxTime = GameConfig::GetConfig<InterstitialConfig>()->inter_cold;
    adTime = 0;
}

void LevelManager::ADStart()
{
    ADInit();
    if (InterstitialConfig::IsRemoveInter()) {
        return;
    }
    const auto atLeast = static_cast<float>(GameConfig::GetConfig<VitalityRemoteConfig>()->open_level_def_vitality);
    SetVitalityCount(std::max(VitalityCount(), atLeast));
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &LevelManager::SecondUpdateAD });
}

void LevelManager::ADClose()
{
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &LevelManager::SecondUpdateAD });
}

void LevelManager::SetContinue(bool& flag, bool value)
{
    flag = value;
    GameLog::Log(isContinue && isOtherContinue ? "广告继续计时" : "广告暂停计时");
}

void LevelManager::ResetADTime()
{
    GameLog::Log("主动重置广告计时时间");
    adTime = 0;
}

void LevelManager::SecondUpdateAD()
{
    if (!isContinue || !isOtherContinue) {
        return;
    }
    if (InterstitialConfig::IsRemoveInter()) {
        ADClose();
    } else if (IsSpared()) {
        return;
    } else if (HasVitality(currentGameType)) {
        NewUpdateADTime();
    } else {
        UpdateADTime();
    }
}

/// Vitality drains while one plays; without any an ad fills it.
void LevelManager::NewUpdateADTime()
{
    const auto config = GameConfig::GetConfig<VitalityRemoteConfig>();
    SetVitalityCount(VitalityCount() - config->vitality_damping_float);
    const auto isNow = [this](int amount) { return std::abs(static_cast<float>(amount) - VitalityCount()) < 0.5f; };
    if (std::any_of(config->vitality_quiver.begin(), config->vitality_quiver.end(), isNow)) {
        EventMgr::Instance().Raise(VitalityItemQuiver());
    }
    if (VitalityCount() > 0 || !Talvo::ADServiceBase::IsInterstitialADReady()) {
        return;
    }
    if (config->show_vitality_insufficient_view) {
        AddPopupViewInQueueTask(
            LevelPopSort::AD, LevelPopupView(ScreenNamed("VitalityInsufficientView")), QueueTaskScenesType::Normal);
    } else {
        ShowInterstitialAD();
    }
    ADPause(); // until the level's screen is on top again
}

void LevelManager::UpdateADTime()
{
    adTime += 1;
    if (adTime < static_cast<float>(maxTime) || currentGameType == GameType::Events) {
        isErrorClick = false;
        return;
    }
    const auto config = GameConfig::GetConfig<InterstitialConfig>();
    if ((config->enable_click_error && !isErrorClick) || !Talvo::ADServiceBase::IsInterstitialADReady()) {
        return;
    }
    if (config->no_find_delay > 0 && !isFindTreasure) {
        // Whoever has just found nothing is let search a little longer.
        if (++delayCount <= config->delay_count) {
            adTime = static_cast<float>(maxTime - config->no_find_delay);
            return;
        }
        delayCount = 0;
    }
    QueueAd({});
    adTime = 0;
    isFindTreasure = isErrorClick = false;
}

void LevelManager::QueueAd(engine::Action seen)
{
    GameLog::Log("显示广告");
    const auto closed = [seen = std::move(seen)](const engine::Action& next) {
        GameConfig::GetConfig<NoADPopupConfig>()->AddInterNum();
        GameLog::Log("关闭广告");
        next();
        seen();
    };
    AddPopupViewInQueueTask(LevelPopSort::AD,
        LevelPopupView(ScreenNamed("ADTipView"), LevelPopupView::CloseCallback(closed)), QueueTaskScenesType::Normal);
}

void LevelManager::ShowInterstitialAD()
{
    QueueAd({ this, [this] {
                 const int refill = GameConfig::GetConfig<VitalityRemoteConfig>()->insert_vitality_count;
                 AddVitality(Analytics::EStaminaGetType::iad, refill, 0);
                 EventMgr::Instance().Raise(VitalityRefilledByAdEvent());
             } });
}

void LevelManager::ShowEventsInterstitialAD(engine::Action callback)
{
    const auto pause = static_cast<float>(GameConfig::GetConfig<EventsRemoteConfig>()->events_interstitial_cd);
    if (InterstitialConfig::IsRemoveInter() || adTime < pause || !Talvo::ADServiceBase::IsInterstitialADReady()) {
        callback();
        return;
    }
    QueueAd(std::move(callback));
    adTime = 0;
}

std::optional<float> LevelManager::GetRemainTime() const
{
    return HasVitality(currentGameType) ? VitalityCount() : std::max(static_cast<float>(maxTime) - adTime, 0.0f);
}

float LevelManager::VitalityCount() const
{
    return Vitality()->VitalityCount();
}

void LevelManager::SetVitalityCount(float count)
{
    if (count != VitalityCount()) {
        Vitality()->SetVitalityCount(count);
    }
}

void LevelManager::AddVitality(Analytics::EStaminaGetType source, int count, int extra)
{
    SetVitalityCount(VitalityCount() + static_cast<float>(count));
    Analytics::StaminaGet(CurrentPlace(), source, count, static_cast<int>(VitalityCount()), extra);
}

void LevelManager::ResetVitality()
{
    const auto config = GameConfig::GetConfig<VitalityRemoteConfig>();
    if (config->main_switch_Interstitial_ad && config->incentive_video_reset_vitality) {
        SetVitalityCount(std::max(VitalityCount(), static_cast<float>(config->incentive_video_reset_vitality_count)));
    }
}

void LevelManager::UploadVitalityCount()
{
    FireStorePlayerData::UploadCustomData({ { "vitality_count", static_cast<double>(VitalityCount()) } });
}

// Idleness. A player who finds nothing for a while is shown the magnifier.

void LevelManager::TryStartPropertyHintTime()
{
    if (GameConfig::GetConfig<PropertyHintAnimationConfig>()->open_function != 0) {
        CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &LevelManager::PropertyHintTimeUpDate });
    }
}

void LevelManager::ClosePropertyHintTime()
{
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &LevelManager::PropertyHintTimeUpDate });
    propertyHintTime = 0;
}

void LevelManager::PropertyHitRest(const PropertyHintRest&)
{
    propertyHintTime = 0;
    TryStartPropertyHintTime();
}

void LevelManager::SuspendPropertyHintTime(const ViewChange& event)
{
    isLevelOnTop = dynamic_cast<const ::vistoro::LevelViewBase*>(event.topShowView.Get()) != nullptr;
}

void LevelManager::PropertyHintTimeUpDate()
{
    if (isLevelOnTop && ++propertyHintTime >= GameConfig::GetConfig<PropertyHintAnimationConfig>()->need_time) {
        EventMgr::Instance().Raise(ShowPropertyHint());
        ClosePropertyHintTime();
    }
}

} // namespace vistoro
