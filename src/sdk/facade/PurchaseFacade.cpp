#include "sdk/facade/PurchaseFacade.h"

#include "engine/app/Log.h"
#include "sdk/TalvoIAP.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSettings.h"

namespace Talvo {

void PurchaseFacade::SetGranter(Granter granter)
{
    TalvoIAP::Instance().granter = std::move(granter);
}

void PurchaseFacade::InitIAP(const std::string& uid)
{
    TalvoIAP::Instance().Init(uid);
}

void PurchaseFacade::SetIAPUser(const std::string& uid)
{
    StoreFront::Current().SetAccount(uid);
}

bool PurchaseFacade::IsIAPReady()
{
    return TalvoIAP::Instance().IsReady();
}

bool PurchaseFacade::CheckIAPReady()
{
    if (!IsIAPReady()) {
        engine::Log::Warning("IAP is not ready, call <TalvoSDK.InitIAP> first.");
    }
    return IsIAPReady();
}

void PurchaseFacade::Purchase(const std::string& productName, const std::string& category, PurchaseEnd callback)
{
    if (CheckIAPReady()) {
        TalvoIAP::Instance().Buy(productName, category, std::move(callback));
    }
}

bool PurchaseFacade::PurchaseById(const std::string& storeId, const std::string& category, PurchaseEnd callback)
{
    const std::optional<ProductSetting> product = GetProductSettingById(storeId);
    if (!product || !CheckIAPReady() || !TryGetCurrentProductId().empty()) {
        return false;
    }
    TalvoIAP::Instance().Buy(product->ProductName, category, std::move(callback));
    return true;
}

void PurchaseFacade::Restore(engine::Callback<void(bool, const std::string&)> callback)
{
    if (callback) {
        TalvoSDK::Callbacks().IAP.OnIAPRestored.Add(std::move(callback));
    }
    if (CheckIAPReady()) {
        TalvoIAP::Instance().Restore();
    }
}

std::optional<ProductInfo> PurchaseFacade::GetProductInfo(const std::string& productName)
{
    return TalvoIAP::Instance().GetInfo(productName);
}
std::optional<ProductInfo> PurchaseFacade::GetProductInfoById(const std::string& storeId)
{
    return TalvoIAP::Instance().GetInfoById(storeId);
}
std::optional<ProductSetting> PurchaseFacade::GetProductSetting(const std::string& productName)
{
    const std::optional<ProductInfo> info = GetProductInfo(productName);
    return info ? std::optional(info->Setting) : std::nullopt;
}
std::optional<ProductSetting> PurchaseFacade::GetProductSettingById(const std::string& storeId)
{
    const std::optional<ProductInfo> info = GetProductInfoById(storeId);
    return info ? std::optional(info->Setting) : std::nullopt;
}
std::string PurchaseFacade::GetProductLocalizedPriceString(const std::string& productName)
{
    return TalvoIAP::Instance().GetLocalizedPriceString(productName);
}
std::string PurchaseFacade::TryGetFirstProductId()
{
    const std::vector<ProductSetting>& products = TalvoSettings::Instance().Products;
    return products.empty() ? std::string() : products.front().ProductId();
}
bool PurchaseFacade::IsProductHasReceipt(const std::string& productName)
{
    return TalvoIAP::Instance().IsProductHasReceipt(productName);
}
bool PurchaseFacade::IsPurchasePending(const std::string& productName, const std::string& category)
{
    return TalvoIAP::Instance().IsPending(productName, category);
}
std::string PurchaseFacade::TryGetCurrentProductId()
{
    return TalvoIAP::Instance().CurrentBuyingProductId();
}

} // namespace Talvo
