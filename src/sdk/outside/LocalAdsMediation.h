#pragma once

#include "engine/types/Callback.h"
#include "engine/types/Vector.h"
#include "sdk/outside/AdsMediation.h"
#include "sdk/outside/Journal.h"

#include <array>
#include <functional>

namespace engine {
template <class T> class Type;
}

namespace Talvo {

/// How the stand-in behaves: read once from "/Outside/ads.json" in the data folder, and free to be
/// changed by tests.
struct AdsSettings {
    static void Describe(engine::Type<AdsSettings>& type);

    bool isStarting = true; ///< false: it never says that it has started
    double loadSeconds = 1; ///< real time until an ad has loaded
    bool isRefusing = false; ///< there are no ads to be had
    bool isSilent = false; ///< a load is never answered
    double displaySeconds = 0.3; ///< from being asked to until a full-screen ad shows
    bool isDisplayFailing = false;
    double filmSeconds = 10, interstitialSeconds = 5;
    double closeSeconds = 3; ///< until the player may close either
    double revenue = 0.002; ///< dollars for each ad
};

/// The ads on this machine. It has the times, the answers and the bookkeeping of the real thing; its ads
/// are drawn by the game, which knows about screens: see `SetStage`. Without a network it has no ads.
class LocalAdsMediation : public AdsMediation {
public:
    static LocalAdsMediation& Instance();
    LocalAdsMediation();

    AdsSettings settings;
    bool isMuted = false; ///< its films are silent anyway
    Journal shown { "ads" };

    struct Banner {
        bool isVisible = false;
        engine::Color color;
    };
    /// Who draws the ads. For a film it says what becomes of it, with the calls below; it hears of the
    /// banner whenever something about it has changed.
    void SetStage(engine::Callback<void(const AdInfo&)> film, engine::Callback<void(const Banner&)> banner);
    bool IsFilmOpen() const { return isFilmOpen; }
    void OnFilmOpen();
    void OnFilmTapped();
    void OnFilmSeen(); ///< to its end
    void OnFilmClosed(); ///< seen or not
    void OnBannerTapped();

    void Start(const std::string& sdkKey, bool isDebug, Listener& listener) override;
    bool IsInitialized() const override { return isInitialized; }
    void Bid(const std::string& network, AdFormat format, const std::string& unitId) override;
    void Load(AdFormat format, const std::string& unitId) override;
    bool IsReady(AdFormat format, const std::string& unitId) const override;
    void Show(AdFormat format, const std::string& unitId, const std::string& placement) override;
    void ShowBanner(const std::string& unitId, const std::string& placement) override;
    void HideBanner(const std::string& unitId) override;
    void DestroyBanner(const std::string& unitId) override;
    void SetBannerBackgroundColor(const std::string& unitId, float red, float green, float blue, float alpha) override;
    void SetBannerAutoRefresh(const std::string&, bool) override { } // always the same banner
    float BannerHeight() const override;
    void SetMuted(bool isOn) override { isMuted = isOn; }
    void ShowDebugger() override;

private:
    AdInfo Describe(AdFormat format, const std::string& unitId, const std::string& placement = {}) const;
    void FailToShow();
    void PresentBanner();

    Listener* listener = nullptr; // outlives the run
    bool isInitialized = false;
    std::array<bool, 3> isLoaded {}; // by format
    engine::Callback<void(const AdInfo&)> filmStage;
    engine::Callback<void(const Banner&)> bannerStage;

    AdInfo film; // that runs
    bool isFilmOpen = false;
    AdInfo bannerAd;
    Banner banner;
    bool isBannerWanted = false;
};

} // namespace Talvo
