#pragma once

namespace engine {

/// How a movement spends its time: "in" starts slowly, "out" ends slowly. The back
/// eases overshoot their goal.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
};

/// What every tween uses that names no other.
constexpr Ease DefaultEase = Ease::OutQuad;

/// From progress (0 to 1) to the fraction of the way; exactly 0 and 1 at the ends.
float ApplyEase(Ease ease, float progress);

} // namespace engine
