#include "sdk/facade/AdsFacade.h"

#include "engine/app/App.h"
#include "engine/types/Vector.h"

namespace Talvo {

namespace {

struct AdsState {
    engine::Color bannerColor;
    bool areAdsMuted = false;
    bool hasBoughtNoAds = false;
};

} // namespace

void AdsFacade::StartConsentFlow() { }

void AdsFacade::SetBuyNoAds(bool hasBought)
{
    engine::PerRun<AdsState>().hasBoughtNoAds = hasBought;
}
void AdsFacade::SetBannerBackgroundColor(float red, float green, float blue, float alpha)
{
    engine::PerRun<AdsState>().bannerColor = { red, green, blue, alpha };
}
void AdsFacade::SetAdsMuted(bool isMuted)
{
    engine::PerRun<AdsState>().areAdsMuted = isMuted;
}

} // namespace Talvo
