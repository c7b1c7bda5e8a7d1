#include "home/settings/FacebookCommunity.h"

#include "engine/types/Type.h"

namespace vistoro {

void FacebookCommunity::Describe(engine::Type<FacebookCommunity>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("level_limite", &FacebookCommunity::level_limite);
    type.Field("gap_days", &FacebookCommunity::gap_days);
    type.Field("max_times", &FacebookCommunity::max_times);
    type.Field("coin_gift", &FacebookCommunity::coin_gift).Range(0, 10000);
    type.Field("cut_time", &FacebookCommunity::cut_time);
}

void FacebookCommunity::OnInitDefaultValue()
{
    level_limite = 0;
    gap_days = 5;
    max_times = 10;
    coin_gift = 10;
    cut_time = 1000;
}

} // namespace vistoro
