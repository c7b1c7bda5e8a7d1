#pragma once

#include "sdk/facade/PurchaseFacade.h"
#include "sdk/outside/StoreFront.h"

namespace engine {
template <class T> class Type;
}

namespace Talvo {

/// What the purchase service remembers of this player, in the preferences.
struct IAPModel {
    static void Describe(engine::Type<IAPModel>& type);
    static IAPModel Load();
    void Save() const;

    bool isIapUser = false; ///< has paid at least once
    int buyCount = 0; ///< purchases that arrived
};

/// The purchase service behind `PurchaseFacade`: it brings together the catalogue, the store and
/// the game, and tells the analytics.
class TalvoIAP : public StoreFront::Listener {
public:
    static TalvoIAP& Instance();

    void Init(const std::string& uid);
    void Buy(const std::string& productName, const std::string& category, PurchaseFacade::PurchaseEnd onEnd = {});
    void Restore();
    bool IsReady() const { return isReady; }

    std::optional<ProductInfo> GetInfo(const std::string& productName) const;
    std::optional<ProductInfo> GetInfoById(const std::string& storeId) const;
    bool IsProductHasReceipt(const std::string& productName) const;
    bool IsPending(const std::string& productName, const std::string& category) const;
    std::string CurrentBuyingProductId() const { return current ? current->Id : std::string(); }
    const StoreProduct* GetProduct(const std::string& productName) const; ///< null: the store doesn't have it
    double GetProductPrice(const std::string& productName) const; ///< 0 of an unknown one
    std::string GetProductPriceString(const std::string& productName) const; ///< "$0"
    std::string GetLocalizedPriceString(const std::string& productName) const; ///< "Loading"

    int PurchaseCount() const { return model.buyCount; } ///< of this player
    bool IsFirstIAP() const { return PurchaseCount() == 0; }
    void SetIsIAPUser(bool isOne); ///< analytics hears it; who has paid once stays a payer here
    void ClearData(); ///< nothing was ever bought

    PurchaseFacade::Granter granter;

    void OnInitialized() override;
    void OnInitializeFailed(const std::string& reason, const std::string& message) override;
    bool ProcessPurchase(const StoreFront::Purchase& purchase) override;
    void OnPurchaseFailed(const std::string& productId, const std::string& reason) override;

private:
    ProductInfo InfoOf(const ProductSetting& setting) const;
    const StoreProduct* AtStore(const std::string& storeId) const; ///< null until it has answered
    void Book(const StoreFront::Purchase& purchase, const ProductInfo& info, bool isAsked);
    void End(const std::string& productName, bool isSuccess);

    IAPModel model = IAPModel::Load();
    PurchaseFacade::PurchaseEnd onPurchaseEnd; // of who bought last
    std::vector<StoreProduct> products; // as of the last answer
    std::optional<ProductInfo> current; // being bought
    std::string category;
    bool isReady = false;
};

} // namespace Talvo
