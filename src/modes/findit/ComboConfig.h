#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The counter of quick finds.
class ComboConfig : public RemoteConfig<ComboConfig> {
public:
    static void Describe(engine::Type<ComboConfig>& type);

    int open_function = 0;

    std::string remoteKey() const override { return "combo_config"; }
    void OnInitDefaultValue() override;
};

} // namespace vistoro
