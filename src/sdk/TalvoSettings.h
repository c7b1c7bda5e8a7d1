#pragma once

#include "sdk/ProductSetting.h"

#include <vector>

namespace Talvo {

/// What the publisher sets for this game: names, links, the store's catalogue. It
/// ships as "TalvoSettings".
struct TalvoSettings {
    static void Describe(engine::Type<TalvoSettings>& type);
    static TalvoSettings& Instance();

    std::string CompanyName = "Talvo";
    std::string ProductName = "Default Product";
    std::string GameIdentifier = "com.talvo.default.product";
    std::string SupportEmail;
    std::string PriacyUrl, TermsUrl, AndroidStoreUrl, IOSStoreUrl;
    std::string CommunityUrl, TranslatorUrl; ///< the game's social page; a form for volunteers
    std::string SubscriptionsUrl; ///< where players manage what they have subscribed to
    std::vector<ProductSetting> Products;
};

} // namespace Talvo
