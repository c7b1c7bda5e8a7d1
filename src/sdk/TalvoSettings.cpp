#include "sdk/TalvoSettings.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/json/JsonConvert.h"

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
    }
    TalvoSettings settings;
};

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

void TalvoSettings::Describe(engine::Type<TalvoSettings>& type)
{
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
    type.Field("Products", &TalvoSettings::Products);
}

TalvoSettings& TalvoSettings::Instance()
{
    return engine::PerRun<Loaded>().settings;
}

} // namespace Talvo
