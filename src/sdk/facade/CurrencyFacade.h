#pragma once

#include "sdk/runtime/analytics/StandardEvents.h"

#include <string>
#include <vector>

namespace Talvo {

/// What players earn and spend. Each operation knows its `category`, most also the `itemName`, and where
/// the scene is left out, the usual one.
class CurrencyFacade {
public:
    using Names = std::vector<std::string>;

    // Earned.

    static void LogEarnVirtualCurrency(const Currency& currency, const EventData& extra = {});
    static void LogEarnVirtualCurrencyByFirstOpen(Currency currency, const EventData& extra = {});
    static void LogEarnVirtualCurrencyBySellItem(Currency currency, const EventData& extra = {}); ///< of `itemName`
    /// Paid for with another currency.
    static void LogEarnVirtualCurrencyByIGC(
        Currency currency, const std::string& spendCurrencyName, const EventData& extra = {});
    /// One prop for another, unless the value says more.
    static void LogEarnPropByProp(Currency prop, const std::string& otherName, const EventData& extra = {});

    // Money, if there is any, and one of each prop.

    static void LogEarnVirtualCurrencyAndProps(Currency currency, const Names& props = {}, const EventData& extra = {});
    static void LogEarnVirtualCurrencyBySign(Currency currency, const Names& props = {}, const EventData& extra = {});
    static void LogEarnVirtualCurrencyByIAP(Currency currency, const Names& props = {}, const EventData& extra = {});
    static void LogEarnVirtualCurrencyByAds(Currency currency, const Names& props = {}, const EventData& extra = {});
    static void LogEarnVirtualCurrencyByPaidAds(
        Currency currency, const Names& props = {}, const EventData& extra = {});
    static void LogEarnVirtualCurrencyByLevelComplete(
        Currency currency, const Names& props = {}, const EventData& extra = {});
    static void LogEarnVirtualCurrencyByLottery(
        Currency currency, const Names& props = {}, const EventData& extra = {});

    // Spent. Several things bought at once are told one by one, each with the full value.

    static void LogSpendVirtualCurrency(const Currency& currency, const EventData& extra = {});
    static void LogSpendVirtualCurrencyAsBoost(Currency currency, const EventData& extra = {}); ///< on `itemName`
    static void LogSpendVirtualCurrencyWithProp(
        const Currency& currency, const std::string& prop, const EventData& extra = {});
    static void LogSpendVirtualCurrencyWithProps(
        const Currency& currency, const Names& props, const EventData& extra = {});
    static void LogSpendVirtualCurrencyWithBundle(
        const Currency& currency, const std::string& bundle, const EventData& extra = {});
    static void LogSpendVirtualCurrencyWithBundles(
        const Currency& currency, const Names& bundles, const EventData& extra = {});
    static void LogSpendPropWithProp(const Currency& prop, const std::string& otherName,
        const std::string& extraCategory = {}, const EventData& extra = {});
};

} // namespace Talvo
