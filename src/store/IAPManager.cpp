#include "store/IAPManager.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/ILUtil.h"
#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "data/FireStorePlayerData.h"
#include "data/GameGlobalData.h"
#include "data/InterstitialConfig.h"
#include "data/LocalData.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/PlayerIAPPayData.h"
#include "engine/app/App.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "sdk/TalvoSDK.h"
#include "services/Analytics.h"
#include "services/IAPDefine.h"
#include "services/TalvoSDKService.h"
#include "store/ADExtension.h"
#include "store/GigBagManager.h"
#include "store/IAPLoadingView.h"
#include "store/PlayerSubscriptionData.h"

#include <array>
#include <string_view>

namespace vistoro {

using Talvo::ProductType;
using Talvo::TalvoSDK;

namespace {

struct PropsForPrice {
    std::string_view tag; // the price as the names of products write it
    int count, compasses;
};
constexpr std::array<PropsForPrice, 6> Ladder { { { "099", 2, 1 }, { "499", 10, 5 }, { "999", 20, 10 },
    { "1999", 40, 20 }, { "4999", 100, 50 }, { "9999", 200, 100 } } };

constexpr std::pair<std::string_view, PropsType> PropNames[] = { { "iapc_hint_", PropsType::Magnifier },
    { "iapc_hourglasses_", PropsType::Hourglasses }, { "iapc_battery_", PropsType::Battery },
    { "iapc_compass_", PropsType::Compass } };

/// The premium map that a purchase was made for. The store keeps its category, so it is known however
/// late the purchase arrives; the preference names the one that was asked for last.
std::string MapOf(const Talvo::PaidProduct& paid)
{
    const std::string_view prefix = TalvoSDKService::PremiumMapCategory;
    return paid.category.starts_with(prefix) ? paid.category.substr(prefix.size())
                                             : engine::Preferences::GetText(TalvoSDKService::buyAdvancedMap);
}

const char* Text(bool flag)
{
    return flag ? "True" : "False";
}

} // namespace

void IAPManager::Init()
{
    TalvoSDK::SetGranter([this](const Paid& paid) { return Grant(paid); });
    Talvo::PurchaseCallbacks& callbacks = TalvoSDK::Callbacks().IAP;
    callbacks.OnIAPInitStart.Add({ this, &IAPManager::OnIAPInitStart });
    callbacks.OnPurchaseStart.Add({ this, &IAPManager::OnPurchaseStart });
    callbacks.OnPurchaseEnd.Add({ this, &IAPManager::OnPurchaseEnd });
    callbacks.OnPurchaseFailed.Add({ this, &IAPManager::OnPurchaseFailed });
    callbacks.OnIAPRestored.Add({ this, &IAPManager::OnIAPRestored });
}

std::optional<BonusItem> IAPManager::GetBonusByProduct(const std::string& productName)
{
    const std::string tag = productName.substr(productName.rfind('_') + 1);
    for (const auto& [part, prop] : PropNames) {
        if (productName.find(part) != std::string::npos) {
            const auto step =
                std::find_if(Ladder.begin(), Ladder.end(), [&](const auto& one) { return one.tag == tag; });
            const int count = step == Ladder.end() ? 0 : prop == PropsType::Compass ? step->compasses : step->count;
            return BonusItem(prop, count);
        }
    }
    return {};
}

// Granting.

bool IAPManager::Grant(const Paid& paid)
{
    const ProductType type = paid.product.Setting.Type;
    if (paid.isRestored) { // no new payment; what is owned for good comes back in `OnIAPRestored`
        if (type == ProductType::Subscription) {
            Subscribe(paid);
        }
        return true;
    }
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    // Of the two records one may be damaged. The payments are the later one: what they know has been given.
    const auto payments = NativeDataManager::GetNativeData<PlayerIAPPayData>();
    const bool isBooked = payments->Knows(paid.transactionId);
    const bool isNew = !isBooked && !player.playerData->GrantedPurchases.Contains(paid.transactionId);
    const bool isSafe = player.SaveTogether([&](PlayerData& data) {
        if (isNew) {
            player.AddPlayerPayMoney(paid.product.Price);
            Give(paid);
            player.AddGrantedPurchase(paid.transactionId);
            if (!data.IsPayer) {
                player.SetPlayerIsPayer(true);
            }
        }
    });
    // A game that was killed after the save is told of the purchase once more, and tells the rest now.
    if (!isBooked && player.playerData->GrantedPurchases.Contains(paid.transactionId)) {
        hasArrived = true;
        engine::App::Guard([&] { TellOthers(paid); });
        engine::Files::FinishWriting(payments->FilePath());
    }
    return isSafe;
}

void IAPManager::Give(const Paid& paid)
{
    switch (paid.product.Setting.Type) {
    case ProductType::Consumable:
        return GiveConsumable(paid);
    case ProductType::NonConsumable:
        RemoveAds();
        if (InterstitialConfig::IsRemoveBanner()) {
            ADExtension::DestroyBanner();
        }
        return;
    case ProductType::Subscription:
        return Subscribe(paid);
    }
}

void IAPManager::GiveConsumable(const Paid& paid)
{
    const std::string& name = paid.product.Setting.ProductName;
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    if (const std::optional<BonusItem> bonus = GetBonusByProduct(name)) {
        player.GetBonus(*bonus, PlayerDataMgr::GetItemType::iap_buy, "iap", false);
        return;
    }
    if (GigBagManager::AddItemCount(name)) {
        return;
    }
    const std::string map = MapOf(paid);
    if (map.empty()) {
        throw engine::InvalidOperation("Nobody knows what " + name + " gives");
    }
    player.AddAdvancedMap(map);
    engine::Preferences::SetText(TalvoSDKService::buyAdvancedMap, "");
}

void IAPManager::Subscribe(const Paid& paid)
{
    const std::string& id = paid.product.Id;
    NativeDataManager::GetNativeData<PlayerSubscriptionData>()->SetSubscriptionData(id, paid.receipt, "");
    const std::string kind = IAPDefine::GetSubscriptionItemName(id);
    Analytics::SetUserProperty(Analytics::PropertySubscriptionUser, kind.empty() ? "false" : kind);
    PlayerDataMgr::Instance().OnBuySubscription(id, paid.isRestored);
    TalvoSDKService::Instance().ReadSubscription();
}

void IAPManager::RemoveAds()
{
    PlayerDataMgr::Instance().SetIsNoAD(true);
    EventMgr::Instance().Raise(UpdateBannerHeightEvent());
}

void IAPManager::TellOthers(const Paid& paid)
{
    GigBagManager::OnBagBuy(paid.product.Setting.ProductName, paid.transactionId);
    EventMgr::Instance().Raise(EventIAPSuccess(paid.product.Setting));
    FireStorePlayerData::UploadAllPlayerData();
    GameGlobalData::LocalData().UpdatePayTimestamp();
    NativeDataManager::GetNativeData<PlayerIAPPayData>()->RecordPlayerPay(paid.product.Setting, paid.transactionId);
}

// What the player sees of it.

void IAPManager::OnIAPInitStart()
{
    GameLog::Log("[TalvoCallback][OnIAPInitStart]");
    NativeDataManager::GetNativeData<PlayerSubscriptionData>();
}

void IAPManager::OnPurchaseStart(const std::string& productName)
{
    GameLog::Log("[TalvoCallback][OnPurchaseStart] productName:" + productName);
    isAwaited = true;
    ViewMgr::Instance()->ShowView<IAPLoadingView>();
}

void IAPManager::OnPurchaseEnd(const std::string& productName, bool isSuccess)
{
    GameLog::Log(
        engine::Format("[TalvoCallback][OnPurchaseEnd] productName:{}, success:{}", productName, Text(isSuccess)));
    ViewMgr::Instance()->TryCloseView<IAPLoadingView>();
    const bool isSeen = std::exchange(isAwaited, false);
    if (isSuccess && std::exchange(hasArrived, false) && !isSeen) { // a late delivery, for which no screen says thanks
        TalvoSDKService::IAPBuySuccessTip();
    }
}

void IAPManager::OnPurchaseFailed(const std::string& productName, const std::string& reason)
{
    GameLog::Log("[TalvoCallback][OnPurchaseFailed] productName:" + productName + ", reason:" + reason);
    // Premium maps share a product, so another one may be what waits for approval.
    const std::string category = TalvoSDKService::GetIAPCategory();
    const bool isOther = category.starts_with(TalvoSDKService::PremiumMapCategory)
        && !TalvoSDK::IsPurchasePending(productName, category);
    if (reason == TalvoSDK::BuyFail_DuplicateTransaction) { // owned already, and about to be restored
        TalvoSDKService::IAPBuySuccessTip();
    } else if (reason == TalvoSDK::BuyFail_Pending && !isOther) {
        TalvoSDKService::IAPBuyPendingTip();
    } else {
        TalvoSDKService::IAPBuyFailTip();
    }
}

void IAPManager::OnIAPRestored(bool isSuccess, const std::string& message)
{
    GameLog::Log(engine::Format("[TalvoCallback][OnIAPRestored] success:{}, msg:{}", Text(isSuccess), message));
    if (!PlayerDataMgr::Instance().IsNoAD() && isSuccess
        && TalvoSDK::IsProductHasReceipt(IAPDefine::GetRemoveADName())) {
        RemoveAds();
        TipUtil::ShowTip(ILUtil::Translate("restore_success"));
    }
}

} // namespace vistoro
