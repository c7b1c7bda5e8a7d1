#pragma once

#include <string>

namespace Talvo {

enum class AdFormat { Banner, Interstitial, Rewarded };

/// One ad, as its network describes it.
struct AdInfo {
    AdFormat format = AdFormat::Banner;
    std::string unitId;
    double revenue = 0; ///< US dollars
    std::string network, placement, networkPlacement, creativeId, reviewCreativeId;
};

/// What we need of an ads mediation: it loads and shows ads of several networks. Everything is
/// answered on the main thread, in a later frame, through the listener. Nobody but `Current`
/// knows which mediation is in place.
class AdsMediation {
public:
    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void OnInitialized() = 0;
        virtual void OnLoaded(const AdInfo& ad) = 0;
        virtual void OnLoadFailed(const AdInfo& ad, int code, const std::string& message) = 0;
        // A full-screen ad comes by in this order; a reward comes before `OnHidden`, and only for a film seen to its
        // end.
        virtual void OnDisplayed(const AdInfo& ad) = 0;
        virtual void OnDisplayFailed(const AdInfo& ad, int code, const std::string& message) = 0;
        virtual void OnClicked(const AdInfo& ad) = 0;
        virtual void OnPaid(const AdInfo& ad) = 0;
        virtual void OnRewarded(const AdInfo& ad) = 0;
        virtual void OnHidden(const AdInfo& ad) = 0;
    };

    static AdsMediation& Current();
    virtual ~AdsMediation() = default;

    /// The listener must outlive the run.
    virtual void Start(const std::string& sdkKey, bool isDebug, Listener& listener) = 0;
    virtual bool IsInitialized() const = 0;

    /// A network beside the mediation's own makes its offer for the ad of this format that is loaded next.
    virtual void Bid(const std::string& network, AdFormat format, const std::string& unitId) = 0;
    virtual void Load(AdFormat format, const std::string& unitId) = 0;
    virtual bool IsReady(AdFormat format, const std::string& unitId) const = 0;
    virtual void Show(AdFormat format, const std::string& unitId, const std::string& placement) = 0; ///< full screen

    virtual void ShowBanner(const std::string& unitId, const std::string& placement) = 0;
    virtual void HideBanner(const std::string& unitId) = 0;
    virtual void DestroyBanner(const std::string& unitId) = 0;
    virtual void SetBannerBackgroundColor(
        const std::string& unitId, float red, float green, float blue, float alpha) = 0;
    virtual void SetBannerAutoRefresh(const std::string& unitId, bool isOn) = 0;
    virtual float BannerHeight() const = 0; ///< density-independent pixels

    virtual void SetMuted(bool isMuted) = 0;
    virtual void ShowDebugger() = 0; ///< the mediation's own page for developers
};

} // namespace Talvo
