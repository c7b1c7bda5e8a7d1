#pragma once

#include "sdk/Values.h"
#include "sdk/outside/AdsMediation.h"

namespace Talvo {

/// What happened to an ad, as analytics hears of it. Each event takes its share of the parameters.
struct AdParams {
    AdParams(const AdInfo& ad, const std::string& category, double seconds = 0, int errorCode = 0);

    EventData ToAdLoadedData() const;
    EventData ToAdFailedData() const;
    EventData ToAdImpData() const;
    EventData ToAdPaidData() const;
    EventData ToAdClickData() const { return ToAdPaidData(); }
    EventData ToAdRewardedData() const { return ToAdPaidData(); }
    EventData ToAdCloseData() const;
    EventData ToAdImpressionData() const;

    double value = 0; ///< 0 also where a network doesn't know; some then say -1, or no number at all
    std::string currency = "USD";
    std::string category; ///< the place in the game that asked
    std::string networkPlacement, adPlatform = "MAX", adSource, adFormat, adUnitId;
    int errorCode = 0;
    std::int64_t duration = 0; ///< milliseconds since it was asked for, or shown
    std::string creativeId, reviewCreativeId;
};

} // namespace Talvo
