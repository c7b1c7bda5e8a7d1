#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// A section that the publisher still sends. No feature reads it.
class ADImpressionConfig : public RemoteConfig<ADImpressionConfig> {
public:
    static void Describe(engine::Type<ADImpressionConfig>& type);

    bool enable = false;

    std::string remoteKey() const override { return "zq_ad_impression"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
