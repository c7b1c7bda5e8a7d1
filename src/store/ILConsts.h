#pragma once

#include <string>

namespace vistoro {

/// What the offers say about prices. Subscriptions go by their ids at the store; another id is an
/// argument failure.
class ILConsts {
public:
    static std::string GetSubsBonusCoinText(); ///< the coins of each day
    /// What those would cost as magnifiers, over the time of the subscription.
    static std::string GetBonusCoinSaveText(const std::string& id);
    /// What so many props would cost.
    static std::string GetMonthRewardDesc(int count, bool isColored);
    static std::string GetSubscriptionProductDescText(
        const std::string& id, const std::string& name); ///< a week's price
    static std::string GetSubscriptionTermsText(const std::string& id, const std::string& price); ///< "4.99 a month"
    /// The price, and how it ends; empty for what the publisher's catalogue lacks.
    static std::string GetSubscriptionPurchaseDescText(const std::string& id);
    static std::string GetRedeemedText(int percent);
};

} // namespace vistoro
