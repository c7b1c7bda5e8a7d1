#pragma once

#include "core/ComponentSingleton.h"

namespace vistoro {

/// Turns a screen's wish for a banner into one at the right moment. The first of a run waits until its
/// settings are known and, where they say so, until the full-screen ads have loaded: those come first.
class BannerManager : public ComponentSingleton<BannerManager> {
public:
    static void Describe(engine::Type<BannerManager>& type);

    void ShowBanner(); ///< the screen has room for one; nothing for who has bought off the ads
    void HideBanner(); ///< the screen has no room; a view that comes and goes above it takes a `NoBanner`

    /// Pixels that screens keep free for the banner at their lower edge: none until one can be expected. From then on
    /// the room stays, so that nothing moves under the player's finger when banners come and go.
    static float GetBannerHeight();

    void OnCreate() override;

private:
    friend class NoBanner;

    /// What the first banner of a run waits for.
    enum class Wait { Ahead, Running, Over };
    bool Begin(Wait& wait, float seconds); ///< until it ends by itself; false: it has begun before
    void End(Wait& wait);

    void InsideShowBanner();
    void ShowIfWanted();
    void OnBannerLoaded();
    void OnViewGone();

    bool isWanted = false; // by the current screen
    int refusals = 0; // of views above it
    bool isLoaded = false; // there is one to show
    Wait settings {}, fullScreenAds {};
    Wait room {}; // begins as screens clear it, ends when no tap meant for what lay there can hit the ad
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
