#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// The classic radar (`Radar`). Levels have it only where the configuration of the newer one
/// chooses it.
class RadarConfig : public RemoteConfig<RadarConfig> {
public:
    static void Describe(engine::Type<RadarConfig>& type);

    struct RadarConfigSon {
        static void Describe(engine::Type<RadarConfigSon>& type);

        bool have_hint_open = true; ///< offers come also while the player has magnifiers
        int interval_time = 120; ///< seconds without a find before an offer
        int max_times = 5; ///< offers in one level
        int level_range_min = 1; ///< first and last place in the free list with offers
        int level_range_max = 100;
        std::vector<std::string> select_model { "Find_It" }; ///< level types with offers
        int duration_time = 30; ///< seconds an offer stays
        int radar_time = 20; ///< seconds of radar
        int close_times = 2; ///< offers closed in a row until the interval grows
        int add_time = 30; ///< by so many seconds
        int guide_times = 3; ///< so many first radars explain themselves
        int add_duration_time = 30; ///< and last so much longer
    };

    static bool FunctionOpen(); ///< the classic radar is the one in use
    const RadarConfigSon& RadarConfigAvailable() const; ///< that of this player

    RadarConfigSon pay; ///< for players who have paid
    RadarConfigSon free;

    std::string remoteKey() const override { return "radar_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
