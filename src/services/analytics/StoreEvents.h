#pragma once

#include "services/analytics/EventLog.h"
#include "services/analytics/LevelPlace.h"

namespace vistoro {

/// What is offered, bought, earned and spent. Its views tell under which category they stand, see
/// `TalvoSDKService::SetIAPCategory`.
class StoreEvents : public EventLog {
public:
    static void IAPImp(); ///< something is offered
    static void IAPClose();
    static void IAPClick(const std::string& category, const std::string& product);
    static void IAPInitializeFailed(); ///< the store can't be reached
    /// The subscription offer: where it was opened, and what it recommends ("week", "month", "year", "no_ad").
    static void IAPSubscriptionImp(const std::string& category, const std::string& product);
    static void IAPSubscriptionClose(const std::string& category);
    static void NoAdsPopupClose(const LevelPlace& place);
    /// The first prop store; `hasLargest`: with the largest pack.
    static void ItemStorePopupImg(PropsType prop, bool hasLargest);

    // Props.

    /// `product`: the store's id of what was bought.
    static void PropGet(
        PropsType prop, PropSource source, int count, const LevelPlace& place, const std::string& product = {});
    static void PropRadsClk(PropsType prop, const LevelPlace& place); ///< a film for a prop, please

    // Gift packs. Their numbers stand in the player's records.

    static void GiftpackPopupType(const LevelPlace& place, bool isAutoShow);
    /// `buyCount` with this one.
    static void GiftPackGet(const LevelPlace& place, EGifType gifType, int buyCount, const std::string& product,
        EEndMethodPreType endMethodPreType);
    static void GiftPackGetSuccess(const LevelPlace& place); ///< the first of the cheapest ones

    // Coins and props by number.

    static void EarnVirtualCurrency(
        const std::string& currency, int value, const std::string& itemCategory, int balance);
    static void EarnVirtualCurrency(const std::string& currency, int value, const std::string& itemCategory,
        int balance, const std::string& levelName);
    static void SpendVirtualCurrency(const std::string& currency, const std::string& levelName, int value,
        int treasureCount, const std::string& itemCategory, int balance, const std::string& itemName);
};

} // namespace vistoro
