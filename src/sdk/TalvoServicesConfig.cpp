#include "sdk/TalvoServicesConfig.h"

#include "engine/types/Type.h"

namespace Talvo {

void TalvoAppSettings::Describe(engine::Type<TalvoAppSettings>& type)
{
    type.Field("bundle_id", &TalvoAppSettings::bundle_id);
    type.Field("support_email", &TalvoAppSettings::support_email);
    type.Field("privacy_url", &TalvoAppSettings::privacy_url);
    type.Field("terms_url", &TalvoAppSettings::terms_url);
    type.Field("android_store", &TalvoAppSettings::android_store);
    type.Field("ios_store", &TalvoAppSettings::ios_store);
    type.Field("enable_iap", &TalvoAppSettings::enable_iap);
}

void TalvoParameters::Describe(engine::Type<TalvoParameters>& type)
{
    type.Field("tch_020", &TalvoParameters::tch_020);
    type.Field("using_uuid", &TalvoParameters::using_uuid);
    type.Field("dma_map_rule", &TalvoParameters::dma_map_rule);
    type.Field("dma_country_check", &TalvoParameters::dma_country_check);
    type.Field("ads_compliance", &TalvoParameters::ads_compliance);
    type.Field("cdn_host", &TalvoParameters::cdn_host);
}

void TalvoAdjustSettings::Describe(engine::Type<TalvoAdjustSettings>& type)
{
    type.Field("app_token", &TalvoAdjustSettings::app_token);
    type.Field("events", &TalvoAdjustSettings::events);
}

void TalvoFbSettings::Describe(engine::Type<TalvoFbSettings>& type)
{
    type.Field("fb_app_id", &TalvoFbSettings::fb_app_id);
}

void TalvoServicesConfig::Describe(engine::Type<TalvoServicesConfig>& type)
{
    type.Field("version", &TalvoServicesConfig::version);
    type.Field("app_settings", &TalvoServicesConfig::app_settings);
    type.Field("parameters", &TalvoServicesConfig::parameters);
    type.Field("adjust_settings", &TalvoServicesConfig::adjust_settings);
    type.Field("fb_settings", &TalvoServicesConfig::fb_settings);
    type.Field("products", &TalvoServicesConfig::products);
}

} // namespace Talvo
