#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The chest that finds fill.
class ChestConfig : public RemoteConfig<ChestConfig> {
public:
    static void Describe(engine::Type<ChestConfig>& type);

    int open_level = 0; ///< maps begun from which there is a chest
    int close_level = 0; ///< and from which there is none any more
    int duration_day = 0;
    int cold_time_day = 0; ///< days between two chests
    int button_show_delay_ms = 0;
    std::string chest_rewards; ///< finds and coins of each grade

    std::string remoteKey() const override { return "zq_chest_config_v2"; }
    void OnInitDefaultValue() override;
};

} // namespace vistoro
