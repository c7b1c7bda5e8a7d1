#include "data/ToNextMapConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void ToNextMapConfig::Describe(engine::Type<ToNextMapConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("is_show_animation_half_page", &ToNextMapConfig::is_show_animation_half_page);
    type.Field("pass_level_def_reward_coin_count", &ToNextMapConfig::pass_level_def_reward_coin_count).Range(0, 10000);
}

} // namespace vistoro
