#pragma once

#include <string>

namespace Talvo {

/// Which ads the service starts with.
struct AdsInitSpec {
    static AdsInitSpec Build(bool loadBanner, bool loadInterstitial, bool loadRewarded, bool autoLoad, bool isDebug,
        const std::string& bannerColorHex)
    {
        return { loadBanner, loadInterstitial, loadRewarded, autoLoad, isDebug, bannerColorHex };
    }
    static AdsInitSpec BuildDefault(bool autoLoad = true, bool isDebug = false)
    {
        return { true, true, true, autoLoad, isDebug };
    }
    /// For who has bought off the ads: films for a reward stay on offer.
    static AdsInitSpec BuildWithNoAds(bool autoLoad = true, bool isDebug = false)
    {
        return { false, false, true, autoLoad, isDebug };
    }

    bool loadBanner = true, loadInterstitial = true, loadRewarded = true;
    bool autoLoad = true; ///< as soon as the mediation has started
    bool isDebug = false;
    std::string bannerColorHex = "#00000040"; ///< red, green, blue, alpha
};

} // namespace Talvo
