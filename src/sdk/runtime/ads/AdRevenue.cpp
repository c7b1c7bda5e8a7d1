#include "sdk/runtime/ads/AdRevenue.h"

#include "engine/app/Log.h"
#include "engine/types/Format.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/identity/AdjustService.h"

namespace Talvo {

namespace {

// Dollars.
constexpr double Tch001Target = 0.01;
constexpr double Tch02Target = 0.2;

} // namespace

void AdRevenue::ReportAdsRevenue(const AdInfo& ad, const std::string& category)
{
    const AdParams paid(ad, category);
    Analytics::ADImpression(paid.ToAdImpressionData());
    AdjustService::Instance().TrackADRevenue(paid.value, paid.currency, ad.network, ad.unitId, ad.placement);
    AddAdsTch001Revenue(paid.value);
    AddAdsTch02Revenue(paid.value);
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
    Analytics::Tch001ADRev(sum);
}

void AdRevenue::AddAdsTch02Revenue(double value)
{
    if (!Analytics::IsTch02EventEnabled()) {
        return;
    }
    model.tchAd02Value += value;
    if (model.tchAd02Value >= Tch02Target) {
        const double sum = std::exchange(model.tchAd02Value, 0);
        engine::Log::Info(engine::Format("[SDK][ADS] --- [Tch] call <tch_ad_rev_roas_02> with value: {}", sum));
        Analytics::Tch02ADRev(sum);
    }
}

} // namespace Talvo
