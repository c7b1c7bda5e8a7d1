#include "store/BannerManager.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/ViewBase.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/PlayerDataMgr.h"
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
    EventMgr& events = EventMgr::Instance();
    events.AddListener<OnBannerLoadSettingRemoteConfigFetchConfigSuccessEvent>(
        { this, [this](const auto&) { End(settings); } });
    events.AddListener<OnInterstitialAndRewardedADLoaded>({ this, [this](const auto&) { End(fullScreenAds); } });
    const auto hideIfBoughtOff = [this](const auto&) {
        if (InterstitialConfig::IsRemoveBanner()) {
            HideBanner();
        }
    };
    events.AddListener<UpdateBannerHeightEvent>({ this, hideIfBoughtOff });
    // Screens may have asked before there were any ads.
    TalvoSDK::Callbacks().Ads.OnBannerADLoaded.Add({ this, &BannerManager::OnBannerLoaded });
}

float BannerManager::GetBannerHeight()
{
    if (!InstanceExists() || Instance()->room == Wait::Ahead || InterstitialConfig::IsRemoveBanner()) {
        return 0;
    }
    const float density = static_cast<float>(engine::Screen::Width()) / ScreenWidth;
    return engine::Device::Facts().isInEditor ? HeightInEditor
                                              : Talvo::AdsMediation::Current().BannerHeight() * density;
}

void BannerManager::ShowBanner()
{
    isWanted = true;
    if (settings != Wait::Over) {
        Begin(settings, PatienceForSettings);
        return;
    }
    const auto config = GameConfig::GetConfig<BannerLoadSettingRemoteConfig>();
    if (config->function_open && fullScreenAds != Wait::Over
        && !(TalvoSDK::IsInterstitialAdReady() && TalvoSDK::IsRewardAdReady())) {
        Begin(fullScreenAds, static_cast<float>(config->time_out));
        return;
    }
    InsideShowBanner();
}

bool BannerManager::Begin(Wait& wait, float seconds)
{
    if (wait != Wait::Ahead) {
        return false;
    }
    wait = Wait::Running;
    CoroutineTools::Instance()->DelayInvoke({ this, [this, &wait] { End(wait); } }, seconds);
    return true;
}

void BannerManager::End(Wait& wait)
{
    if (std::exchange(wait, Wait::Over) != Wait::Over) {
        ShowIfWanted();
    }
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
    // Who had bought off the ads when the game began gets none, even where the settings leave the banner.
    const bool isOnItsWay = Talvo::ADServiceBase::IsNetworkEnabled() && !PlayerDataMgr::Instance().IsNoAD();
    if ((isLoaded || isOnItsWay) && Begin(room, UntilFirst)) {
        EventMgr::Instance().Raise(UpdateBannerHeightEvent());
    }
    if (room != Wait::Over) {
        TalvoSDK::SetBannerAutoRefresh(); // a view that needed the room has ended the search for one
        return;
    }
    TalvoSDK::SetBannerBackgroundColor(1, 1, 1, 1);
    TalvoSDK::ShowBanner();
}

void BannerManager::HideBanner()
{
    isWanted = false;
    Talvo::ADServiceBase::Instance().HideBanner();
}

void BannerManager::OnBannerLoaded()
{
    isLoaded = true;
    ShowIfWanted();
}

void BannerManager::ShowIfWanted()
{
    if (isWanted) {
        ShowBanner();
    }
}

/// Called some time later, so that a second tap on the view's last button doesn't open the ad.
void BannerManager::OnViewGone()
{
    if (--refusals == 0) {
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
