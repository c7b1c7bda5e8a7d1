#pragma once

#include "data/BonusItem.h"
#include "engine/assets/DataAsset.h"
#include "sdk/ProductSetting.h"

#include <vector>

namespace engine {
class Sprite;
}

namespace vistoro {

/// Something for sale, as the stores show it.
struct IAPProduct {
    static void Describe(engine::Type<IAPProduct>& type);
    const std::string& GetProductID() const { return androidID; }

    std::string name; ///< by which the game buys it
    std::string androidID, iosID;
    Talvo::ProductType type = Talvo::ProductType::Consumable;
    double price = 0; ///< US dollars; what the store asks is in `TalvoSDKService`
    engine::Ref<engine::Sprite> itemIcon;
    std::vector<BonusItem> bonus; ///< what it gives; never empty, only the first is shown
};

/// All that is for sale. The content tool makes it of assets/products.json, together with the
/// publisher's own list.
class IAPConfig : public engine::DataAsset {
public:
    static void Describe(engine::Type<IAPConfig>& type);
    static engine::Ref<IAPConfig> Instance(); ///< loaded on first use, and kept

    std::vector<IAPProduct> Products;

    // Null when there is none.
    const IAPProduct* GetProductByName(const std::string& name) const;
    const IAPProduct* GetProductByID(const std::string& storeId) const;
    const IAPProduct* GetRemoveADProduct() const;
};

} // namespace vistoro
