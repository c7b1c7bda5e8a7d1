#include "store/GigBagRemoteConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void GigBagRemoteConfig::GigBag::Describe(engine::Type<GigBag>& type)
{
    type.Field("code", &GigBag::code);
    type.Field("magnifier_count", &GigBag::magnifier_count);
    type.Field("hourglasses_count", &GigBag::hourglasses_count);
    type.Field("battery_count", &GigBag::battery_count);
    type.Field("compass_count", &GigBag::compass_count);
    type.Field("discounts", &GigBag::discounts);
    type.Field("level", &GigBag::level);
}

void GigBagRemoteConfig::Describe(engine::Type<GigBagRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("gift_package_switch", &GigBagRemoteConfig::gift_package_switch);
    type.Field("gig_bags", &GigBagRemoteConfig::gig_bags);
    type.Field("refresh_time", &GigBagRemoteConfig::refresh_time);
    type.Field("open_function_level", &GigBagRemoteConfig::open_function_level);
    type.Field("pop_circulate_lim", &GigBagRemoteConfig::pop_circulate_lim);
    type.Field("recover_time", &GigBagRemoteConfig::recover_time);
    type.Field("gift_pop_first", &GigBagRemoteConfig::gift_pop_first);
    type.Field("gift_level_auto_pop_enable", &GigBagRemoteConfig::gift_level_auto_pop_enable);
    type.Field("gift_pop_circulate", &GigBagRemoteConfig::gift_pop_circulate);
    type.Field("gift_pop_circulate_match", &GigBagRemoteConfig::gift_pop_circulate_match);
    type.Field("gift_level_item_enable", &GigBagRemoteConfig::gift_level_item_enable);
}

} // namespace vistoro
