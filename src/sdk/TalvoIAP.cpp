#include "sdk/TalvoIAP.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Format.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSDKModel.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/outside/CloudBackend.h"
#include "sdk/runtime/analytics/Analytics.h"

#include <algorithm>

namespace Talvo {

using engine::Log;

namespace {

constexpr const char* ModelKey = "IAPModel";

template <class Condition> const ProductSetting* FindSetting(Condition condition)
{
    const auto& all = TalvoSettings::Instance().Products;
    const auto found = std::find_if(all.begin(), all.end(), condition);
    return found == all.end() ? nullptr : &*found;
}

void Report(const std::string& fault)
{
    Log::Error(fault);
    CloudBackend::Current().RecordException(fault);
}

} // namespace

void IAPModel::Describe(engine::Type<IAPModel>& type)
{
    type.Field("isIapUser", &IAPModel::isIapUser);
    type.Field("buyCount", &IAPModel::buyCount);
}

IAPModel IAPModel::Load()
{
    IAPModel model;
    try {
        if (const std::string text = engine::Preferences::GetText(ModelKey); !text.empty()) {
            engine::FillFromJson(model, text, engine::JsonFlavour::Record);
        }
    } catch (const engine::Failure& failure) {
        Log::Warning(std::string("[IAP] The record of purchases begins anew: ") + failure.what());
    }
    return model;
}

void IAPModel::Save() const
{
    engine::Preferences::SetText(ModelKey, engine::ToJson(*this, engine::JsonFlavour::Record));
}

TalvoIAP& TalvoIAP::Instance()
{
    return engine::PerRun<TalvoIAP>();
}

// Starting.

void TalvoIAP::Init(const std::string& uid)
{
    TalvoSDK::Callbacks().IAP.OnIAPInitStart();
    StoreFront& store = StoreFront::Current();
    store.SetAccount(uid.empty() ? ZPVConfig::ZPV_UID() : uid);
    store.Start(TalvoSettings::Instance().Products, *this);
}

void TalvoIAP::OnInitialized()
{
    Log::Info("[IAP] --- IAP Initialized Success.");
    products = StoreFront::Current().Products();
    isReady = true;
    TalvoSDK::Callbacks().IAP.OnIAPInitComplete(true);
    Restore(); // what was bought elsewhere, or never arrived
}

void TalvoIAP::OnInitializeFailed(const std::string& reason, const std::string& message)
{
    Log::Warning(engine::Format("[IAP] --- IAP Initialized Fail: {}   msg: {}", reason, message));
    TalvoSDK::Callbacks().IAP.OnIAPInitComplete(false);
}

// Products.

const StoreProduct* TalvoIAP::AtStore(const std::string& storeId) const
{
    const auto found = std::find_if(
        products.begin(), products.end(), [&](const StoreProduct& product) { return product.id == storeId; });
    return found == products.end() ? nullptr : &*found;
}

ProductInfo TalvoIAP::InfoOf(const ProductSetting& setting) const
{
    ProductInfo info;
    info.Setting = setting;
    info.Id = setting.GooglePlayProductId;
    info.Price = setting.Price;
    const StoreProduct* product = AtStore(info.Id);
    info.PaidUntil = product != nullptr ? product->paidUntil : 0;
    info.HasFreeTrial = product != nullptr && product->hasFreeTrial;
    if (product != nullptr && !product->currencyCode.empty()) {
        info.Price = product->price;
        info.CurrencyCode = product->currencyCode;
    }
    info.LocalizedPriceString = product != nullptr && !product->priceText.empty()
        ? product->priceText
        : engine::Format("{}{}", info.CurrencyCode, setting.Price);
    return info;
}

std::optional<ProductInfo> TalvoIAP::GetInfo(const std::string& productName) const
{
    const ProductSetting* setting =
        FindSetting([&](const ProductSetting& one) { return one.ProductName == productName; });
    return setting == nullptr ? std::nullopt : std::optional(InfoOf(*setting));
}

std::optional<ProductInfo> TalvoIAP::GetInfoById(const std::string& storeId) const
{
    const ProductSetting* setting =
        FindSetting([&](const ProductSetting& one) { return one.GooglePlayProductId == storeId; });
    return setting == nullptr ? std::nullopt : std::optional(InfoOf(*setting));
}

const StoreProduct* TalvoIAP::GetProduct(const std::string& productName) const
{
    const std::optional<ProductInfo> info = GetInfo(productName);
    return info ? AtStore(info->Id) : nullptr;
}

double TalvoIAP::GetProductPrice(const std::string& productName) const
{
    const std::optional<ProductInfo> info = GetInfo(productName);
    return info ? info->Price : 0;
}
std::string TalvoIAP::GetProductPriceString(const std::string& productName) const
{
    const std::optional<ProductInfo> info = GetInfo(productName);
    return info ? info->LocalizedPriceString : "$0";
}
std::string TalvoIAP::GetLocalizedPriceString(const std::string& productName) const
{
    const std::optional<ProductInfo> info = GetInfo(productName);
    return info ? info->LocalizedPriceString : "Loading";
}

bool TalvoIAP::IsProductHasReceipt(const std::string& productName) const
{
    const StoreProduct* product = GetProduct(productName);
    return product != nullptr && !product->receipt.empty();
}

bool TalvoIAP::IsPending(const std::string& productName, const std::string& from) const
{
    // What is being bought isn't on its way yet, whatever the store calls it: its buyer waits for the end.
    const bool isBeingBought =
        current && current->Setting.ProductName == productName && (from.empty() || from == category);
    const ProductSetting* setting =
        FindSetting([&](const ProductSetting& one) { return one.ProductName == productName; });
    return !isBeingBought && setting != nullptr && StoreFront::Current().IsPending(setting->GooglePlayProductId, from);
}

// Buying.

void TalvoIAP::Buy(const std::string& productName, const std::string& from, PurchaseFacade::PurchaseEnd onEnd)
{
    if (current) { // a second tap: the first purchase goes on
        Log::Info("[IAP] --- " + current->Setting.ProductName + " is being bought already");
        return;
    }
    onPurchaseEnd = std::move(onEnd);
    const std::optional<ProductInfo> info = GetInfo(productName);
    const StoreProduct* product = info ? AtStore(info->Id) : nullptr;
    if (product == nullptr || !product->isAvailable) {
        Log::Warning("[IAP] Can't find product by name: " + productName + ", pay canceled.");
        End(productName, false);
        TalvoSDK::Callbacks().IAP.OnPurchaseFailed(productName, PurchaseFacade::BuyFail_ProductUnavailable);
        return;
    }
    current = info;
    category = from.empty() ? info->Setting.Category : from;
    TalvoSDK::Callbacks().IAP.OnPurchaseStart(productName);
    StoreFront::Current().Buy(info->Id, category);
}

bool TalvoIAP::ProcessPurchase(const StoreFront::Purchase& purchase)
{
    const std::optional<ProductInfo> info = GetInfoById(purchase.productId);
    if (!info) { // the store keeps it for a version of the game that knows it
        Report("[IAP] ---  Purchased end, but can't find ProductInfo with ID: " + purchase.productId);
        return false;
    }
    products = StoreFront::Current().Products(); // it has a receipt now
    const bool isAsked = current && current->Id == purchase.productId;
    bool isKept = false;
    engine::App::Guard([&] {
        isKept = granter
            && granter({ *info, purchase.transactionId, purchase.receipt, purchase.category, purchase.isRestored });
    });
    if (isKept) {
        engine::App::Guard([&] { Book(purchase, *info, isAsked); });
    } else {
        Report("[IAP] --- " + info->Setting.ProductName + " was paid for, but can't be given out yet");
    }
    if (isAsked) {
        current.reset();
    }
    End(info->Setting.ProductName, isKept);
    return isKept;
}

void TalvoIAP::Book(const StoreFront::Purchase& purchase, const ProductInfo& info, bool isAsked)
{
    if (purchase.receipt.empty()) {
        Report("[IAP] ---  Purchased product is null or has no receipt!!");
    }
    TalvoSDKModel& known = TalvoSDKModel::Instance();
    if (known.HasPurchasedProduct(purchase.receipt)) { // brought again
        return;
    }
    known.AddReceipt(purchase.receipt, info.Setting.ProductName, info.Id, purchase.isRestored);
    if (isAsked) { // those that come by themselves have been told
        if (IsFirstIAP()) {
            Analytics::FirstIAP(info.Id, info.Price, info.CurrencyCode);
        }
        Analytics::ProductIAP(info.Id, info.Id, info.Price, info.CurrencyCode);
    }
    ++model.buyCount;
    SetIsIAPUser(true);
}

void TalvoIAP::SetIsIAPUser(bool isOne)
{
    if (isOne) {
        model.isIapUser = true;
        model.Save();
    }
    Analytics::SetIsIapUser(isOne);
}

void TalvoIAP::ClearData()
{
    model = {};
    model.Save();
}

void TalvoIAP::OnPurchaseFailed(const std::string& productId, const std::string& reason)
{
    Analytics::IAPRetFalse(category, productId, reason);
    Log::Info("[IAP] --- OnPurchaseFailed :: failureReason = " + reason);
    const std::optional<ProductInfo> info = GetInfoById(productId);
    // Whatever the store calls it, the player waits for the end of this one.
    const std::string name = info ? info->Setting.ProductName : current ? current->Setting.ProductName : std::string();
    current.reset();
    End(name, false);
    TalvoSDK::Callbacks().IAP.OnPurchaseFailed(name, reason);
    if (reason == PurchaseFacade::BuyFail_DuplicateTransaction) { // bought on another device since the start
        Restore();
    }
}

void TalvoIAP::End(const std::string& productName, bool isSuccess)
{
    Log::Info(engine::Format("[IAP] --- Call OnBuyEnd [{}] :: {}", productName, isSuccess));
    engine::App::Guard([&] { onPurchaseEnd(productName, isSuccess); });
    TalvoSDK::Callbacks().IAP.OnPurchaseEnd(productName, isSuccess);
}

// Restoring.

void TalvoIAP::Restore()
{
    StoreFront::Current().Restore([this](bool isSuccess, const std::string& message) {
        Log::Info(engine::Format("[IAP] --- Restore complete: {}: msg:{}", isSuccess, message));
        products = StoreFront::Current().Products();
        const auto isOwned = [](const StoreProduct& product) { return !product.receipt.empty(); };
        if (isSuccess && std::any_of(products.begin(), products.end(), isOwned)) {
            SetIsIAPUser(true);
        }
        TalvoSDK::Callbacks().IAP.OnIAPRestored(isSuccess, message);
    });
}

} // namespace Talvo
