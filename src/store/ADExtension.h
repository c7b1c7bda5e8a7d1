#pragma once

#include "engine/types/Callback.h"

#include <string>

namespace vistoro {

/// Films that players may watch for a reward. Whoever can play some says so here; until then
/// no screen offers any.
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
};

} // namespace vistoro
