#include "data/GameRateConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void GameRateConfig::Describe(engine::Type<GameRateConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("treasures_no", &GameRateConfig::treasures_no);
    type.Field("finish_games", &GameRateConfig::finish_games);
    type.Field("last_pop_gap_days", &GameRateConfig::last_pop_gap_days);
    type.Field("finish_treasures_no", &GameRateConfig::finish_treasures_no).Range(0, 1000000);
    type.Field("app_review_treasures_no", &GameRateConfig::app_review_treasures_no).Range(0, 1000000);
    type.Field("continue_rate5_nums", &GameRateConfig::continue_rate5_nums);
}

void GameRateConfig::OnInitDefaultValue()
{
    treasures_no = 25;
    finish_games = 2;
    last_pop_gap_days = 7;
    finish_treasures_no = 25;
    app_review_treasures_no = 0;
    continue_rate5_nums = 2;
}

} // namespace vistoro
