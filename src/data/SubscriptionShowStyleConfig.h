#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// Whether the subscription has a popup.
class SubscriptionShowStyleConfig : public RemoteConfig<SubscriptionShowStyleConfig> {
public:
    static void Describe(engine::Type<SubscriptionShowStyleConfig>& type);

    static bool IsShowSubscriptionPopView();

    int show_style = 0;

    std::string remoteKey() const override { return "zq_subscription_view_show_style"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
