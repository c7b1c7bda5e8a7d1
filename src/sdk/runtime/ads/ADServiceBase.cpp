#include "sdk/runtime/ads/ADServiceBase.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/net/Network.h"
#include "engine/types/Format.h"
#include "sdk/CoroutineHelper.h"
#include "sdk/TalvoSDKUtils.h"
#include "sdk/TalvoSettings.h"
#include "sdk/runtime/analytics/Analytics.h"

#include <algorithm>
#include <cmath>

namespace Talvo {

using engine::Log;

/// How the analytics hear of one kind of ads.
struct AdTrackers {
    using Track = void (*)(const EventData& data);
    Track load, loaded, failed, displayed, clicked, paid;
    Track closed = nullptr; ///< banners never are
};

namespace {

constexpr int MAX_ADS_RELOAD_INTERVAL = 6; // as a power of two, in seconds
constexpr double UntilNextLoad = 2; // seconds, after an ad was shown
constexpr double LongestAnswer = 60; // seconds, of a load or a show; then nobody will answer any more

double GetRetryDelaySeconds(int attempt)
{
    return std::pow(2, std::min(attempt, MAX_ADS_RELOAD_INTERVAL));
}

double Now()
{
    return engine::Clock::UnscaledTime();
}

constexpr AdTrackers Banner { &Analytics::TrackAdBadsLoad, &Analytics::TrackAdBadsLoaded, &Analytics::TrackAdBadsFailed,
    &Analytics::TrackAdBadsImp, &Analytics::TrackAdBadsClick, &Analytics::TrackAdBadsPaid };
constexpr AdTrackers Interstitial { &Analytics::TrackAdIadsLoad, &Analytics::TrackAdIadsLoaded,
    &Analytics::TrackAdIadsFailed, &Analytics::TrackAdIadsImp, &Analytics::TrackAdIadsClick,
    &Analytics::TrackAdIadsPaid, &Analytics::TrackAdIadsClose };
constexpr AdTrackers Rewarded { &Analytics::TrackAdRadsLoad, &Analytics::TrackAdRadsLoaded,
    &Analytics::TrackAdRadsFailed, &Analytics::TrackAdRadsImp, &Analytics::TrackAdRadsClick,
    &Analytics::TrackAdRadsPaid, &Analytics::TrackAdRadsClose };

/// An ad that is only asked for so far.
AdInfo Wanted(AdFormat format, const std::string& unitId)
{
    AdInfo ad;
    ad.format = format;
    ad.unitId = unitId;
    return ad;
}

const ADSetting& Units()
{
    return TalvoSettings::Instance().ADSetting;
}

} // namespace

ADServiceBase& ADServiceBase::Instance()
{
    return engine::PerRun<ADServiceBase>();
}

ADServiceBase::ADServiceBase()
    : mediation(AdsMediation::Current()),
      model(AdsModel::Create()),
      interstitial { AdFormat::Interstitial, GetInterstitialID(), Interstitial },
      rewarded { AdFormat::Rewarded, GetRewardedID(), Rewarded }
{
}

std::string ADServiceBase::GetBannerID()
{
    return Units().Android_Banner_ID;
}
std::string ADServiceBase::GetInterstitialID()
{
    return Units().Android_Interstitial_ID;
}
std::string ADServiceBase::GetRewardedID()
{
    return Units().Android_Rewarded_ID;
}

bool ADServiceBase::IsNetworkEnabled()
{
    return engine::Network::IsAvailable();
}

void ADServiceBase::SetBuyNoAds(bool hasBought)
{
    if (std::exchange(model.buyNoAds, hasBought) != hasBought) {
        model.Save();
    }
}

// Start.

void ADServiceBase::StartService(engine::Action ready, AdsInitSpec spec)
{
    if (std::exchange(isServiceStarted, true)) {
        return;
    }
    initSpec = std::move(spec);
    onSdkInitReady = std::move(ready);
    Log::Info("AD SDK Start Init");
    mediation.Start(Units().SDK_KEY, initSpec.isDebug, *this);
}

void ADServiceBase::OnInitialized()
{
    Log::Info("AD SDK Init Success");
    if (initSpec.autoLoad) {
        Log::Info(engine::Format("[ADService] --- Start Max with spec: bads:{}  iads:{}  rads:{}", initSpec.loadBanner,
            initSpec.loadInterstitial, initSpec.loadRewarded));
        if (initSpec.loadBanner) {
            RequestBannerAD();
        }
        if (initSpec.loadInterstitial) {
            RequestInterstitialAD();
        }
        if (initSpec.loadRewarded) {
            RequestRewardedAD();
        }
    }
    onSdkInitReady();
}

void ADServiceBase::OnAppPaused(bool isPaused)
{
    if (isBannerVisible) {
        SetBannerAutoRefresh(!isPaused);
    }
}

/// Where the publisher has contracts with them, two more networks bid for each ad.
void ADServiceBase::Load(AdFormat format, const std::string& unitId)
{
    const TalvoSettings& settings = TalvoSettings::Instance();
    const auto unitOf = [format](const std::string& banner, const std::string& inter, const std::string& reward) {
        return format == AdFormat::Banner ? banner : format == AdFormat::Interstitial ? inter : reward;
    };
    if (settings.AmazonSetting.Enable) {
        const AmazonPlatformSetting& units = settings.AmazonSetting.Android;
        mediation.Bid("amazon", format, unitOf(units.bannerSlotID, units.interSlotID, units.rewardSlotID));
    }
    if (settings.PubmaticSetting.Enable) {
        const PubmaticPlatformSetting& units = settings.PubmaticSetting.Android;
        mediation.Bid("pubmatic", format, unitOf(units.bannerUnitID, units.interUnitID, units.rewardUnitID));
    }
    mediation.Load(format, unitId);
}

// The banner.

void ADServiceBase::RequestBannerAD()
{
    backColor = TalvoSDKUtils::HexToColor(initSpec.bannerColorHex);
    bannerSince = Now();
    Load(AdFormat::Banner, GetBannerID());
    OnBannerStartLoad(GetBannerID());
    Banner.load(AdParams(Wanted(AdFormat::Banner, GetBannerID()), bannerCategory).ToAdLoadedData());
}

void ADServiceBase::ShowBanner(const std::string& placement)
{
    bannerCategory = placement;
    mediation.SetBannerBackgroundColor(GetBannerID(), backColor.r, backColor.g, backColor.b, backColor.a);
    mediation.ShowBanner(GetBannerID(), placement);
    SetBannerAutoRefresh(true);
    if (!std::exchange(isBannerVisible, true)) {
        bannersLoaded = bannersFailed = 0;
    }
}

void ADServiceBase::HideBanner()
{
    if (!IsInitialized()) {
        return;
    }
    mediation.HideBanner(GetBannerID());
    SetBannerAutoRefresh(false);
    if (std::exchange(isBannerVisible, false)) {
        Analytics::TrackAdBadsHide(bannersLoaded, bannersFailed);
    }
}

// Ads that fill the screen.

void ADServiceBase::RequestRewardedAD()
{
    rewarded.retryAttempt = 0;
    Request(rewarded);
}

/// Not while one is opening: the next would follow it uninvited.
void ADServiceBase::Request(FullScreenAd& ad)
{
    if (!IsInitialized() || ad.isOpening || std::exchange(ad.isLoading, true)) {
        return;
    }
    ad.since = Now();
    Load(ad.format, ad.unitId);
    (ad.format == AdFormat::Rewarded ? OnRewardedStartLoad : OnInterstitialStartLoad)(ad.unitId);
    ad.track.load(AdParams(Wanted(ad.format, ad.unitId), ad.category).ToAdLoadedData());
    RequestAfter(ad, LongestAnswer);
}

void ADServiceBase::RequestAfter(FullScreenAd& ad, double seconds)
{
    ad.nextRequest.Stop(); // there is never more than one to come
    ad.nextRequest = CoroutineHelper::StartDelayed(seconds, [this, &ad] {
        ad.isLoading = ad.isOpening = false;
        Request(ad);
    });
}

void ADServiceBase::Show(FullScreenAd& ad, const std::string& placement)
{
    ad.category = placement;
    ad.since = Now();
    ad.isOpening = true;
    RequestAfter(ad, LongestAnswer);
    mediation.Show(ad.format, ad.unitId, placement);
}

void ADServiceBase::ShowInterstitialAD(const std::string& placement, engine::Action onDismissed)
{
    if (!IsInterstitialADReady()) {
        Log::Warning(IsInitialized() ? "插屏没有加载准备好，无法显示插屏广告" : "广告未初始化完成，无法显示插屏广告");
        return;
    }
    interstitial.onDismissed = std::move(onDismissed);
    Show(interstitial, placement);
}

void ADServiceBase::ShowRewardedAD(const std::string& placement, engine::Action onRewarded,
    engine::Callback<void(const std::string&)> onFailed, engine::Action onDismissed)
{
    if (!IsRewardedADReady()) {
        Log::Warning(IsInitialized() ? "广告没有准备好，无法显示视频广告" : "广告未初始化完成，无法显示视频广告");
        return;
    }
    rewarded.onRewarded = std::move(onRewarded);
    rewarded.onFailed = std::move(onFailed);
    rewarded.onDismissed = std::move(onDismissed);
    Show(rewarded, placement);
}

// The mediation's answers.

void ADServiceBase::OnLoaded(const AdInfo& ad)
{
    Log::Info(engine::Format("[SDK][Ads][Loaded] --- adUnitId:{}    Revenue:{}    Type:{}    CreativeId:{}", ad.unitId,
        ad.revenue, AdParams(ad, {}).adFormat, ad.creativeId));
    if (ad.format == AdFormat::Banner) {
        ++bannersLoaded;
        Banner.loaded(AdParams(ad, bannerCategory, Now() - bannerSince).ToAdLoadedData());
        OnBannerLoaded();
        return;
    }
    FullScreenAd& loaded = Of(ad);
    loaded.nextRequest.Stop();
    loaded.isLoading = false;
    loaded.retryAttempt = 0;
    loaded.track.loaded(AdParams(ad, loaded.category, Now() - loaded.since).ToAdLoadedData());
    (ad.format == AdFormat::Rewarded ? OnRewardLoaded : OnInterstitialLoaded)();
}

void ADServiceBase::OnLoadFailed(const AdInfo& ad, int code, const std::string& message)
{
    if (ad.format == AdFormat::Banner) {
        ++bannersFailed;
        Banner.failed(AdParams(ad, bannerCategory, Now() - bannerSince, code).ToAdFailedData());
        return;
    }
    FullScreenAd& failed = Of(ad);
    const bool isFilm = ad.format == AdFormat::Rewarded;
    failed.isLoading = false;
    // No complaint: without a network it happens to every player.
    Log::Info(engine::Format("{} AdLoadFailureInfo:{}, Message: {}",
        isFilm ? "OnRewardedAdFailedEvent" : "OnInterstitialFailedEvent", code, message));
    RequestAfter(failed, GetRetryDelaySeconds(++failed.retryAttempt));
    failed.track.failed(AdParams(ad, failed.category, Now() - failed.since, code).ToAdFailedData());
    (isFilm ? OnRewardFailed : OnInterstitialFailed)();
}

void ADServiceBase::OnDisplayed(const AdInfo& ad)
{
    if (ad.format == AdFormat::Banner) {
        Banner.displayed(AdParams(ad, bannerCategory).ToAdImpData());
        return;
    }
    FullScreenAd& shown = Of(ad);
    shown.isOpening = false;
    shown.nextRequest.Stop(); // the next one is asked for when it closes
    shown.track.displayed(AdParams(ad, shown.category).ToAdImpData());
}

void ADServiceBase::OnDisplayFailed(const AdInfo& ad, int code, const std::string& message)
{
    FullScreenAd& failed = Of(ad);
    failed.isOpening = false;
    const bool isFilm = ad.format == AdFormat::Rewarded;
    const std::string event = isFilm ? "OnRewardedAdFailedToDisplayEvent" : "InterstitialFailedToDisplayEvent";
    Log::Warning(engine::Format("{} AdLoadFailureInfo:{}, Message: {}", event, code, message));
    failed.track.failed(AdParams(ad, failed.category, Now() - failed.since, code).ToAdFailedData());
    RequestAfter(failed, UntilNextLoad);
    if (isFilm) {
        engine::App::Guard([&] { failed.onFailed(event); });
        OnRewardFailed();
    }
}

void ADServiceBase::OnClicked(const AdInfo& ad)
{
    const bool isBanner = ad.format == AdFormat::Banner;
    (isBanner ? Banner : Of(ad).track)
        .clicked(AdParams(ad, isBanner ? bannerCategory : Of(ad).category).ToAdClickData());
}

void ADServiceBase::OnPaid(const AdInfo& ad)
{
    const bool isBanner = ad.format == AdFormat::Banner;
    const std::string& category = isBanner ? bannerCategory : Of(ad).category;
    (isBanner ? Banner : Of(ad).track).paid(AdParams(ad, category).ToAdPaidData());
    revenue.ReportAdsRevenue(ad, category);
}

void ADServiceBase::OnRewarded(const AdInfo& ad)
{
    Log::Info("OnRewardedAdReceivedRewardEvent");
    Analytics::TrackAdRadsRewarded(AdParams(ad, rewarded.category).ToAdRewardedData());
    ++model.radsRewardCount;
    model.Save();
    std::exchange(rewarded.onRewarded, {})();
}

void ADServiceBase::OnHidden(const AdInfo& ad)
{
    FullScreenAd& closed = Of(ad);
    Log::Info(ad.format == AdFormat::Rewarded ? "OnRewardedAdDismissedEvent" : "OnInterstitialDismissedEvent");
    engine::App::Guard([&] { std::exchange(closed.onDismissed, {})(); });
    (ad.format == AdFormat::Rewarded ? OnRewardClosed : OnInterstitialClosed)();
    closed.track.closed(AdParams(ad, closed.category, Now() - closed.since).ToAdCloseData());
    RequestAfter(closed, UntilNextLoad);
}

} // namespace Talvo
