#pragma once

#include "engine/types/Callback.h"

#include <string>

namespace vistoro {

/// Films that players may watch for a reward, and the short ones between two stretches of play.
/// Whoever can play some says so here; until then no screen offers any.
class ADExtension {
public:
    /// Plays one: `reward` runs when it was seen, `closed` in any case at the end.
    using Player =
        engine::Callback<void(const std::string& category, const engine::Action& reward, const engine::Action& closed)>;

    static void SetPlayer(Player player);
    static bool ServesFilms();
    /// `category`: the place in the game that asks, as the ads' provider knows it.
    static void ShowADLoadingView(
        const std::string& category, const engine::Action& reward, const engine::Action& closed = {});

    /// Plays a short one: `closed` runs at its end.
    using Interstitial = engine::Callback<void(const engine::Action& closed)>;
    static void SetInterstitial(Interstitial player);
    /// False when there is none, or when this player has bought them off: `closed` never runs then.
    static bool TryShowInterstitialViewAD(const engine::Action& closed);
};

} // namespace vistoro
