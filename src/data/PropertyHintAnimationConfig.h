#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// How props draw attention to themselves when nothing was found for a while.
class PropertyHintAnimationConfig : public RemoteConfig<PropertyHintAnimationConfig> {
public:
    static void Describe(engine::Type<PropertyHintAnimationConfig>& type);

    int show_level_number = 1; ///< on the map cards
    int open_function = 1;
    int need_time = 60; ///< seconds without a find
    int animation_time = 2; ///< seconds
    int animation_interval = 5; ///< seconds

    std::string remoteKey() const override { return "property_hint_animation_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
