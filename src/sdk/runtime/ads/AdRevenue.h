#pragma once

#include "sdk/runtime/ads/AdParams.h"
#include "sdk/runtime/ads/AdsModel.h"

namespace Talvo {

/// What ads earn. Each paid ad is told on its own; and whenever the sum has reached a threshold, the sum
/// is told and begins anew. It carries over between runs.
class AdRevenue {
public:
    explicit AdRevenue(AdsModel& model) : model(model) { }

    void ReportAdsRevenue(const AdInfo& ad, const std::string& category);

private:
    void AddAdsTch001Revenue(double value);
    void AddAdsTch02Revenue(double value);

    AdsModel& model; // beside this, in the ad service
};

} // namespace Talvo
