#pragma once

#include <string>

namespace engine {
template <class T> class Type;
}

namespace Talvo {

enum class ProductType { Consumable = 0, NonConsumable = 1, Subscription = 2 };

/// One entry of the catalogue of things that the store sells.
struct ProductSetting {
    static void Describe(engine::Type<ProductSetting>& type);
    const std::string& ProductId() const { return GooglePlayProductId; }

    std::string ProductName; ///< what the game calls it
    ProductType Type = ProductType::Consumable;
    std::string GooglePlayProductId;
    std::string AppStoreProductId;
    std::string Category = "Store"; ///< for analytics
    bool IsFree = false;
    double Price = 0; ///< used when the store names none
};

} // namespace Talvo
