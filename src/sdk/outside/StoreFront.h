#pragma once

#include "sdk/ProductSetting.h"

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <vector>

namespace Talvo {

/// A product as the store knows it.
struct StoreProduct {
    std::string id;
    ProductType type = ProductType::Consumable;
    bool isAvailable = false; ///< can be bought now
    bool hasFreeTrial = false; ///< this buyer would get its free days, having had none on any device
    double price = 0;
    std::string priceText; ///< "4,99 €"
    std::string currencyCode; ///< ISO
    std::string receipt; ///< of what is owned and has not run out; empty otherwise
    std::int64_t paidUntil = 0; ///< seconds since 1970, of a running subscription
};

/// What we need of a store: it shows its own dialogs and takes the money. Everything is answered
/// on the main thread, in a later frame, and perhaps days later. Nobody but `Current` knows which
/// store is in place.
///
/// A purchase is delivered until it is confirmed, at every start anew: the game confirms only
/// what it has granted and saved.
class StoreFront {
public:
    struct Purchase {
        std::string productId;
        std::string transactionId; ///< the same at every delivery
        std::string receipt;
        std::string category; ///< as it was given to `Buy`
        bool isRestored = false; ///< confirmed before, and owned for good
    };
    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void OnInitialized() = 0;
        virtual void OnInitializeFailed(const std::string& reason, const std::string& message) = 0;
        /// True: granted and safely kept; the store may forget it. False: deliver it again.
        virtual bool ProcessPurchase(const Purchase& purchase) = 0;
        /// The reason is a `BuyFail_...` of `PurchaseFacade`: `BuyFail_Pending` while it may still succeed, and
        /// `BuyFail_DuplicateTransaction` for what is owned already, which is then restored. After any other one the
        /// player reads that nothing was bought.
        virtual void OnPurchaseFailed(const std::string& productId, const std::string& reason) = 0;
    };

    static StoreFront& Current();
    virtual ~StoreFront() = default;

    /// The listener must outlive the run.
    virtual void Start(std::span<const ProductSetting> catalogue, Listener& listener) = 0;
    virtual std::vector<StoreProduct> Products() const = 0; ///< empty until it has answered
    /// Ends with `ProcessPurchase` or `OnPurchaseFailed`; meanwhile nothing else is delivered. The
    /// store keeps the category with the purchase, up to 64 letters.
    virtual void Buy(const std::string& productId, const std::string& category) = 0;
    /// Whether a purchase is on its way: it waits for approval, perhaps for days, or for the game to take it. One
    /// that is never approved is forgotten. An empty category: of whatever place.
    virtual bool IsPending(const std::string& productId, const std::string& category) const = 0;
    /// Delivers again what is owned, then answers.
    virtual void Restore(std::function<void(bool isSuccess, const std::string& message)> answer) = 0;
    /// The buyer's id with the publisher, for the store's own checks against fraud.
    virtual void SetAccount(const std::string& uid) = 0;
};

} // namespace Talvo
