#include "progression/ChestConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void ChestConfig::Describe(engine::Type<ChestConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("open_level", &ChestConfig::open_level);
    type.Field("close_level", &ChestConfig::close_level);
    type.Field("duration_day", &ChestConfig::duration_day);
    type.Field("cold_time_day", &ChestConfig::cold_time_day);
    type.Field("button_show_delay_ms", &ChestConfig::button_show_delay_ms);
    type.Field("chest_rewards", &ChestConfig::chest_rewards);
}

void ChestConfig::OnInitDefaultValue()
{
    open_level = 1;
    close_level = 1000;
    duration_day = 1;
    cold_time_day = 0;
    button_show_delay_ms = 1200;
    chest_rewards = "20,12|30,12|40,12|50,14|30,12|30,12|60,14|80,14|100,30|100,30";
}

} // namespace vistoro
