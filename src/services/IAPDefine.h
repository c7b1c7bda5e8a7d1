#pragma once

#include <string>

namespace vistoro {

/// The products that the code itself knows. Subscriptions were sold under other ids before:
/// their questions take store ids, old and new.
class IAPDefine {
public:
    static std::string GetRemoveADID() { return "zq.a.iap.noads.999"; }
    static std::string GetRemoveADName() { return "iap_noads_999"; }
    static std::string Get099HintProductID() { return "zq.a.iapc.hint.099"; }
    static std::string Get099HintProductName() { return "iapc_hint_099"; }
    static std::string GetWeekSubscriptionID() { return "zq.a.iap.subscription2.499"; }
    static std::string GetMonthSubscriptionID() { return "zq.a.iap.subscription2.1499"; }
    static std::string GetYearSubscriptionID() { return "zq.a.iap.subscription.9999"; }

    static bool IsRemoveADProduct(const std::string& nameOrId);
    static bool IsWeekSubscriptionProduct(const std::string& id);
    static bool IsMonthSubscriptionProduct(const std::string& id);
    static bool IsYearSubscriptionProduct(const std::string& id);
    static std::string GetSubscriptionItemName(const std::string& id); ///< "month", "week", "year" or empty

    static std::string GetStorePlatform() { return "Google Play"; } ///< as purchase texts name it
};

} // namespace vistoro
