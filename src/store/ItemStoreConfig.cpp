#include "store/ItemStoreConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void ItemStoreConfig::Describe(engine::Type<ItemStoreConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("payer_consumption", &ItemStoreConfig::payer_consumption);
    type.Field("duration", &ItemStoreConfig::duration);
    type.Field("hints", &ItemStoreConfig::hints);
    type.Field("payer_hints", &ItemStoreConfig::payer_hints);
    type.Field("hourglasses", &ItemStoreConfig::hourglasses);
    type.Field("payer_hourglasses", &ItemStoreConfig::payer_hourglasses);
    type.Field("battery", &ItemStoreConfig::battery);
    type.Field("payer_battery", &ItemStoreConfig::payer_battery);
    type.Field("compassList", &ItemStoreConfig::compassList);
    type.Field("plyer_compassList", &ItemStoreConfig::plyer_compassList);
    type.Field("subscription", &ItemStoreConfig::subscription);
    type.Field("is_order_by_last_select", &ItemStoreConfig::is_order_by_last_select);
}

} // namespace vistoro
