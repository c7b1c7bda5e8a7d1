#include "sdk/runtime/ads/AdRevenue.h"

#include "engine/app/Log.h"
#include "engine/types/Format.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoServicesConfig.h"

namespace Talvo {

namespace {

// Dollars.
constexpr double Tch001Target = 0.01, Tch001Plausible = 5;
constexpr double Tch02Target = 0.2;

EventData Earned(double value)
{
    return { { "ad_platform", "MAX" }, { "value", value }, { "currency", "USD" } };
}

} // namespace

void AdRevenue::ReportAdsRevenue(const AdInfo& ad, const std::string& category)
{
    TalvoSDK::LogEvent("ad_impression", AdParams(ad, category).ToAdImpressionData());
    AddAdsTch001Revenue(ad.revenue);
    AddAdsTch02Revenue(ad.revenue);
    model.Save();
}

void AdRevenue::AddAdsTch001Revenue(double value)
{
    model.tchAd001Value += value;
    if (model.tchAd001Value < Tch001Target) {
        return;
    }
    const double sum = std::exchange(model.tchAd001Value, 0);
    engine::Log::Info(engine::Format("[SDK][ADS] --- [Tch] call <tch_ad_rev_roas_001> with value: {}", sum));
    TalvoSDK::LogEvent(sum > Tch001Plausible ? "tch_ad_rev_value_abnormal" : "tch_ad_rev_roas_001", Earned(sum));
}

void AdRevenue::AddAdsTch02Revenue(double value)
{
    if (TalvoSDK::ServicesConfig().Tch02Value() <= 0) {
        return;
    }
    model.tchAd02Value += value;
    if (model.tchAd02Value >= Tch02Target) {
        const double sum = std::exchange(model.tchAd02Value, 0);
        engine::Log::Info(engine::Format("[SDK][ADS] --- [Tch] call <tch_ad_rev_roas_02> with value: {}", sum));
        TalvoSDK::LogEvent("tch_ad_rev_roas_02", Earned(sum));
    }
}

} // namespace Talvo
