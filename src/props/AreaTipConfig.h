#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The hints that name the areas of the items still to be found.
class AreaTipConfig : public RemoteConfig<AreaTipConfig> {
public:
    static void Describe(engine::Type<AreaTipConfig>& type);

    bool enable = false; ///< no feature reads it
    bool is_open_area_tip = true; ///< until the player chooses in the settings
    bool is_open_area_tip_guide = true;
    int area_tip_guide_unlock_find_count = 95; ///< finds in the first free map that bring the tutorial

    std::string remoteKey() const override { return "zq_area_tip_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
