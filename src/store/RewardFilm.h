#pragma once

#include "engine/types/Callback.h"

#include <string>

namespace vistoro {

/// A film that the player chose to watch for a reward. It also counts as an ad: the next one
/// waits as long as after any other, and the vitality is filled up.
class RewardFilm {
public:
    /// `reward` runs when the film was seen, `closed` in any case at its end.
    static void Show(const std::string& category, engine::Action reward, const engine::Action& closed = {});
};

} // namespace vistoro
