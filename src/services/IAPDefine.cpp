#include "services/IAPDefine.h"

namespace vistoro {

bool IAPDefine::IsRemoveADProduct(const std::string& nameOrId)
{
    return nameOrId == GetRemoveADID() || nameOrId == GetRemoveADName();
}
bool IAPDefine::IsWeekSubscriptionProduct(const std::string& id)
{
    return id == "zq.a.iap.subscription.499" || id == GetWeekSubscriptionID();
}
bool IAPDefine::IsMonthSubscriptionProduct(const std::string& id)
{
    return id == "zq.a.iap.subscription.1499" || id == GetMonthSubscriptionID();
}
bool IAPDefine::IsYearSubscriptionProduct(const std::string& id)
{
    return id == GetYearSubscriptionID();
}

std::string IAPDefine::GetSubscriptionItemName(const std::string& id)
{
    return IsMonthSubscriptionProduct(id) ? "month"
        : IsWeekSubscriptionProduct(id)   ? "week"
        : IsYearSubscriptionProduct(id)   ? "year"
                                          : "";
}

} // namespace vistoro
