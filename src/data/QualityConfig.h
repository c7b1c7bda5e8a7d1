#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The limits between weak and strong devices. What was fetched last is kept in a file
/// of its own, because the tier is settled before the next fetch can arrive.
class QualityConfig : public RemoteConfig<QualityConfig> {
public:
    static void Describe(engine::Type<QualityConfig>& type);

    int memory_low = 3000; ///< megabytes; up to here a device is `LOW`
    int memory_medium = 6000; ///< above it is `HIGH`
    float low_view_max = 12; ///< how far a weak device zooms out of a picture, as half the visible height
    float normal_view_max = 16;

    std::string remoteKey() const override { return "zq_quality_config"; }
    void OnInitDefaultValue() override;
    void OnFetchConfigSuccess() override;

private:
    void ReadCache();
};

} // namespace vistoro
