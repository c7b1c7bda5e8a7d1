#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// Which rating prompt is shown.
class GameRateShowStyleConfig : public RemoteConfig<GameRateShowStyleConfig> {
public:
    static void Describe(engine::Type<GameRateShowStyleConfig>& type);

    static bool IsShowRateOptimization();

    int show_style = 0; ///< 1: with two answers instead of stars

    std::string remoteKey() const override { return "zq_game_rate_show_style"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
