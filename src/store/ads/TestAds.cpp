#include "store/ads/TestAds.h"

#include "core/ILUtil.h"
#include "engine/app/Clock.h"
#include "engine/input/Keys.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "sdk/outside/LocalAdsMediation.h"
#include "store/BannerManager.h"
#include "store/ads/ConsentView.h"

#include <cmath>

namespace vistoro {

namespace {

constexpr double ShownAfterEnd = 2; // seconds, of the news that the reward is earned

// The lens wanders over the picture.
constexpr float LensReachX = 250, LensReachY = 420; // canvas units
constexpr double LensSpeedX = 0.9, LensSpeedY = 0.55;

Talvo::LocalAdsMediation& Mediation()
{
    return Talvo::LocalAdsMediation::Instance();
}

} // namespace

void TestAds::Describe(engine::Type<TestAds>& type)
{
    type.Base<Component>();
    type.Field("film", &TestAds::film);
    type.Field("lens", &TestAds::lens);
    type.Field("countdown", &TestAds::countdown);
    type.Field("promise", &TestAds::promise);
    type.Field("progress", &TestAds::progress);
    type.Field("close", &TestAds::close);
    type.Field("poster", &TestAds::poster);
    type.Field("banner", &TestAds::banner);
    type.Field("strip", &TestAds::strip);
    type.Field("bannerButton", &TestAds::bannerButton);
}

void TestAds::OnCreate()
{
    ConsentView::AskWhenWanted(); // no ads before an answer
    close->onClick.Add({ this, &TestAds::CloseFilm });
    poster->onClick.Add([] { Mediation().OnFilmTapped(); });
    bannerButton->onClick.Add([] { Mediation().OnBannerTapped(); });
    Mediation().SetStage({ this, &TestAds::OpenFilm },
        { this, [this](const Talvo::LocalAdsMediation::Banner& shown) { ShowBanner(shown.isVisible, shown.color); } });
}

void TestAds::OnDestroy()
{
    CloseFilm();
}

// Films.

void TestAds::OpenFilm(const Talvo::AdInfo& ad)
{
    hasReward = ad.format == Talvo::AdFormat::Rewarded;
    length = hasReward ? Mediation().settings.filmSeconds : Mediation().settings.interstitialSeconds;
    time = 0;
    isSeen = false;
    isPlaying = true;
    standstill.emplace();
    film->SetActive(true);
    ShowProgress();
    Mediation().OnFilmOpen();
}

void TestAds::OnUpdate()
{
    if (!isPlaying) {
        return;
    }
    time += engine::Clock::UnscaledStep();
    if (time >= length && !std::exchange(isSeen, true)) {
        Mediation().OnFilmSeen();
    }
    ShowProgress();
    const bool isOver = time >= length + (hasReward ? ShownAfterEnd : 0);
    const bool isLeft = close->IsRunning() && engine::Keys::WentDown(engine::Key::Back);
    if (isOver || isLeft) {
        CloseFilm();
    }
}

void TestAds::ShowProgress()
{
    const int left = static_cast<int>(std::ceil(std::max(length - time, 0.0)));
    countdown->SetText(std::to_string(left));
    progress->SetValue(static_cast<float>(std::min(time / length, 1.0)));
    promise->GetObject().SetActive(hasReward);
    promise->SetText(
        isSeen ? ILUtil::Translate("ad.earned") : engine::FormatLoaded(ILUtil::Translate("ad.reward"), left));
    close->GetObject().SetActive(time >= Mediation().settings.closeSeconds);
    engine::RectTransform::Of(lens)->SetAnchoredPosition({ LensReachX * static_cast<float>(std::sin(time * LensSpeedX)),
        LensReachY * static_cast<float>(std::sin(time * LensSpeedY)) });
}

void TestAds::CloseFilm()
{
    if (!std::exchange(isPlaying, false)) {
        return;
    }
    standstill.reset();
    if (film) {
        film->SetActive(false);
    }
    Mediation().OnFilmClosed();
}

// The banner.

void TestAds::ShowBanner(bool isVisible, const engine::Color& color)
{
    banner->SetActive(isVisible);
    strip->SetColor(color);
    const float unitsPerPixel = engine::Canvas::Width / static_cast<float>(engine::Screen::Width());
    engine::RectTransform::Of(&strip->GetObject())->SetHeight(BannerManager::GetBannerHeight() * unitsPerPixel);
}

} // namespace vistoro
