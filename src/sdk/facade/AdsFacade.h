#pragma once

#include "engine/types/Callback.h"

#include <string>

namespace Talvo {

/// What the ad service tells the game.
struct AdsCallbacks {
    engine::Event<> OnAdsInitComplete;
    engine::Event<> OnBannerADLoaded;
    engine::Event<> OnInterstitialADLoaded, OnInterstitialADFailed;
    engine::Event<> OnRewardedADLoaded, OnRewardADFailed;
};

struct ConsentCallbacks {
    engine::Event<int> OnConsentResult; ///< the status of the answer
    engine::Event<int> OnAttResult;
};

/// The ads: consent first, then the service, then banners and films.
class AdsFacade {
public:
    /// Asks the player for consent, then starts the ads. The start-up calls it once the cloud backend has answered.
    static void StartConsentFlow();

    static void SetBuyNoAds(bool hasBought = true);

    // Both may be called before the SDK starts.
    static void SetBannerBackgroundColor(float red, float green, float blue, float alpha);
    static void SetAdsMuted(bool isMuted);
};

} // namespace Talvo
