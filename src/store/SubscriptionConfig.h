#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// What subscribers get, and what is offered to others.
class SubscriptionConfig : public RemoteConfig<SubscriptionConfig> {
public:
    static void Describe(engine::Type<SubscriptionConfig>& type);

    std::string default_select_sub_prod = "iap_subscription_1499";
    std::string no_ad_default_select_prod = "iap_noads_999";
    std::string pop_window_sub_prod = "iap_subscription_1499";
    bool is_main_jump_subscription = true; ///< the home screen's no-ads button opens the offer
    bool is_show_sub_pop_window = true;
    int discount = 80; ///< percent of coin prices that subscribers pay
    int daily_bonus = 100; ///< coins
    std::vector<std::string> popup_prod_list { "iap_subscription_1499", "iap_subscription_499", "iap_subscription_9999",
        "iap_noads_999" };

    std::string remoteKey() const override { return "zq_subscription_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
