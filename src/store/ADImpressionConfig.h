#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// Carried along; nobody asks.
class ADImpressionConfig : public RemoteConfig<ADImpressionConfig> {
public:
    static void Describe(engine::Type<ADImpressionConfig>& type);

    bool enable = false;

    std::string remoteKey() const override { return "zq_ad_impression"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
