#pragma once

#include "core/ComponentSingleton.h"
#include "engine/types/Callback.h"

namespace vistoro {

struct UpdateBannerHeightEvent;
struct OnInterstitialAndRewardedADLoaded;
struct OnBannerLoadSettingRemoteConfigFetchConfigSuccessEvent;

/// Turns a screen's wish for a banner into one at the right moment. The first of a run waits until its
/// settings are known and, where they say so, until the full-screen ads have loaded: those come first.
class BannerManager : public ComponentSingleton<BannerManager> {
public:
    static void Describe(engine::Type<BannerManager>& type);

    void ShowBanner(); ///< the screen has room for one; nothing for who has bought off the ads
    void HideBanner(); ///< the screen has no room; a view that comes and goes above it takes a `NoBanner`

    /// Pixels that screens keep free for the banner at their lower edge: none until a moment before the first one
    /// shows. From then on the room stays, so that nothing moves under the player's finger when banners come and go.
    static float GetBannerHeight();

    void OnCreate() override;

private:
    friend class NoBanner;
    void InsideShowBanner();
    void ShowIfWanted();
    void OnBannerLoaded();
    void OnSettingsKnown();
    void OnRoomSeen();
    void OnViewGone();
    void OnFullScreenAdsOver();
    void OnUpdateBannerHeight(const UpdateBannerHeightEvent& event);
    void OnConfigFetched(const OnBannerLoadSettingRemoteConfigFetchConfigSuccessEvent&) { OnSettingsKnown(); }
    void OnFullScreenAdsLoaded(const OnInterstitialAndRewardedADLoaded&) { OnFullScreenAdsOver(); }

    bool isNeedShowBanner = false; // the current screen wants it
    int refusals = 0; // of views above it
    bool isLoaded = false; // there is one to show
    bool hasRoom = false; // screens keep it free
    bool isRoomSeen = false; // for so long that no tap on what lay there hits the banner
    // Once a run each.
    bool isStartWaitConfig = false, waitConfig = false; // waits for the settings; has them
    bool timekeeping = false, isLoaderOrTimeOut = false; // waits for the full-screen ads; doesn't any more
};

/// Keeps the banner away for as long as a view holds it and a moment longer, whoever else asks for one meanwhile.
class NoBanner {
public:
    NoBanner();
    ~NoBanner();
    NoBanner(const NoBanner&) = delete;
    NoBanner& operator=(const NoBanner&) = delete;
};

} // namespace vistoro
