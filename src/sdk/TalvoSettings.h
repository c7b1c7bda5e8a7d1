#pragma once

#include "sdk/AdNetworkSettings.h"
#include "sdk/ProductSetting.h"

#include <span>
#include <vector>

namespace Talvo {

/// The publisher's service that knows the players.
struct ZPVSetting {
    static void Describe(engine::Type<ZPVSetting>& type);
    std::string serviceUrl; ///< empty: there is none, and nobody signs in
    std::string appID;
    int tokenValidTime = 604800; ///< seconds until the access token is renewed
    std::string bundleId, fbAppId, fbClientToken, cdnHost;
    bool usingUUID = false;
};

/// An event that the attribution service counts, under the names it gave it.
struct AdjustEvent {
    static void Describe(engine::Type<AdjustEvent>& type);
    std::string EventName, AndroidToken, IOSToken;
};

struct AnalyticsSetting {
    static void Describe(engine::Type<AnalyticsSetting>& type);
    int levelEndSuccessNum = 50; ///< the last level with an event of its own
    bool enalbeFirebaseAnalytics = true, enalbeFacebookAnalytics = true, enalbeAdjustAnalytics = true;
    std::vector<AdjustEvent> adjustEventList;
};

struct ADSetting {
    static void Describe(engine::Type<ADSetting>& type);
    std::string SDK_KEY;
    std::string Android_Banner_ID, Android_Interstitial_ID, Android_Rewarded_ID;
    std::string IOS_Banner_ID, IOS_Interstitial_ID, IOS_Rewarded_ID;
};

struct AdjustSetting {
    static void Describe(engine::Type<AdjustSetting>& type);
    std::string androidAppToken, iOSAppToken;
};

/// The way into the developers' options: so many taps on the settings' version, then the code.
struct ConsoleSetting {
    static void Describe(engine::Type<ConsoleSetting>& type);
    int DebugMaxCount = 10;
    std::string EntryCode; ///< digits; empty: nobody gets in
};

/// What the publisher sets for this game: names, links, services, the store's catalogue. It
/// ships as "TalvoSettings"; the services configuration replaces parts of it for the run.
struct TalvoSettings {
    static void Describe(engine::Type<TalvoSettings>& type);
    static TalvoSettings& Instance();

    const std::string& CdnHost() const { return ZPVSetting.cdnHost; }
    bool UsingUUID() const { return ZPVSetting.usingUUID; }

    // An empty text changes nothing.
    void UpdateAdjustTokens(const std::string& androidToken, const std::string& iosToken);
    /// "name,Android token,iOS token" each; others are skipped. An empty list changes nothing.
    void UpdateAdjustEvents(std::span<const std::string> events);
    void UpdateAppSettings(const std::string& bundleId, const std::string& fbAppId, const std::string& supportEmail,
        const std::string& privacyUrl, const std::string& termsUrl, const std::string& androidStore,
        const std::string& iosStore, bool usingUUID, const std::string& cdnHost);

    ::Talvo::AmazonSetting AmazonSetting;
    ::Talvo::MolocoSetting MolocoSetting;
    ::Talvo::PubmaticSetting PubmaticSetting;
    AdChannelSettings TradplusSetting;
    std::string CompanyName = "Talvo";
    std::string ProductName = "Default Product";
    std::string GameIdentifier = "com.talvo.default.product";
    std::string SupportEmail;
    std::string PriacyUrl, TermsUrl, AndroidStoreUrl, IOSStoreUrl;
    std::string CommunityUrl, TranslatorUrl; ///< the game's social page; a form for volunteers
    std::string SubscriptionsUrl; ///< where players manage what they have subscribed to
    ::Talvo::ZPVSetting ZPVSetting;
    ::Talvo::AnalyticsSetting AnalyticsSetting;
    ::Talvo::ADSetting ADSetting;
    ::Talvo::AdjustSetting AdjustSetting;
    ::Talvo::ConsoleSetting ConsoleSetting;
    std::vector<ProductSetting> Products;
};

} // namespace Talvo
