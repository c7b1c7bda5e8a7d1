#include "store/CoinClaim.h"

#include "core/EngineExtensions.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "store/ADExtension.h"
#include "store/RewardFilm.h"
#include "widgets/HorizontalBgTextLayout.h"
#include "widgets/MulSliderWidget.h"

namespace vistoro {

namespace {

constexpr double UntilSlider = 0.4, UntilFilm = 1; // seconds, one after another

} // namespace

void CoinClaim::Describe(engine::Type<CoinClaim>& type)
{
    type.Base<engine::Component>();
    type.Field("onlyClaimButton", &CoinClaim::onlyClaimButton);
    type.Field("mulSliderWidget", &CoinClaim::mulSliderWidget);
    type.Field("claimButton", &CoinClaim::claimButton);
    type.Field("claimADButton", &CoinClaim::claimADButton);
    type.Field("noAdCoinText", &CoinClaim::noAdCoinText);
    type.Field("adCoinText", &CoinClaim::adCoinText);
    type.Field("claimHorizontalBgTextLayout", &CoinClaim::claimHorizontalBgTextLayout);
    type.Field("claimADHorizontalBgTextLayout", &CoinClaim::claimADHorizontalBgTextLayout);
}

void CoinClaim::OnCreate()
{
    onlyClaimButton->onClick.Add({ this, &CoinClaim::OnClaim });
    claimButton->onClick.Add({ this, &CoinClaim::OnClaim });
    claimADButton->onClick.Add({ this, &CoinClaim::OnClaimAD });
}

void CoinClaim::Offer(int count, std::string place, Claimed action, double untilPlain, Tapped told)
{
    coins = count;
    untilPlainClaim = untilPlain;
    category = std::move(place);
    claimed = std::move(action);
    tapped = std::move(told);
    noAdCoinText->SetText(std::to_string(coins));
    if (ADExtension::ServesFilms()) {
        StartRoutine(OfferFilm());
    } else {
        EngineExtensions::UpdateActive(onlyClaimButton, true);
    }
}

engine::Task<> CoinClaim::OfferFilm()
{
    co_await engine::Seconds(UntilSlider);
    EngineExtensions::UpdateActive(mulSliderWidget, true);
    mulSliderWidget->InitWidget({ this, &CoinClaim::OnMultiplier }, claimADButton);
    co_await engine::Seconds(UntilFilm);
    EngineExtensions::UpdateActive(claimADButton, true);
    claimADHorizontalBgTextLayout->ChangePosition();
    co_await engine::Seconds(untilPlainClaim);
    EngineExtensions::UpdateActive(claimButton, true);
    claimHorizontalBgTextLayout->ChangePosition();
}

void CoinClaim::OnMultiplier(int multiplier)
{
    mul = multiplier;
    adCoinText->SetText(std::to_string(mul * coins));
}

void CoinClaim::OnClaim()
{
    if (claimed) {
        tapped(1);
        Collect(coins);
    }
}

/// A film that is left early brings nothing, and both buttons still work.
void CoinClaim::OnClaimAD()
{
    mulSliderWidget->StopPoint();
    tapped(mul);
    const auto seen = [self = engine::Ref<CoinClaim>(this), claimed = claimed, count = coins * mul] {
        if (self) {
            self->Collect(count);
        } else {
            claimed(count);
        }
    };
    RewardFilm::Show(category, seen);
}

void CoinClaim::Collect(int count)
{
    if (claimed) {
        StopAllRoutines(); // the plain button may still be on its way
        mulSliderWidget->StopPoint();
        Hide();
        std::exchange(claimed, {})(count);
    }
}

void CoinClaim::Hide() const
{
    for (const auto& button : { onlyClaimButton, claimButton, claimADButton }) {
        EngineExtensions::UpdateActive(button, false);
    }
    EngineExtensions::UpdateActive(mulSliderWidget, false);
}

} // namespace vistoro
