#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <string>

namespace engine {
class Button;
class Label;
} // namespace engine

namespace vistoro {

class HorizontalBgTextLayout;
class MulSliderWidget;

/// The buttons under a reward of coins. Where films are served, one multiplies the coins by
/// what the player's tap hits on the slider.
class CoinClaim : public engine::Component {
public:
    static void Describe(engine::Type<CoinClaim>& type);

    using Claimed = engine::Callback<void(int coins)>;
    using Tapped = engine::Callback<void(int multiplier)>;
    /// Once for each reward. `category`: the place that asks for a film. `claimed` hears of
    /// the coins that the player gets, once, and pays them. Without an owner it does so even when
    /// the screen is gone by the end of the film. `untilPlain`: seconds that the film has for itself.
    /// `tapped` hears which button was tapped: 1 is the plain one, and a film may still be left early.
    void Offer(int coins, std::string category, Claimed claimed, double untilPlain = 1, Tapped tapped = {});

    void OnCreate() override;

private:
    engine::Task<> OfferFilm();
    void OnMultiplier(int multiplier);
    void OnClaim();
    void OnClaimAD();
    void Collect(int count);
    void Hide() const;

    engine::Ref<engine::Button> onlyClaimButton;
    // Beside a film.
    engine::Ref<MulSliderWidget> mulSliderWidget;
    engine::Ref<engine::Button> claimButton, claimADButton;
    engine::Ref<engine::Label> noAdCoinText, adCoinText; ///< what each of them brings
    engine::Ref<HorizontalBgTextLayout> claimHorizontalBgTextLayout, claimADHorizontalBgTextLayout;

    int coins = 0;
    int mul = 0; ///< under the slider's pointer
    double untilPlainClaim = 0;
    std::string category;
    Claimed claimed; // none: nothing is offered
    Tapped tapped;
};

} // namespace vistoro
