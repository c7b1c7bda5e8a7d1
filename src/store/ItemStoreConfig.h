#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// What the prop stores offer. Who has paid enough lately sees the "payer" lists.
class ItemStoreConfig : public RemoteConfig<ItemStoreConfig> {
public:
    static void Describe(engine::Type<ItemStoreConfig>& type);

    double payer_consumption = 4.99;
    int duration = 14; ///< days
    std::vector<std::string> hints { "iapc_hint_099", "iapc_hint_499", "iapc_hint_999" };
    std::vector<std::string> payer_hints { "iapc_hint_499", "iapc_hint_999", "iapc_hint_1999" };
    std::vector<std::string> hourglasses { "iapc_hourglasses_099", "iapc_hourglasses_499", "iapc_hourglasses_999" };
    std::vector<std::string> payer_hourglasses { "iapc_hourglasses_499", "iapc_hourglasses_999",
        "iapc_hourglasses_1999" };
    std::vector<std::string> battery { "iapc_battery_099", "iapc_battery_499", "iapc_battery_999" };
    std::vector<std::string> payer_battery { "iapc_battery_499", "iapc_battery_999", "iapc_battery_1999" };
    std::vector<std::string> compassList { "iapc_compass_099", "iapc_compass_499", "iapc_compass_999" };
    std::vector<std::string> plyer_compassList { "iapc_compass_499", "iapc_compass_999",
        "iapc_compass_1999" }; ///< spelled like this in the remote values
    std::string subscription = "iap_noads_999";
    bool is_order_by_last_select = false;

    std::string remoteKey() const override { return "zq_item_store_v2"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
