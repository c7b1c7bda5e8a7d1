#pragma once

#include "engine/app/GuardedEvent.h"
#include "sdk/ProductSetting.h"

#include <functional>
#include <optional>
#include <string>

namespace Talvo {

/// What the purchase service tells the game.
struct PurchaseCallbacks {
    engine::GuardedEvent<> OnIAPInitStart;
    engine::GuardedEvent<bool> OnIAPInitComplete;
    engine::GuardedEvent<const std::string&> OnPurchaseStart; ///< the product's name
    engine::GuardedEvent<const std::string&, bool> OnPurchaseEnd; ///< and whether it was bought
    engine::GuardedEvent<const std::string&, const std::string&> OnPurchaseFailed; ///< and the reason
    engine::GuardedEvent<bool, const std::string&> OnIAPRestored;
};

/// A product of the catalogue with what the store says of it.
struct ProductInfo {
    const std::string& Name() const { return Setting.ProductName; }
    const std::string& Category() const { return Setting.Category; }
    bool IsFree() const { return Setting.IsFree; }
    /// "subscription" or "product"
    const char* Type() const { return Setting.Type == ProductType::Subscription ? "subscription" : "product"; }

    ProductSetting Setting;
    std::string Id; ///< at the store
    double Price = 0;
    std::string CurrencyCode = "$"; ///< ISO, as soon as the store has answered
    std::string LocalizedPriceString; ///< as the store writes it
    std::int64_t PaidUntil = 0; ///< seconds since 1970, of a running subscription
    bool HasFreeTrial = false; ///< the store would give this buyer its free days
};

/// Something that was paid for. The store brings it until the game has it safe on disk, so the
/// same one may come several times.
struct PaidProduct {
    ProductInfo product;
    std::string transactionId; ///< the same every time
    std::string receipt;
    std::string category; ///< the place in the game where it was bought
    bool isRestored = false; ///< the game has had it before: of what is owned for good
};

/// The store, by the product names of the catalogue. One purchase runs at a time, and each ends
/// with one `OnPurchaseEnd`.
class PurchaseFacade {
public:
    /// Gives out what was paid for, before anyone hears of the purchase. True: it is on disk, and the
    /// store may forget it; false: it comes again.
    using Granter = std::function<bool(const PaidProduct& paid)>;
    static void SetGranter(Granter granter);

    /// Starts the store, which answers with `OnIAPInitComplete`. The start-up calls it once the cloud backend
    /// has answered; the id is empty before the player's first login, and `SetIAPUser` brings it later.
    static void InitIAP(const std::string& uid);
    static void SetIAPUser(const std::string& uid);
    /// Whether the store has answered. Until then nothing can be bought.
    static bool IsIAPReady();
    static bool CheckIAPReady(); ///< the same, with a line in the log when it has not

    /// Told the product's name and whether it was bought; then also what arrives later, until somebody buys again.
    /// Nothing happens, and nobody is told, while the store isn't ready or another purchase runs.
    using PurchaseEnd = engine::Callback<void(const std::string&, bool)>;
    static void Purchase(const std::string& productName, const std::string& category = {}, PurchaseEnd callback = {});
    static void Purchase(const std::string& productName, PurchaseEnd callback)
    {
        Purchase(productName, {}, std::move(callback));
    }
    /// False: it can't begin.
    static bool PurchaseById(const std::string& storeId, const std::string& category = {}, PurchaseEnd callback = {});
    /// The callback hears of this result and of all later ones.
    static void Restore(engine::Callback<void(bool, const std::string&)> callback = {});

    static std::optional<ProductInfo> GetProductInfo(const std::string& productName);
    static std::optional<ProductInfo> GetProductInfoById(const std::string& storeId);
    static std::optional<ProductSetting> GetProductSetting(const std::string& productName);
    static std::optional<ProductSetting> GetProductSettingById(const std::string& storeId);
    static std::string GetProductLocalizedPriceString(const std::string& productName); ///< "Loading" of an unknown one
    static std::string TryGetFirstProductId(); ///< at the store; empty: nothing is sold
    static bool IsProductHasReceipt(const std::string& productName); ///< it is owned
    /// It waits for approval, perhaps for days, or until the game has it. Not while the player is still buying it.
    /// With a category: what was bought under it.
    static bool IsPurchasePending(const std::string& productName, const std::string& category = {});
    static std::string TryGetCurrentProductId(); ///< what is being bought; empty: nothing

    // Why a purchase failed.
    static constexpr const char* BuyFail_PurchasingUnavailable = "PurchasingUnavailable";
    static constexpr const char* BuyFail_Pending = "ExistingPurchasePending"; ///< it may still succeed
    static constexpr const char* BuyFail_ProductUnavailable = "ProductUnavailable";
    static constexpr const char* BuyFail_SignatureInvalid = "SignatureInvalid";
    static constexpr const char* BuyFail_UserCancelled = "UserCancelled";
    static constexpr const char* BuyFail_PaymentDeclined = "PaymentDeclined";
    static constexpr const char* BuyFail_DuplicateTransaction = "DuplicateTransaction";
    static constexpr const char* BuyFail_Unknown = "Unknown";
};

} // namespace Talvo
