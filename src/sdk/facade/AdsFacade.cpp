#include "sdk/facade/AdsFacade.h"

#include "engine/app/App.h"
#include "sdk/CoroutineHelper.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSDKModel.h"
#include "sdk/TalvoServicesConfig.h"
#include "sdk/outside/AdsMediation.h"
#include "sdk/runtime/ads/ADServiceBase.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/consent/Partners.h"
#include "sdk/runtime/consent/TalvoConsent.h"

namespace Talvo {

namespace {

constexpr double CONSENT_FLOW_TIMEOUT = 10, ShortDelay = 1; // seconds

enum class BannerWish { None, Show, Hide };

struct AdsState {
    std::optional<AdsInitSpec> initSpec; // given to `StartAds`
    bool hasConsentCalled = false, adServiceHasStarted = false, initAdsCompleted = false;
    BannerWish preBannerAction = BannerWish::None; // before the service was ready
    bool isMuted = false; // as the game wants it
    bool isForwarding = false; // the service's events to the game
};

AdsState& State()
{
    return engine::PerRun<AdsState>();
}

ADServiceBase& Service()
{
    return ADServiceBase::Instance();
}

void OnAdsInitComplete()
{
    AdsState& state = State();
    state.initAdsCompleted = true;
    AdsMediation::Current().SetMuted(state.isMuted); // what it was told before may be forgotten
    if (state.initSpec && state.initSpec->loadBanner) {
        const BannerWish wish = std::exchange(state.preBannerAction, BannerWish::None);
        if (wish == BannerWish::Show) {
            AdsFacade::ShowBanner();
        } else if (wish == BannerWish::Hide) {
            AdsFacade::HideBanner();
        }
    }
    TalvoSDK::Callbacks().Ads.OnAdsInitComplete();
}

void ForwardEvents()
{
    if (std::exchange(State().isForwarding, true)) { // a game with a consent dialog of its own may ask again
        return;
    }
    AdsCallbacks& game = TalvoSDK::Callbacks().Ads;
    Service().OnBannerLoaded.Add([&game] { game.OnBannerADLoaded(); });
    Service().OnInterstitialLoaded.Add([&game] { game.OnInterstitialADLoaded(); });
    Service().OnInterstitialFailed.Add([&game] { game.OnInterstitialADFailed(); });
    Service().OnRewardLoaded.Add([&game] { game.OnRewardedADLoaded(); });
    Service().OnRewardFailed.Add([&game] { game.OnRewardADFailed(); });
    TalvoSDK::Callbacks().App.OnAppPaused.Add([](bool isPaused) {
        if (Service().IsInitialized()) {
            Service().OnAppPaused(isPaused);
        }
    });
}

void StartAdService(const std::optional<AdsInitSpec>& given)
{
    if (TalvoSDK::InitConfig().IsBuyNoAds) {
        AdsFacade::SetBuyNoAds();
    }
    TalvoSDK::LogI("StartAdService");
    AdsInitSpec spec = given.value_or(AdsFacade::GetDefaultAdsSpec());
    if (!given && Service().IsBuyNoAds()) {
        spec = AdsInitSpec::BuildWithNoAds(spec.autoLoad, spec.isDebug);
    }
    if (const std::string& color = TalvoSDK::InitConfig().BannerBackgroundColor; !color.empty()) {
        spec.bannerColorHex = color;
    }
    ForwardEvents();
    Service().StartService(&OnAdsInitComplete, std::move(spec));
}

void AdServiceHandler()
{
    if (!std::exchange(State().adServiceHasStarted, true)) {
        StartAdService(State().initSpec);
    }
}

/// The limit is for a question that never comes, not for a player who takes the time to read it.
void OnConsentTimeout(bool isCompliant)
{
    if (!isCompliant || !TalvoConsent::IsAsking()) {
        AdServiceHandler();
    }
}

void OnTalvoConsentOver(int code)
{
    AdServiceHandler();
    TalvoSDK::Callbacks().ConsentFlow.OnConsentResult(code);
}

AdsInitSpec SpecFor(bool buyNoAds)
{
    return buyNoAds ? AdsInitSpec::BuildWithNoAds() : AdsInitSpec::BuildDefault();
}

} // namespace

// Start.

void AdsFacade::StartConsentFlow()
{
    TalvoSDK::LogI("#4.5 ---  StartConsentFlow ---");
    const TalvoServicesConfig& services = TalvoSDK::ServicesConfig();
    const bool isCompliant = services.IsAdsCompliance();
    CoroutineHelper::StartDelayed(
        isCompliant ? CONSENT_FLOW_TIMEOUT : ShortDelay, [isCompliant] { OnConsentTimeout(isCompliant); });
    if (!std::exchange(State().hasConsentCalled, true)) {
        TalvoConsent::StartConsent(&OnTalvoConsentOver, {}, -1, services.DMAMapRule(), services.DMACountryCheck());
    }
}

void AdsFacade::StartAds(const std::optional<AdsInitSpec>& spec)
{
    State().initSpec = spec;
    if (TalvoSDK::InitConfig().UseCustomConsent) {
        TalvoSDK::LogI("--- Call <color=orange>StartAdsWithCustomConsent</color> when you use custom consent, and pass "
                       "the result (boolean) to the method.");
    } else {
        StartConsentFlow();
    }
}

void AdsFacade::StartAds(bool buyNoAds)
{
    StartAds(SpecFor(buyNoAds));
}

void AdsFacade::StartAdsWithCustomConsent(bool userAllow, const std::string&, const std::optional<AdsInitSpec>& spec)
{
    Partners::Decide(userAllow);
    if (userAllow) {
        StartAdService(spec);
    } else {
        TalvoSDK::LogI("--- User refuse to provide ads Id, Ads Service will be cancelled");
    }
}

void AdsFacade::StartAdsWithCustomConsent(bool userAllow, const std::string& consentName, bool buyNoAds)
{
    StartAdsWithCustomConsent(userAllow, consentName, SpecFor(buyNoAds));
}

AdsInitSpec AdsFacade::GetDefaultAdsSpec()
{
    return AdsInitSpec::BuildDefault(TalvoSDK::InitConfig().AutoLoadWhenAdsReady, TalvoSDK::IsDebugMode());
}

bool AdsFacade::IsAdsReady()
{
    return State().initAdsCompleted;
}

bool AdsFacade::CheckAdsReady()
{
    if (!IsAdsReady()) {
        TalvoSDK::LogW("[SDK] Ads is not ready. Call <TalvoSDk.StartAdService> first.");
    }
    return IsAdsReady();
}

void AdsFacade::SetBuyNoAds(bool hasBought)
{
    TalvoSDKModel::Instance().SetIsNoAds(hasBought);
    Service().SetBuyNoAds(hasBought);
    if (hasBought) {
        Analytics::SetIsIapUser(true);
    }
}

// The banner.

void AdsFacade::ShowBanner(const std::string& placement)
{
    if (CheckAdsReady()) {
        Service().ShowBanner(placement);
    } else {
        State().preBannerAction = BannerWish::Show;
    }
}

void AdsFacade::HideBanner()
{
    if (CheckAdsReady()) {
        Service().HideBanner();
    } else {
        State().preBannerAction = BannerWish::Hide;
    }
}

void AdsFacade::SetBannerAutoRefresh(bool isOn)
{
    if (CheckAdsReady()) {
        Service().SetBannerAutoRefresh(isOn);
    }
}

void AdsFacade::SetBannerBackgroundColor(float red, float green, float blue, float alpha)
{
    Service().SetBannerBackgroundColor({ red, green, blue, alpha });
}

// Ads that fill the screen.

void AdsFacade::LoadInterstitialAd()
{
    if (CheckAdsReady()) {
        Service().RequestInterstitialAD();
    }
}

bool AdsFacade::IsInterstitialAdReady()
{
    return Service().IsInterstitialADReady();
}

void AdsFacade::ShowInterstitialAd(const std::string& placement, const engine::Action& onDismissed)
{
    if (!CheckAdsReady()) {
        return;
    }
    if (IsInterstitialAdReady()) {
        Service().ShowInterstitialAD(placement, onDismissed);
    } else {
        TalvoSDK::LogE("Interstitial is not ready. Call <TalvoSDk.ShowInterstitialAd> again.");
        LoadInterstitialAd();
    }
}

void AdsFacade::LoadRewardAd()
{
    if (CheckAdsReady()) {
        Service().RequestRewardedAD();
    }
}

bool AdsFacade::IsRewardAdReady()
{
    return Service().IsRewardedADReady();
}

void AdsFacade::ShowRewardAd(const std::string& placement, const engine::Action& onRewarded,
    const engine::Callback<void(const std::string&)>& onFailed)
{
    if (!CheckAdsReady()) {
        return;
    }
    if (IsRewardAdReady()) {
        Service().ShowRewardedAD(placement, onRewarded, onFailed, {});
    } else {
        TalvoSDK::LogE("RewardAd is not ready. Call <TalvoSDk.LoadRewardAd> again.");
        LoadRewardAd();
    }
}

void AdsFacade::ShowMaxDebugPanel()
{
    if (Service().IsInitialized()) {
        Service().ShowMaxDebugPanel();
    } else {
        TalvoSDK::LogI("ADService is not initialized, call <TalvoSDK.StartAds> first.");
    }
}

void AdsFacade::SetAdsMuted(bool isMuted)
{
    State().isMuted = isMuted;
    AdsMediation::Current().SetMuted(isMuted);
}

} // namespace Talvo
