#pragma once

#include "engine/types/Callback.h"

#include <string>

namespace vistoro {

/// Ads, as the game's screens ask for them: films that players choose to watch for a reward, and the short
/// ones between two stretches of play.
class ADExtension {
public:
    static bool ServesFilms(); ///< else no screen offers any

    /// `category`: the place in the game that asks, as the ads' provider knows it. `reward` runs when the film
    /// was seen, `closed` in any case at the end.
    static void ShowADLoadingView(
        const std::string& category, const engine::Action& reward, const engine::Action& closed = {});

    /// Announces a short one and shows it: `closed` runs when the ad begins, `dismissed` at its end. False when
    /// none is ready, or when this player has bought them off: neither runs then.
    static bool TryShowInterstitialViewAD(const engine::Action& closed, const engine::Action& dismissed = {});
    /// On the way to somewhere else: `next` runs in any case, behind the ad if one is shown.
    static void ShowInterstitialBefore(const engine::Action& next);

    static void DestroyBanner(); ///< the player has bought off the ads
};

} // namespace vistoro
