#pragma once

#include "core/GameEvent.h"

namespace vistoro {

/// An interstitial and a film are ready; told at the second of them and at every later load.
struct OnInterstitialAndRewardedADLoaded : GameEvent { };

} // namespace vistoro
