#include "sdk/outside/LocalAdsMediation.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/console/InfoPages.h"
#include "engine/net/Network.h"
#include "sdk/outside/StandIn.h"

namespace Talvo {

namespace {

constexpr float AdaptiveBannerHeight = 50; // density-independent pixels, as on a phone

constexpr double BannerRefresh = 15; // seconds until a banner that didn't come is asked for again

constexpr int NoFill = 204, NothingToDrawOn = -1; // error codes

constexpr std::array FormatNames { "banner", "interstitial", "rewarded" };

std::size_t Index(AdFormat format)
{
    return static_cast<std::size_t>(format);
}

} // namespace

void AdsSettings::Describe(engine::Type<AdsSettings>& type)
{
    type.Field("isStarting", &AdsSettings::isStarting);
    type.Field("loadSeconds", &AdsSettings::loadSeconds);
    type.Field("isRefusing", &AdsSettings::isRefusing);
    type.Field("isSilent", &AdsSettings::isSilent);
    type.Field("displaySeconds", &AdsSettings::displaySeconds);
    type.Field("isDisplayFailing", &AdsSettings::isDisplayFailing);
    type.Field("filmSeconds", &AdsSettings::filmSeconds);
    type.Field("interstitialSeconds", &AdsSettings::interstitialSeconds);
    type.Field("closeSeconds", &AdsSettings::closeSeconds);
    type.Field("revenue", &AdsSettings::revenue);
}

AdsMediation& AdsMediation::Current()
{
    return LocalAdsMediation::Instance();
}

LocalAdsMediation& LocalAdsMediation::Instance()
{
    return engine::PerRun<LocalAdsMediation>();
}

LocalAdsMediation::LocalAdsMediation() : settings(ReadOutside<AdsSettings>("ads.json")) { }

void LocalAdsMediation::Start(const std::string&, bool, Listener& whoListens)
{
    listener = &whoListens;
    if (settings.isStarting) {
        AnswerAfter(0, [this] {
            isInitialized = true;
            listener->OnInitialized();
        });
    }
}

AdInfo LocalAdsMediation::Describe(AdFormat format, const std::string& unitId, const std::string& placement) const
{
    return { format, unitId, settings.revenue, "test", placement, "test_" + std::string(FormatNames[Index(format)]),
        "test-film", "test-film" };
}

// Loading.

void LocalAdsMediation::Bid(const std::string& network, AdFormat format, const std::string& unitId)
{
    shown.Add(engine::Json::Members { { "bid", network }, { "ad", FormatNames[Index(format)] }, { "unit", unitId } });
}

void LocalAdsMediation::Load(AdFormat format, const std::string& unitId)
{
    if (settings.isSilent) {
        return;
    }
    AnswerAfter(settings.loadSeconds, [this, ad = Describe(format, unitId)] {
        if (settings.isRefusing || !engine::Network::IsAvailable()) {
            listener->OnLoadFailed(ad, NoFill, "no ad to be had");
            if (ad.format == AdFormat::Banner) {
                AnswerAfter(BannerRefresh, [this, unitId = ad.unitId] { Load(AdFormat::Banner, unitId); });
            }
            return;
        }
        isLoaded[Index(ad.format)] = true;
        listener->OnLoaded(ad);
        if (ad.format == AdFormat::Banner) {
            PresentBanner();
        }
    });
}

bool LocalAdsMediation::IsReady(AdFormat format, const std::string&) const
{
    return isLoaded[Index(format)] && !isFilmOpen;
}

// Films.

void LocalAdsMediation::SetStage(
    engine::Callback<void(const AdInfo&)> forFilms, engine::Callback<void(const Banner&)> forBanners)
{
    filmStage = std::move(forFilms);
    bannerStage = std::move(forBanners);
    PresentBanner();
}

void LocalAdsMediation::Show(AdFormat format, const std::string& unitId, const std::string& placement)
{
    isLoaded[Index(format)] = false;
    film = Describe(format, unitId, placement);
    AnswerAfter(settings.displaySeconds, [this] {
        if (settings.isDisplayFailing || !filmStage.IsAlive()) {
            FailToShow();
        } else {
            filmStage(film);
        }
    });
}

void LocalAdsMediation::FailToShow()
{
    listener->OnDisplayFailed(film, NothingToDrawOn, "the ad can't be shown");
}

void LocalAdsMediation::OnFilmOpen()
{
    isFilmOpen = true;
    shown.Add(engine::Json::Members { { "ad", FormatNames[Index(film.format)] }, { "placement", film.placement } });
    listener->OnDisplayed(film);
    listener->OnPaid(film);
}

void LocalAdsMediation::OnFilmTapped()
{
    listener->OnClicked(film);
}

void LocalAdsMediation::OnFilmSeen()
{
    if (isFilmOpen && film.format == AdFormat::Rewarded) {
        shown.Add(engine::Json::Members { { "reward", film.placement } });
        listener->OnRewarded(film);
    }
}

void LocalAdsMediation::OnFilmClosed()
{
    if (std::exchange(isFilmOpen, false)) {
        listener->OnHidden(film);
    }
}

// The banner.

void LocalAdsMediation::ShowBanner(const std::string& unitId, const std::string& placement)
{
    bannerAd = Describe(AdFormat::Banner, unitId, placement);
    isBannerWanted = true;
    PresentBanner();
}

void LocalAdsMediation::HideBanner(const std::string&)
{
    isBannerWanted = false;
    PresentBanner();
}

void LocalAdsMediation::DestroyBanner(const std::string& unitId)
{
    isLoaded[Index(AdFormat::Banner)] = false;
    HideBanner(unitId);
}

void LocalAdsMediation::SetBannerBackgroundColor(const std::string&, float red, float green, float blue, float alpha)
{
    banner.color = { red, green, blue, alpha };
    PresentBanner();
}

void LocalAdsMediation::PresentBanner()
{
    const bool isVisible = isBannerWanted && isLoaded[Index(AdFormat::Banner)] && bannerStage.IsAlive();
    if (!std::exchange(banner.isVisible, isVisible) && isVisible) {
        shown.Add(engine::Json::Members { { "ad", "banner" }, { "placement", bannerAd.placement } });
        AnswerAfter(0, [this] {
            listener->OnDisplayed(bannerAd);
            listener->OnPaid(bannerAd);
        });
    }
    bannerStage(banner);
}

void LocalAdsMediation::OnBannerTapped()
{
    listener->OnClicked(bannerAd);
}

float LocalAdsMediation::BannerHeight() const
{
    return AdaptiveBannerHeight;
}

void LocalAdsMediation::ShowDebugger()
{
    const auto state = [this](
                           AdFormat format) { return std::string(isLoaded[Index(format)] ? "loaded" : "not loaded"); };
    engine::InfoPages::Show({ { "Test ads",
        { { "Service", isInitialized ? "started" : "not started", {} },
            { "Interstitial", state(AdFormat::Interstitial), {} }, { "Rewarded film", state(AdFormat::Rewarded), {} },
            { "Settings", "Outside/ads.json in the game's data folder", {} } } } });
}

} // namespace Talvo
