#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The compass.
class CompassConfig : public RemoteConfig<CompassConfig> {
public:
    static void Describe(engine::Type<CompassConfig>& type);

    bool enable = true; ///< no feature reads it
    float duration_time = 15; ///< seconds of one use
    bool is_open_compass = true;
    bool is_open_compass_guide = true;
    int compass_guide_unlock_find_count = 70; ///< finds in the first free map that unlock it
    int gift_compass_count = 1; ///< with the tutorial
    int green_circle_use_times = 1; ///< so many first uses also ring the target
    int free_compass_count = 1; ///< so many first uses cost nothing

    std::string remoteKey() const override { return "zq_compass_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
