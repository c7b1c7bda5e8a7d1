#include "services/TalvoSDKService.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/ILUtil.h"
#include "core/TipView.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Money.h"
#include "engine/text/ReadingOrder.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Format.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSettings.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "services/AdEvents.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"

#include <algorithm>
#include <utility>

namespace vistoro {

using Talvo::TalvoSDK;

namespace {

constexpr float RefetchDelay = 5; // seconds

/// Preference, in seconds since 1970: subscribers keep what they have paid for while the store can't be asked.
constexpr const char* SubscribedUntil = "subscribedUntil";

/// The place that the next purchase is booked under.
struct PurchaseCategory {
    std::string name = engine::EnumName(IAPCategory::none);
};

const char* Text(bool flag)
{
    return flag ? "True" : "False";
}

} // namespace

void TalvoSDKService::InitService(engine::Action onFirebaseReady, bool isNoAD)
{
    if (_initService) {
        return;
    }
    _initService = true;
    _onFirebaseReady = std::move(onFirebaseReady);
    _isSubscribed = engine::Preferences::GetInt64(SubscribedUntil) > std::int64_t(engine::Calendar::UnixSeconds());

    EventMgr::Instance().AddListener<ScreenChange>({ this, &TalvoSDKService::OnScreenChange });
    TalvoSDK::CallbackGroups& callbacks = TalvoSDK::Callbacks();
    callbacks.App.OnAppPaused.Add({ this, &TalvoSDKService::OnAppPaused });
    callbacks.App.OnAppQuit.Add({ this, &TalvoSDKService::OnAppQuit });
    callbacks.ConsentFlow.OnConsentResult.Add({ this, &TalvoSDKService::OnConsentResult });
    callbacks.ConsentFlow.OnAttResult.Add({ this, &TalvoSDKService::OnAttResult });
    callbacks.SDK.OnFirebaseReady.Add({ this, &TalvoSDKService::OnFirebaseReady });
    callbacks.SDK.OnTalvoServiceReady.Add({ this, &TalvoSDKService::OnTalvoServiceReady });
    callbacks.Ads.OnAdsInitComplete.Add({ this, &TalvoSDKService::OnAdsInitComplete });
    callbacks.Ads.OnBannerADLoaded.Add({ this, &TalvoSDKService::OnBannerADLoaded });
    callbacks.Ads.OnInterstitialADLoaded.Add({ this, &TalvoSDKService::OnInterstitialADLoaded });
    callbacks.Ads.OnInterstitialADFailed.Add({ this, &TalvoSDKService::OnInterstitialADFailed });
    callbacks.Ads.OnRewardedADLoaded.Add({ this, &TalvoSDKService::OnRewardedADLoaded });
    callbacks.Ads.OnRewardADFailed.Add({ this, &TalvoSDKService::OnRewardADFailed });
    callbacks.Remote.OnRemoteFetchComplete.Add({ this, &TalvoSDKService::OnRemoteFetchComplete });
    callbacks.IAP.OnIAPInitComplete.Add({ this, &TalvoSDKService::OnIAPInitComplete });
    callbacks.IAP.OnPurchaseEnd.Add({ this, &TalvoSDKService::OnPurchaseEnd });

    Talvo::Analytics::EnableTch02Event(true);
    Talvo::TalvoSDKInitConfig config;
    config.AutoRecordFinishedLevels = true;
    config.IsBuyNoAds = isNoAD;
    config.BannerBackgroundColor = "#ffffffff";
    config.CustomServiceKey = "zq_talvo_services";
    config.DefaultRemoteData = FirebaseUtil::InitDefaultParams();
    TalvoSDK::Init(std::move(config));
}

void TalvoSDKService::OnScreenChange(const ScreenChange& event)
{
    Analytics::SetCurrentScreen(event.screenName, event.className);
}

void TalvoSDKService::OnAppPaused(bool isPaused)
{
    GameLog::Log(std::string("[TalvoCallback][OnAppPaused] paused:") + Text(isPaused));
}

void TalvoSDKService::OnAppQuit()
{
    GameLog::Log("[TalvoCallback][OnAppQuit]");
}

void TalvoSDKService::OnFirebaseReady(bool isSuccess)
{
    GameLog::Log(std::string("[TalvoCallback][OnFirebaseReady] success:") + Text(isSuccess));
    if (isSuccess) {
        _onFirebaseReady();
    }
}

void TalvoSDKService::OnTalvoServiceReady()
{
    GameLog::Log("[TalvoCallback][OnTalvoServiceReady]");
}

void TalvoSDKService::OnRemoteFetchComplete(bool isSuccess)
{
    GameLog::Log(std::string("[TalvoCallback][OnRemoteFetchComplete] success:") + Text(isSuccess));
    if (isSuccess) {
        FirebaseUtil::InvokeFetchRemoteSuccess();
    } else {
        CoroutineTools::Instance()->DelayInvoke([] { TalvoSDK::FetchAllRemote(true); }, RefetchDelay);
    }
}

// Buying.

void TalvoSDKService::OnIAPInitComplete(bool isSuccess)
{
    GameLog::Log(std::string("[TalvoCallback][OnIAPInitComplete] success:") + Text(isSuccess));
    if (isSuccess) {
        ReadSubscription();
    } else {
        Analytics::IAPInitializeFailed();
    }
}

void TalvoSDKService::ReadSubscription()
{
    const bool wasSubscribed = std::exchange(_isSubscribed, false);
    std::int64_t until = 0;
    for (const Talvo::ProductSetting& product : Talvo::TalvoSettings::Instance().Products) {
        if (product.Type == Talvo::ProductType::Subscription && TalvoSDK::IsProductHasReceipt(product.ProductName)) {
            _isSubscribed = true;
            until = std::max(until, TalvoSDK::GetProductInfo(product.ProductName)->PaidUntil);
        }
    }
    engine::Preferences::SetInt64(SubscribedUntil, until);
    EventMgr::Instance().Raise(EventSubscriptionRead(_isSubscribed));
    if (_isSubscribed != wasSubscribed) {
        EventMgr::Instance().Raise(UpdateBannerHeightEvent());
    }
}

void TalvoSDKService::BuyProduct(
    const std::string& productName, engine::Callback<void(const std::string&)> success, const std::string& category)
{
    if (!TalvoSDK::TryGetCurrentProductId().empty()) { // a second tap
        return;
    }
    if (!category.empty()) {
        SetIAPCategory(category);
    }
    engine::Preferences::SetText(buyAdvancedMap, "");
    if (!TalvoSDK::GetProductInfo(productName)) { // remote settings may name what isn't sold
        IAPBuyFailTip();
        return;
    }
    Analytics::IAPClick(GetIAPCategory(), productName);
    if (!TalvoSDK::CheckIAPReady()) {
        IAPBuyFailTip();
        return;
    }
    _boughtProduct = productName;
    _onBought = std::move(success);
    TalvoSDK::Purchase(productName, GetIAPCategory());
}

void TalvoSDKService::OnPurchaseEnd(const std::string& productName, bool isSuccess)
{
    if (productName == _boughtProduct) {
        _boughtProduct.clear();
        const auto onBought = std::exchange(_onBought, {});
        if (isSuccess) {
            onBought(productName);
        }
    }
}

void TalvoSDKService::SetIAPCategory(const std::string& category)
{
    GameLog::Log("[IAP] IAPCategory:" + category);
    engine::PerRun<PurchaseCategory>().name = category;
}

void TalvoSDKService::SetIAPCategory(IAPCategory category)
{
    SetIAPCategory(engine::EnumName(category));
}

std::string TalvoSDKService::GetIAPCategory()
{
    return engine::PerRun<PurchaseCategory>().name;
}

void TalvoSDKService::IAPBuySuccessTip()
{
    TipUtil::ShowTip(ILUtil::Translate("iap/buy_success"));
}

void TalvoSDKService::IAPBuyFailTip()
{
    TipUtil::ShowTip(ILUtil::Translate("iap/buy_fail"));
}

void TalvoSDKService::IAPBuyPendingTip()
{
    TipUtil::ShowTip(ILUtil::Translate("iap/buy_pending"));
}

// Prices.

std::string TalvoSDKService::GetProductCurrencyCode(const std::string& productName)
{
    const auto info = TalvoSDK::GetProductInfo(productName);
    return info ? info->CurrencyCode : "USD";
}

std::string TalvoSDKService::GetProductPriceString(const std::string& productName)
{
    const auto info = TalvoSDK::GetProductInfo(productName);
    return info ? engine::ToDrawingOrder(info->LocalizedPriceString) : "$0";
}

double TalvoSDKService::GetProductPrice(const std::string& productName)
{
    const auto info = TalvoSDK::GetProductInfo(productName);
    return info ? info->Price : 0;
}

std::string TalvoSDKService::FormatPriceLocalized(float price, const std::string& productName)
{
    const auto info = TalvoSDK::GetProductInfo(productName);
    if (!info || !TalvoSDK::IsIAPReady()) {
        return engine::Format("US${:.2f}", price);
    }
    std::optional<std::string> number = engine::Money::Write(price, info->CurrencyCode);
    if (!number) {
        GameLog::Log("Not Found Right Currency Code :" + info->CurrencyCode);
        number = engine::Money::Write(price, "USD");
    }
    GameLog::Log("[IAPManager] replacement:" + *number + " store:" + info->LocalizedPriceString);
    const std::string rightPrice = engine::Money::ReplaceNumber(info->LocalizedPriceString, *number);
    GameLog::Log("[IAPManager] right_price:" + rightPrice);
    return engine::ToDrawingOrder(rightPrice);
}

// Ads.

void TalvoSDKService::OnConsentResult(int statusCode)
{
    GameLog::Log("[TalvoCallback][OnConsentResult] statusCode:" + std::to_string(statusCode));
}

void TalvoSDKService::OnAttResult(int authorizationTrackingStatus)
{
    GameLog::Log(
        "[TalvoCallback][OnAttResult] authorizationTrackingStatus:" + std::to_string(authorizationTrackingStatus));
}

void TalvoSDKService::OnAdsInitComplete()
{
    GameLog::Log("[TalvoCallback][OnAdsInitComplete]");
}

void TalvoSDKService::OnBannerADLoaded()
{
    TalvoSDK::Callbacks().Ads.OnBannerADLoaded.Remove({ this, &TalvoSDKService::OnBannerADLoaded });
    GameLog::Log("[TalvoCallback][OnBannerADLoaded]"); // they come every few seconds; `BannerManager` shows the first
}

void TalvoSDKService::OnInterstitialADLoaded()
{
    GameLog::Log("[TalvoCallback][OnInterstitialADLoaded]");
    isInterstitialLoadedAD = true;
    TellOfLoadedAds();
}

void TalvoSDKService::OnInterstitialADFailed()
{
    GameLog::Log("[TalvoCallback][OnInterstitialADFailed]");
}

void TalvoSDKService::OnRewardedADLoaded()
{
    GameLog::Log("[TalvoCallback][OnRewardedADLoaded]");
    isRewardedLoadedAD = true;
    TellOfLoadedAds();
}

void TalvoSDKService::OnRewardADFailed()
{
    GameLog::Log("[TalvoCallback][OnRewardADFailed]");
}

void TalvoSDKService::TellOfLoadedAds() const
{
    if (isInterstitialLoadedAD && isRewardedLoadedAD) {
        EventMgr::Instance().Raise(OnInterstitialAndRewardedADLoaded());
    }
}

} // namespace vistoro
