#pragma once

#include "engine/app/GuardedEvent.h"
#include "sdk/runtime/ads/AdsInitSpec.h"

#include <optional>
#include <string>

namespace Talvo {

/// What the ad service tells the game.
struct AdsCallbacks {
    engine::GuardedEvent<> OnAdsInitComplete;
    engine::GuardedEvent<> OnBannerADLoaded;
    engine::GuardedEvent<> OnInterstitialADLoaded, OnInterstitialADFailed;
    engine::GuardedEvent<> OnRewardedADLoaded, OnRewardADFailed;
};

struct ConsentCallbacks {
    engine::GuardedEvent<int> OnConsentResult; ///< the status of the answer
    engine::GuardedEvent<int> OnAttResult; ///< only other phones ask that question
};

/// The ads: consent first, then the service, then banners and films.
///
/// The service starts when the player has answered. A question that never comes delays it by ten
/// seconds, or by one where the publisher's settings don't ask for compliance.
class AdsFacade {
public:
    /// The start-up calls it once the cloud backend has answered.
    static void StartConsentFlow();

    // For games that begin their ads themselves. Without a spec the service loads what this player may see.
    static void StartAds(const std::optional<AdsInitSpec>& spec = {});
    static void StartAds(bool buyNoAds);
    /// For games with a consent dialog of their own: nothing starts when the player refuses.
    static void StartAdsWithCustomConsent(
        bool userAllow = true, const std::string& consentName = "custom", const std::optional<AdsInitSpec>& spec = {});
    static void StartAdsWithCustomConsent(bool userAllow, const std::string& consentName, bool buyNoAds);
    static AdsInitSpec GetDefaultAdsSpec();

    static bool IsAdsReady();
    static bool CheckAdsReady(); ///< the same, with a warning

    static void SetBuyNoAds(bool hasBought = true);

    static void ShowBanner(const std::string& placement = {});
    static void HideBanner();
    static void SetBannerAutoRefresh(bool isOn = true);

    static void LoadInterstitialAd();
    static bool IsInterstitialAdReady();
    static void ShowInterstitialAd(const std::string& placement = {}, const engine::Action& onDismissed = {});

    static void LoadRewardAd();
    static bool IsRewardAdReady();
    static void ShowRewardAd(const std::string& placement = {}, const engine::Action& onRewarded = {},
        const engine::Callback<void(const std::string&)>& onFailed = {});

    static void ShowMaxDebugPanel();

    // Both may be called before the SDK starts.
    static void SetBannerBackgroundColor(float red, float green, float blue, float alpha);
    static void SetAdsMuted(bool isMuted);
};

} // namespace Talvo
