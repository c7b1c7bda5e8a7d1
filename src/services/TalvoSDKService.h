#pragma once

#include "core/Singleton.h"
#include "engine/async/Task.h"
#include "engine/types/Callback.h"
#include "services/IAPCategory.h"

#include <string>

namespace vistoro {

struct ScreenChange;

/// The game's bridge to the publisher's SDK: starts it with the game's options and
/// listens to what it reports. A failed fetch of the remote configuration is
/// repeated every five seconds until one succeeds.
class TalvoSDKService : public Singleton<TalvoSDKService>, public engine::Tracked {
public:
    /// Starts the SDK; later calls do nothing. The action runs when the cloud backend
    /// is ready, and never when it can't be used. `isNoAD`: the player has bought off the ads.
    void InitService(engine::Action onFirebaseReady, bool isNoAD = false);

    /// Whether the store knows of a running subscription.
    bool IsSubscribed() const { return _isSubscribed; }
    void ReadSubscription(); ///< asks again, and tells everyone

    // Buying. What a purchase gives is granted before its success action runs.

    /// Before the name of a premium map, as the category of its purchase.
    static constexpr const char* PremiumMapCategory = "premiummap_";
    /// Preference: the premium map that is being bought. `BuyProduct` clears it.
    static constexpr const char* buyAdvancedMap = "buyAdvancedMap";

    /// `success` gets the product's name, whatever has become of the screen. An empty category keeps the one that the
    /// last store view has set.
    void BuyProduct(const std::string& productName, engine::Callback<void(const std::string&)> success = {},
        const std::string& category = {});
    static void SetIAPCategory(const std::string& category);
    static void SetIAPCategory(IAPCategory category);
    static std::string GetIAPCategory();
    static void IAPBuySuccessTip();
    static void IAPBuyFailTip();
    static void IAPBuyPendingTip(); ///< it waits for approval

    // Prices, by product name. Their texts are ready for a label.

    static std::string GetProductCurrencyCode(const std::string& productName); ///< ISO; "USD" for an unknown one
    static std::string GetProductPriceString(const std::string& productName); ///< as the store writes it
    static double GetProductPrice(const std::string& productName);
    /// A price in the style in which the store writes the product's own.
    static std::string FormatPriceLocalized(float price, const std::string& productName);

private:
    void OnScreenChange(const ScreenChange& event);
    void OnAppPaused(bool isPaused);
    void OnAppQuit();
    void OnFirebaseReady(bool isSuccess);
    void OnTalvoServiceReady();
    void OnRemoteFetchComplete(bool isSuccess);
    void OnConsentResult(int statusCode);
    void OnAttResult(int authorizationTrackingStatus);
    void OnAdsInitComplete();
    void OnBannerADLoaded();
    void OnInterstitialADLoaded();
    void OnInterstitialADFailed();
    void OnRewardedADLoaded();
    void OnRewardADFailed();
    void TellOfLoadedAds() const;

    void OnIAPInitComplete(bool isSuccess);
    void OnPurchaseEnd(const std::string& productName, bool isSuccess);

    engine::Action _onFirebaseReady;
    std::string _boughtProduct; // whose end `_onBought` waits for
    engine::Callback<void(const std::string&)> _onBought;
    bool _isSubscribed = false;
    bool _initService = false;
    bool isInterstitialLoadedAD = false, isRewardedLoadedAD = false; // at least once
};

} // namespace vistoro
