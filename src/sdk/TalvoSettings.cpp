#include "sdk/TalvoSettings.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/json/JsonConvert.h"

#include <cstdlib>

namespace Talvo {

namespace {

struct Loaded {
    Loaded()
    {
        try {
            if (const auto text = engine::Assets::PackagedText("TalvoSettings.json")) {
                engine::FillFromJson(settings, *text, engine::JsonFlavour::Record);
            }
        } catch (const engine::Failure& failure) {
            engine::Log::Error(std::string("TalvoSettings: ") + failure.what());
        }
        // A service on this machine says where it is.
        if (const char* url = std::getenv("VISTORO_IDENTITY_URL")) {
            settings.ZPVSetting.serviceUrl = url;
        }
    }
    TalvoSettings settings;
};

void ReplaceBy(std::string& text, const std::string& other)
{
    if (!other.empty()) {
        text = other;
    }
}

} // namespace

void ProductSetting::Describe(engine::Type<ProductSetting>& type)
{
    type.Field("ProductName", &ProductSetting::ProductName);
    type.Field("Type", &ProductSetting::Type);
    type.Field("GooglePlayProductId", &ProductSetting::GooglePlayProductId);
    type.Field("AppStoreProductId", &ProductSetting::AppStoreProductId);
    type.Field("Category", &ProductSetting::Category);
    type.Field("IsFree", &ProductSetting::IsFree);
    type.Field("Price", &ProductSetting::Price);
}

void ZPVSetting::Describe(engine::Type<ZPVSetting>& type)
{
    type.Field("serviceUrl", &ZPVSetting::serviceUrl);
    type.Field("appID", &ZPVSetting::appID);
    type.Field("tokenValidTime", &ZPVSetting::tokenValidTime);
    type.Field("bundleId", &ZPVSetting::bundleId);
    type.Field("fbAppId", &ZPVSetting::fbAppId);
    type.Field("fbClientToken", &ZPVSetting::fbClientToken);
    type.Field("cdnHost", &ZPVSetting::cdnHost);
    type.Field("usingUUID", &ZPVSetting::usingUUID);
}

void AdjustEvent::Describe(engine::Type<AdjustEvent>& type)
{
    type.Field("EventName", &AdjustEvent::EventName);
    type.Field("AndroidToken", &AdjustEvent::AndroidToken);
    type.Field("IOSToken", &AdjustEvent::IOSToken);
}

void AnalyticsSetting::Describe(engine::Type<AnalyticsSetting>& type)
{
    type.Field("levelEndSuccessNum", &AnalyticsSetting::levelEndSuccessNum);
    type.Field("enalbeFirebaseAnalytics", &AnalyticsSetting::enalbeFirebaseAnalytics);
    type.Field("enalbeFacebookAnalytics", &AnalyticsSetting::enalbeFacebookAnalytics);
    type.Field("enalbeAdjustAnalytics", &AnalyticsSetting::enalbeAdjustAnalytics);
    type.Field("adjustEventList", &AnalyticsSetting::adjustEventList);
}

void ADSetting::Describe(engine::Type<ADSetting>& type)
{
    type.Field("SDK_KEY", &ADSetting::SDK_KEY);
    type.Field("Android_Banner_ID", &ADSetting::Android_Banner_ID);
    type.Field("Android_Interstitial_ID", &ADSetting::Android_Interstitial_ID);
    type.Field("Android_Rewarded_ID", &ADSetting::Android_Rewarded_ID);
    type.Field("IOS_Banner_ID", &ADSetting::IOS_Banner_ID);
    type.Field("IOS_Interstitial_ID", &ADSetting::IOS_Interstitial_ID);
    type.Field("IOS_Rewarded_ID", &ADSetting::IOS_Rewarded_ID);
}

void AdjustSetting::Describe(engine::Type<AdjustSetting>& type)
{
    type.Field("androidAppToken", &AdjustSetting::androidAppToken);
    type.Field("iOSAppToken", &AdjustSetting::iOSAppToken);
}

void ConsoleSetting::Describe(engine::Type<ConsoleSetting>& type)
{
    type.Field("DebugMaxCount", &ConsoleSetting::DebugMaxCount);
    type.Field("EntryCode", &ConsoleSetting::EntryCode);
}

void TalvoSettings::Describe(engine::Type<TalvoSettings>& type)
{
    type.Field("AmazonSetting", &TalvoSettings::AmazonSetting);
    type.Field("MolocoSetting", &TalvoSettings::MolocoSetting);
    type.Field("PubmaticSetting", &TalvoSettings::PubmaticSetting);
    type.Field("TradplusSetting", &TalvoSettings::TradplusSetting);
    type.Field("CompanyName", &TalvoSettings::CompanyName);
    type.Field("ProductName", &TalvoSettings::ProductName);
    type.Field("GameIdentifier", &TalvoSettings::GameIdentifier);
    type.Field("SupportEmail", &TalvoSettings::SupportEmail);
    type.Field("PriacyUrl", &TalvoSettings::PriacyUrl);
    type.Field("TermsUrl", &TalvoSettings::TermsUrl);
    type.Field("CommunityUrl", &TalvoSettings::CommunityUrl);
    type.Field("TranslatorUrl", &TalvoSettings::TranslatorUrl);
    type.Field("SubscriptionsUrl", &TalvoSettings::SubscriptionsUrl);
    type.Field("AndroidStoreUrl", &TalvoSettings::AndroidStoreUrl);
    type.Field("IOSStoreUrl", &TalvoSettings::IOSStoreUrl);
    type.Field("ZPVSetting", &TalvoSettings::ZPVSetting);
    type.Field("AnalyticsSetting", &TalvoSettings::AnalyticsSetting);
    type.Field("ADSetting", &TalvoSettings::ADSetting);
    type.Field("AdjustSetting", &TalvoSettings::AdjustSetting);
    type.Field("ConsoleSetting", &TalvoSettings::ConsoleSetting);
    type.Field("Products", &TalvoSettings::Products);
}

TalvoSettings& TalvoSettings::Instance()
{
    return engine::PerRun<Loaded>().settings;
}

void TalvoSettings::UpdateAdjustTokens(const std::string& androidToken, const std::string& iosToken)
{
    ReplaceBy(AdjustSetting.androidAppToken, androidToken);
    ReplaceBy(AdjustSetting.iOSAppToken, iosToken);
}

void TalvoSettings::UpdateAdjustEvents(std::span<const std::string> events)
{
    if (events.empty()) {
        return;
    }
    AnalyticsSetting.adjustEventList.clear();
    for (const std::string& event : events) {
        const std::size_t first = event.find(','), second = event.find(',', first + 1);
        if (first != event.npos && second != event.npos) {
            const std::size_t end = event.find(',', second + 1);
            AnalyticsSetting.adjustEventList.push_back({ event.substr(0, first),
                event.substr(first + 1, second - first - 1), event.substr(second + 1, end - second - 1) });
        }
    }
}

void TalvoSettings::UpdateAppSettings(const std::string& bundleId, const std::string& fbAppId,
    const std::string& supportEmail, const std::string& privacyUrl, const std::string& termsUrl,
    const std::string& androidStore, const std::string& iosStore, bool usingUUID, const std::string& cdnHost)
{
    ReplaceBy(ZPVSetting.bundleId, bundleId);
    ReplaceBy(ZPVSetting.fbAppId, fbAppId);
    ReplaceBy(SupportEmail, supportEmail);
    ReplaceBy(PriacyUrl, privacyUrl);
    ReplaceBy(TermsUrl, termsUrl);
    ReplaceBy(AndroidStoreUrl, androidStore);
    ReplaceBy(IOSStoreUrl, iosStore);
    ReplaceBy(ZPVSetting.cdnHost, cdnHost);
    ZPVSetting.usingUUID = usingUUID;
}

} // namespace Talvo
