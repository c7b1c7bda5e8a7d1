#include "store/SubscriptionConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void SubscriptionConfig::Describe(engine::Type<SubscriptionConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("default_select_sub_prod", &SubscriptionConfig::default_select_sub_prod);
    type.Field("no_ad_default_select_prod", &SubscriptionConfig::no_ad_default_select_prod);
    type.Field("pop_window_sub_prod", &SubscriptionConfig::pop_window_sub_prod);
    type.Field("is_main_jump_subscription", &SubscriptionConfig::is_main_jump_subscription);
    type.Field("is_show_sub_pop_window", &SubscriptionConfig::is_show_sub_pop_window);
    type.Field("discount", &SubscriptionConfig::discount).Range(1, 100);
    type.Field("daily_bonus", &SubscriptionConfig::daily_bonus).Range(0, 10000);
    type.Field("popup_prod_list", &SubscriptionConfig::popup_prod_list);
}

} // namespace vistoro
