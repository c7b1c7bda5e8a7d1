#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// The chest that finds fill.
class ChestConfig : public RemoteConfig<ChestConfig> {
public:
    static void Describe(engine::Type<ChestConfig>& type);

    int open_level = 0; ///< maps begun from which there is a chest
    int close_level = 0; ///< and from which there is none any more
    int duration_day = 0; ///< see `OpenDays`
    int cold_time_day = 0; ///< see `ClosedDays`
    int button_show_delay_ms = 0; ///< until the coins can be taken without a film
    std::string chest_rewards; ///< finds and coins of each grade: "20,12|30,12"

    std::string remoteKey() const override { return "zq_chest_config_v2"; }
    void OnInitDefaultValue() override;

    struct ChestRewardConfig {
        int collectTreasureNum = 1; ///< finds that fill it
        int num = 0; ///< coins in it
    };
    /// Grades count from 1; the nearest one for those beyond either end.
    const ChestRewardConfig& GetChestRewardConfig(int grade) { return ChestRewardsArr()[Index(grade)]; }
    int ChestGradeNum() { return static_cast<int>(ChestRewardsArr().size()); }

    int OpenDays() const; ///< at least one
    int ClosedDays() const; ///< between the end of one ladder and the start of the next; 0: none

private:
    const std::vector<ChestRewardConfig>& ChestRewardsArr();
    std::size_t Index(int grade);

    std::vector<ChestRewardConfig> _chestRewardsArr; // empty until somebody asks
    std::string parsedRewards; // the text that it was made of
};

} // namespace vistoro
