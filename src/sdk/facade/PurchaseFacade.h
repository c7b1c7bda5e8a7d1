#pragma once

#include "engine/types/Callback.h"
#include "sdk/ProductSetting.h"

#include <optional>
#include <string>

namespace Talvo {

/// What the purchase service tells the game.
struct PurchaseCallbacks {
    engine::Event<> OnIAPInitStart;
    engine::Event<bool> OnIAPInitComplete;
    engine::Event<const std::string&> OnPurchaseStart; ///< the product's name
    engine::Event<const std::string&, bool> OnPurchaseEnd; ///< and whether it was bought
    engine::Event<const std::string&, const std::string&> OnPurchaseFailed; ///< and the reason
    engine::Event<bool, const std::string&> OnIAPRestored;
};

/// A product of the catalogue with what the store says of it.
struct ProductInfo {
    ProductSetting Setting;
    std::string Id; ///< at the store
    double Price = 0;
    std::string CurrencyCode = "$"; ///< ISO, as soon as the store has answered
    std::string LocalizedPriceString; ///< as the store writes it
};

/// The store, by the product names of the catalogue.
class PurchaseFacade {
public:
    /// Starts the store. The start-up calls it once the cloud backend has answered; the id is empty before
    /// the player's first login, and `SetIAPUser` brings it later.
    static void InitIAP(const std::string&) { }
    static void SetIAPUser(const std::string&) { }

    /// Whether the store has answered. Until then nothing can be bought.
    static bool IsIAPReady();
    static void Purchase(const std::string& productName, const std::string& category = {});
    static void Restore(engine::Callback<void(bool, const std::string&)> callback = {});

    static std::optional<ProductInfo> GetProductInfo(const std::string& productName);
    static std::optional<ProductInfo> GetProductInfoById(const std::string& storeId);
    static bool IsProductHasReceipt(const std::string& productName); ///< it is owned
    static std::string TryGetCurrentProductId(); ///< what is being bought; empty: nothing
};

} // namespace Talvo
