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
    void HideBanner(); ///< the screen needs all its room, or has none

    /// Pixels that the banner needs at the screen's lower edge, for this player. The room is kept from the
    /// start, so that nothing moves under the player's finger when the banner comes.
    static float GetBannerHeight();

    void OnCreate() override;

private:
    void InsideShowBanner() const;
    void ShowIfWanted();
    void OnSettingsKnown();
    void OnFullScreenAdsOver();
    void OnUpdateBannerHeight(const UpdateBannerHeightEvent& event);
    void OnConfigFetched(const OnBannerLoadSettingRemoteConfigFetchConfigSuccessEvent&) { OnSettingsKnown(); }
    void OnFullScreenAdsLoaded(const OnInterstitialAndRewardedADLoaded&) { OnFullScreenAdsOver(); }

    bool isNeedShowBanner = false; // the current screen wants it
    // Once a run each.
    bool isStartWaitConfig = false, waitConfig = false; // waits for the settings; has them
    bool timekeeping = false, isLoaderOrTimeOut = false; // waits for the full-screen ads; doesn't any more
};

} // namespace vistoro
