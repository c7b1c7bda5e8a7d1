#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// A section that the publisher still sends. No feature reads it.
class TaichConfig : public RemoteConfig<TaichConfig> {
public:
    static void Describe(engine::Type<TaichConfig>& type);

    bool enable = false;
    double value = 0;

    std::string remoteKey() const override { return "zq_taich_config"; }
    void OnInitDefaultValue() override;
};

} // namespace vistoro
