#include "sdk/TalvoServicesConfig.h"

#include "engine/types/Type.h"

namespace Talvo {

void TalvoAppSettings::Describe(engine::Type<TalvoAppSettings>& type)
{
    type.Field("app_id", &TalvoAppSettings::app_id);
    type.Field("product_name", &TalvoAppSettings::product_name);
    type.Field("bundle_id", &TalvoAppSettings::bundle_id);
    type.Field("support_email", &TalvoAppSettings::support_email);
    type.Field("privacy_url", &TalvoAppSettings::privacy_url);
    type.Field("terms_url", &TalvoAppSettings::terms_url);
    type.Field("android_store", &TalvoAppSettings::android_store);
    type.Field("ios_store", &TalvoAppSettings::ios_store);
    type.Field("enable_firebase", &TalvoAppSettings::enable_firebase);
    type.Field("enable_facebook", &TalvoAppSettings::enable_facebook);
    type.Field("enable_adjust", &TalvoAppSettings::enable_adjust);
    type.Field("enable_iap", &TalvoAppSettings::enable_iap);
    type.Field("custom_keystore", &TalvoAppSettings::custom_keystore);
}

void TalvoParameters::Describe(engine::Type<TalvoParameters>& type)
{
    type.Field("token_valid_time", &TalvoParameters::token_valid_time);
    type.Field("level_end_success_num", &TalvoParameters::level_end_success_num);
    type.Field("enable_keywords", &TalvoParameters::enable_keywords);
    type.Field("tch_020", &TalvoParameters::tch_020);
    type.Field("using_uuid", &TalvoParameters::using_uuid);
    type.Field("dma_map_rule", &TalvoParameters::dma_map_rule);
    type.Field("dma_country_check", &TalvoParameters::dma_country_check);
    type.Field("apple_review", &TalvoParameters::apple_review);
    type.Field("enable_errorlog", &TalvoParameters::enable_errorlog);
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
    type.Field("fb_client_token", &TalvoFbSettings::fb_client_token);
}

void TalvoAdSettings::Describe(engine::Type<TalvoAdSettings>& type)
{
    type.Field("sdk_key", &TalvoAdSettings::sdk_key);
    type.Field("admob_app_id", &TalvoAdSettings::admob_app_id);
    type.Field("max_ids_android", &TalvoAdSettings::max_ids_android);
    type.Field("max_ids_ios", &TalvoAdSettings::max_ids_ios);
    type.Field("amazon_ids_android", &TalvoAdSettings::amazon_ids_android);
    type.Field("amazon_ids_ios", &TalvoAdSettings::amazon_ids_ios);
    type.Field("pubmatic_ids_android", &TalvoAdSettings::pubmatic_ids_android);
    type.Field("pubmatic_ids_ios", &TalvoAdSettings::pubmatic_ids_ios);
    type.Field("moloco_ids_android", &TalvoAdSettings::moloco_ids_android);
    type.Field("moloco_ids_ios", &TalvoAdSettings::moloco_ids_ios);
    type.Field("tradplus_ids_android", &TalvoAdSettings::tradplus_ids_android);
    type.Field("tradplus_ids_ios", &TalvoAdSettings::tradplus_ids_ios);
}

void TalvoServicesConfig::Describe(engine::Type<TalvoServicesConfig>& type)
{
    type.Field("version", &TalvoServicesConfig::version);
    type.Field("app_settings", &TalvoServicesConfig::app_settings);
    type.Field("parameters", &TalvoServicesConfig::parameters);
    type.Field("adjust_settings", &TalvoServicesConfig::adjust_settings);
    type.Field("fb_settings", &TalvoServicesConfig::fb_settings);
    type.Field("ad_settings", &TalvoServicesConfig::ad_settings);
    type.Field("products", &TalvoServicesConfig::products);
}

} // namespace Talvo
