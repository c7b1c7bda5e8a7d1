#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The way from a passed map to the next.
class ToNextMapConfig : public RemoteConfig<ToNextMapConfig> {
public:
    static void Describe(engine::Type<ToNextMapConfig>& type);

    int is_show_animation_half_page = 1; ///< the map's page opens after its card was unlocked
    int pass_level_def_reward_coin_count = 12;

    std::string remoteKey() const override { return "to_next_map_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
