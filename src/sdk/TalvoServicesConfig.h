#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace Talvo {

// What the publisher sets for this game from afar: one JSON object, packaged as "talvo_services" and
// replaced by the remote value of that name. A part that the text leaves out is as good as one with
// these defaults. The fields are named as in the text; those that the SDK itself doesn't need are there
// for the game.

struct TalvoAppSettings {
    static void Describe(engine::Type<TalvoAppSettings>& type);

    std::string app_id, product_name, bundle_id;
    std::string support_email, privacy_url, terms_url;
    std::string android_store, ios_store;
    bool enable_firebase = true, enable_facebook = true, enable_adjust = true;
    bool enable_iap = false;
    bool custom_keystore = false;
};

struct TalvoParameters {
    static void Describe(engine::Type<TalvoParameters>& type);

    int token_valid_time = 604800; ///< seconds
    int level_end_success_num = 50; ///< the last level with an event of its own
    bool enable_keywords = false;
    double tch_020 = 0; ///< ad revenue in dollars from which on "tch_ad_rev_roas_02" is told; 0: never
    bool using_uuid = false;
    std::string dma_map_rule; ///< which consent purposes allow what
    bool dma_country_check = false;
    bool apple_review = false, enable_errorlog = false;
    bool ads_compliance = false; ///< ads wait longer for the player's consent
    std::string cdn_host;
};

struct TalvoAdjustSettings {
    static void Describe(engine::Type<TalvoAdjustSettings>& type);
    std::string AndroidToken() const { return app_token.empty() ? "" : app_token[0]; }
    std::string iOSToken() const { return app_token.size() < 2 ? "" : app_token[1]; }

    std::vector<std::string> app_token;
    std::vector<std::string> events; ///< "name,Android token,iOS token"
};

struct TalvoFbSettings {
    static void Describe(engine::Type<TalvoFbSettings>& type);

    std::string fb_app_id, fb_client_token;
};

/// The ad networks' ids, one for each ad unit.
struct TalvoAdSettings {
    static void Describe(engine::Type<TalvoAdSettings>& type);

    std::string sdk_key;
    std::vector<std::string> admob_app_id;
    std::vector<std::string> max_ids_android, max_ids_ios;
    std::vector<std::string> amazon_ids_android, amazon_ids_ios;
    std::vector<std::string> pubmatic_ids_android, pubmatic_ids_ios;
    std::vector<std::string> moloco_ids_android, moloco_ids_ios;
    std::vector<std::string> tradplus_ids_android, tradplus_ids_ios;
};

struct TalvoServicesConfig {
    static void Describe(engine::Type<TalvoServicesConfig>& type);
    bool IsIAPEnabled() const { return app_settings.enable_iap && !products.empty(); }
    double Tch02Value() const { return parameters.tch_020; }
    bool IsAdsCompliance() const { return parameters.ads_compliance; }
    bool DMACountryCheck() const { return parameters.dma_country_check; }
    bool KeywordsEnabled() const { return parameters.enable_keywords; }
    const std::string& DMAMapRule() const { return parameters.dma_map_rule; }
    const std::string& CdnHost() const { return parameters.cdn_host; }

    std::int64_t version = 0;
    TalvoAppSettings app_settings;
    TalvoParameters parameters;
    TalvoAdjustSettings adjust_settings;
    TalvoFbSettings fb_settings;
    TalvoAdSettings ad_settings;
    std::vector<std::string> products; ///< without any nothing is sold
};

} // namespace Talvo
