#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// When players are asked for a rating.
class GameRateConfig : public RemoteConfig<GameRateConfig> {
public:
    static void Describe(engine::Type<GameRateConfig>& type);

    int treasures_no = 0; ///< finds in a free map at which a new player may be asked
    int finish_games = 0; ///< main level from which others may
    int last_pop_gap_days = 0;
    int finish_treasures_no = 0; ///< finds between two prompts
    int app_review_treasures_no = 0; ///< finds before the store's own prompt
    int continue_rate5_nums = 0; ///< five-star answers in a row that lead to it

    std::string remoteKey() const override { return "zq_game_rate"; }
    void OnInitDefaultValue() override;
};

} // namespace vistoro
