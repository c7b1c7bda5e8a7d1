#pragma once

#include "engine/async/Routine.h"
#include "engine/types/Callback.h"
#include "engine/types/Vector.h"
#include "sdk/runtime/ads/AdRevenue.h"
#include "sdk/runtime/ads/AdsInitSpec.h"

#include <optional>

namespace Talvo {

struct AdTrackers;

/// The ads of the game: loads them ahead, shows them, loads the next, and tells analytics of every step. A
/// load that fails is tried again after 2, 4, 8 ... 64 seconds.
///
/// Who wants to show an ad asks first whether one is ready: when it isn't, `Show...` warns, and none of its
/// callbacks ever runs.
class ADServiceBase : public AdsMediation::Listener {
public:
    static ADServiceBase& Instance();
    ADServiceBase();

    void StartService(engine::Action onSdkInitReady, AdsInitSpec spec); ///< nothing once it is initialised
    bool IsInitialized() const { return mediation.IsInitialized(); }
    static bool IsNetworkEnabled();
    void OnAppPaused(bool isPaused);

    bool IsBuyNoAds() const { return model.buyNoAds; }
    void SetBuyNoAds(bool hasBought);

    void ShowBanner(const std::string& placement);
    void HideBanner();
    void SetBannerAutoRefresh(bool isOn) { mediation.SetBannerAutoRefresh(GetBannerID(), isOn); }
    void SetBannerBackgroundColor(const engine::Color& color) { backColor = color; }

    bool IsInterstitialADReady() const { return interstitial.IsReady(mediation); }
    void RequestInterstitialAD() { Request(interstitial); }
    void ShowInterstitialAD(const std::string& placement, engine::Action onDismissed);
    bool IsInterstitialOpening() const { return interstitial.isOpening; } ///< it doesn't cover the screen yet

    bool IsRewardedADReady() const { return rewarded.IsReady(mediation); }
    void RequestRewardedAD(); ///< for a player who waits: the pauses between loads begin anew
    /// `onRewarded` runs when the film was seen to its end, before `onDismissed`; `onFailed` when it can't be shown.
    void ShowRewardedAD(const std::string& placement, engine::Action onRewarded,
        engine::Callback<void(const std::string&)> onFailed, engine::Action onDismissed);

    // The ad units.
    static std::string GetBannerID();
    static std::string GetInterstitialID();
    static std::string GetRewardedID();

    void ShowMaxDebugPanel() { mediation.ShowDebugger(); }

    engine::Event<const std::string&> OnBannerStartLoad, OnInterstitialStartLoad, OnRewardedStartLoad; ///< the ad unit
    engine::Event<> OnBannerLoaded;
    engine::Event<> OnInterstitialLoaded, OnInterstitialFailed, OnInterstitialClosed;
    engine::Event<> OnRewardLoaded, OnRewardFailed, OnRewardClosed;

    // The mediation's answers.
    void OnInitialized() override;
    void OnLoaded(const AdInfo& ad) override;
    void OnLoadFailed(const AdInfo& ad, int code, const std::string& message) override;
    void OnDisplayed(const AdInfo& ad) override;
    void OnDisplayFailed(const AdInfo& ad, int code, const std::string& message) override;
    void OnClicked(const AdInfo& ad) override;
    void OnPaid(const AdInfo& ad) override;
    void OnRewarded(const AdInfo& ad) override;
    void OnHidden(const AdInfo& ad) override;

private:
    /// An ad that fills the screen. Both kinds live the same way: asked for, loaded, shown, asked for anew.
    struct FullScreenAd {
        AdFormat format;
        std::string unitId;
        const AdTrackers& track; ///< its events
        bool isLoading = false;
        bool isOpening = false; ///< from being asked to until it shows, or fails to
        int retryAttempt = 0;
        engine::Routine nextRequest = {};
        double since = 0; ///< when the load, or the show, began
        std::string category = {}; ///< the place in the game that asked
        engine::Action onDismissed = {}, onRewarded = {};
        engine::Callback<void(const std::string&)> onFailed = {};

        bool IsReady(const AdsMediation& mediation) const
        {
            return mediation.IsInitialized() && mediation.IsReady(format, unitId);
        }
    };

    FullScreenAd& Of(const AdInfo& ad) { return ad.format == AdFormat::Rewarded ? rewarded : interstitial; }
    void Load(AdFormat format, const std::string& unitId);
    void RequestBannerAD();
    void Request(FullScreenAd& ad);
    void RequestAfter(FullScreenAd& ad, double seconds);
    void Show(FullScreenAd& ad, const std::string& placement);

    AdsMediation& mediation;
    AdsModel model;
    AdRevenue revenue { model };
    AdsInitSpec initSpec;
    engine::Action onSdkInitReady;
    bool isServiceStarted = false;

    engine::Color backColor;
    std::string bannerCategory;
    double bannerSince = 0;
    bool isBannerVisible = false;
    int bannersLoaded = 0, bannersFailed = 0; // while it is visible

    FullScreenAd interstitial, rewarded;
};

} // namespace Talvo
