#include "sdk/runtime/ads/AdParams.h"

#include <cmath>

namespace Talvo {

namespace {

constexpr std::size_t MAX_VALUE_LENGTH = 96;
constexpr const char* VALUE_NOT_SET = "not_set";

std::string Fit(const std::string& text)
{
    return text.empty() ? VALUE_NOT_SET : text.substr(0, MAX_VALUE_LENGTH);
}

const char* NameOf(AdFormat format)
{
    switch (format) {
    case AdFormat::Banner:
        return "BANNER";
    case AdFormat::Interstitial:
        return "INTER";
    case AdFormat::Rewarded:
        return "REWARDED";
    }
    return VALUE_NOT_SET;
}

} // namespace

AdParams::AdParams(const AdInfo& ad, const std::string& category, double seconds, int errorCode)
    : value(std::isfinite(ad.revenue) && ad.revenue > 0 ? ad.revenue : 0),
      category(Fit(category)),
      networkPlacement(Fit(ad.networkPlacement)),
      adSource(Fit(ad.network)),
      adFormat(NameOf(ad.format)),
      adUnitId(Fit(ad.unitId)),
      errorCode(errorCode),
      duration(static_cast<std::int64_t>(seconds * 1000)),
      creativeId(Fit(ad.creativeId)),
      reviewCreativeId(Fit(ad.reviewCreativeId))
{
}

EventData AdParams::ToAdLoadedData() const
{
    return { { "item_category", category }, { "item_name", adUnitId }, { "duration", duration } };
}

EventData AdParams::ToAdFailedData() const
{
    EventData data = ToAdLoadedData();
    data.emplace_back("error_code", static_cast<std::int64_t>(errorCode));
    return data;
}

EventData AdParams::ToAdImpData() const
{
    return { { "item_category", category }, { "ad_platform", adPlatform }, { "ad_source", adSource },
        { "ad_unit_name", adUnitId }, { "ad_placement", networkPlacement }, { "ad_creative_id", creativeId },
        { "review_creative_id", reviewCreativeId } };
}

EventData AdParams::ToAdPaidData() const
{
    EventData data = ToAdImpData();
    data.emplace_back("value", value);
    data.emplace_back("currency", currency);
    return data;
}

EventData AdParams::ToAdCloseData() const
{
    return { { "item_category", category }, { "duration", duration } };
}

EventData AdParams::ToAdImpressionData() const
{
    return { { "value", value }, { "currency", currency }, { "ad_platform", adPlatform }, { "ad_source", adSource },
        { "ad_format", adFormat }, { "ad_unit_name", adUnitId }, { "ad_placement", networkPlacement },
        { "ad_creative_id", creativeId }, { "review_creative_id", reviewCreativeId } };
}

} // namespace Talvo
