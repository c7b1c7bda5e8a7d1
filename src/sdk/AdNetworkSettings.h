#pragma once

#include <string>

namespace engine {
template <class T> class Type;
}

namespace Talvo {

// What networks beside the ads mediation need to know, one set for each platform.

struct AmazonPlatformSetting {
    static void Describe(engine::Type<AmazonPlatformSetting>& type);
    std::string appID, bannerSlotID, interSlotID, rewardSlotID;
};
struct AmazonSetting {
    static void Describe(engine::Type<AmazonSetting>& type);
    bool Enable = false;
    AmazonPlatformSetting Android, iOS;
};

struct MolocoPlatformSetting {
    static void Describe(engine::Type<MolocoPlatformSetting>& type);
    std::string bannerTestUnitID, interTestUnitID, rewardTestUnitID;
};
struct MolocoSetting {
    static void Describe(engine::Type<MolocoSetting>& type);
    bool Enable = false;
    MolocoPlatformSetting Android, iOS;
};

struct PubmaticPlatformSetting {
    static void Describe(engine::Type<PubmaticPlatformSetting>& type);
    std::string storeUrl, bannerUnitID, interUnitID, rewardUnitID;
};
struct PubmaticSetting {
    static void Describe(engine::Type<PubmaticSetting>& type);
    bool Enable = false;
    PubmaticPlatformSetting Android, iOS;
};

struct AdChannelUnitIds {
    static void Describe(engine::Type<AdChannelUnitIds>& type);
    std::string bannerUnitID, interUnitID, rewardUnitID;
};
struct AdChannelSettings {
    static void Describe(engine::Type<AdChannelSettings>& type);
    AdChannelUnitIds Android, iOS;
};

} // namespace Talvo
