#include "store/BannerManager.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/ViewBase.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "level/AdOffer.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/AdsMediation.h"
#include "sdk/runtime/ads/ADServiceBase.h"
#include "services/AdEvents.h"
#include "store/BannerLoadSettingRemoteConfig.h"
#include "store/ads/LevelOffer.h"
#include "widgets/AdapterSafeArea.h"

namespace vistoro {

using Talvo::TalvoSDK;

namespace {

constexpr float HeightInEditor = 172; // pixels
constexpr float ScreenWidth = 360; // density-independent pixels, on every device

constexpr float PatienceForSettings = 10; // seconds
constexpr float UntilFirst = 1; // seconds between its room and the banner

} // namespace

void BannerManager::Describe(engine::Type<BannerManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

void BannerManager::OnCreate()
{
    ComponentSingleton::OnCreate();
    AdapterBannerSafeArea::SetMeasure(&BannerManager::GetBannerHeight);
    AdOffer::Set(&LevelOffer::TryQueue);
    EventMgr::Instance().AddListener<OnBannerLoadSettingRemoteConfigFetchConfigSuccessEvent>(
        { this, &BannerManager::OnConfigFetched });
    EventMgr::Instance().AddListener<OnInterstitialAndRewardedADLoaded>(
        { this, &BannerManager::OnFullScreenAdsLoaded });
    EventMgr::Instance().AddListener<UpdateBannerHeightEvent>({ this, &BannerManager::OnUpdateBannerHeight });
    // Screens may have asked before there were any ads.
    TalvoSDK::Callbacks().Ads.OnBannerADLoaded.Add({ this, &BannerManager::OnBannerLoaded });
}

float BannerManager::GetBannerHeight()
{
    if (!InstanceExists() || !Instance()->hasRoom || InterstitialConfig::IsRemoveBanner()) {
        return 0;
    }
    const float density = static_cast<float>(engine::Screen::Width()) / ScreenWidth;
    return engine::Device::Facts().isInEditor ? HeightInEditor
                                              : Talvo::AdsMediation::Current().BannerHeight() * density;
}

void BannerManager::ShowBanner()
{
    isNeedShowBanner = true;
    if (!waitConfig) {
        if (!std::exchange(isStartWaitConfig, true)) {
            CoroutineTools::Instance()->DelayInvoke({ this, &BannerManager::OnSettingsKnown }, PatienceForSettings);
        }
        return;
    }
    const auto settings = GameConfig::GetConfig<BannerLoadSettingRemoteConfig>();
    if (settings->function_open && !isLoaderOrTimeOut
        && !(TalvoSDK::IsInterstitialAdReady() && TalvoSDK::IsRewardAdReady())) {
        if (!std::exchange(timekeeping, true)) {
            CoroutineTools::Instance()->DelayInvoke(
                { this, &BannerManager::OnFullScreenAdsOver }, static_cast<float>(settings->time_out));
        }
        return;
    }
    InsideShowBanner();
}

void BannerManager::InsideShowBanner()
{
    if (refusals > 0 || !TalvoSDK::IsAdsReady()) {
        return; // the last view that goes brings us back, or the first load
    }
    if (InterstitialConfig::IsRemoveBanner()) {
        TalvoSDK::HideBanner();
        return;
    }
    if (isLoaded && !std::exchange(hasRoom, true)) {
        EventMgr::Instance().Raise(UpdateBannerHeightEvent());
        CoroutineTools::Instance()->DelayInvoke({ this, &BannerManager::OnRoomSeen }, UntilFirst);
    }
    if (!isRoomSeen) {
        TalvoSDK::SetBannerAutoRefresh(); // a view that needed the room has ended the search for one
        return;
    }
    TalvoSDK::SetBannerBackgroundColor(1, 1, 1, 1);
    TalvoSDK::ShowBanner();
}

void BannerManager::HideBanner()
{
    isNeedShowBanner = false;
    Talvo::ADServiceBase::Instance().HideBanner();
}

/// The ads may have been bought off.
void BannerManager::OnUpdateBannerHeight(const UpdateBannerHeightEvent&)
{
    if (InterstitialConfig::IsRemoveBanner()) {
        HideBanner();
    }
}

void BannerManager::OnBannerLoaded()
{
    isLoaded = true;
    ShowIfWanted();
}

void BannerManager::ShowIfWanted()
{
    if (isNeedShowBanner) {
        ShowBanner();
    }
}

void BannerManager::OnSettingsKnown()
{
    if (!std::exchange(waitConfig, true)) {
        ShowIfWanted();
    }
}

void BannerManager::OnRoomSeen()
{
    isRoomSeen = true;
    ShowIfWanted();
}

/// A moment ago: its last button may have been where the banner is.
void BannerManager::OnViewGone()
{
    if (--refusals == 0) {
        ShowIfWanted();
    }
}

void BannerManager::OnFullScreenAdsOver()
{
    if (!std::exchange(isLoaderOrTimeOut, true)) {
        ShowIfWanted();
    }
}

NoBanner::NoBanner()
{
    ++BannerManager::Instance()->refusals;
    Talvo::ADServiceBase::Instance().HideBanner();
}

NoBanner::~NoBanner()
{
    if (BannerManager::InstanceExists()) {
        // A failure that left a destructor would end the program.
        engine::App::Guard([] {
            BannerManager& manager = *BannerManager::Instance();
            EngineExtensions::StartDelayed(manager, ViewBase::WhileTapping, { &manager, &BannerManager::OnViewGone });
        });
    }
}

} // namespace vistoro
