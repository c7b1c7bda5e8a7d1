/*
 * Computes easing curves. ApplyEase settles both ends itself and then picks a curve; only the "in"
 * forms are written out, and Out and InOut take them as functions and mirror them. The forms rely
 * on t lying between 0 and 1, as the root in Circ does.
 */
#include "engine/anim/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

// The "in" forms; the others are mirrored from them.
float Sine(float t)
{
    return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
}
float Quad(float t)
{
    return t * t;
}
float Cubic(float t)
{
    return t * t * t;
}
float Circ(float t)
{
    return 1 - std::sqrt(1 - t * t);
}
template <int Percent> float Back(float t)
{
    // The curve first dips below 0: Back<100> at 0.5 gives about -0.088.
    constexpr float Overshoot = 1.70158f * Percent / 100;
    return t * t * ((Overshoot + 1) * t - Overshoot);
}

using Form = float (*)(float);

float Out(Form in, float t)
{
    // Quad at 0.5 gives 0.25, so its "out" form gives 0.75.
    return 1 - in(1 - t);
}
float InOut(Form in, float t)
{
    // Both halves meet at 0.5: Quad gives 0.125 at 0.25 and 0.875 at 0.75.
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

} // namespace

float ApplyEase(Ease ease, float progress)
{
    const float t = progress;
    if (t <= 0 || t >= 1) {
        return t <= 0 ? 0.0f : 1.0f;
    }
    switch (ease) {
    case Ease::Linear:
        return t;
    case Ease::InSine:
        return Sine(t);
    case Ease::OutSine:
        return Out(Sine, t);
    case Ease::InOutSine:
        return InOut(Sine, t);
    case Ease::InQuad:
        return Quad(t);
    case Ease::OutQuad:
        return Out(Quad, t);
    case Ease::InOutQuad:
        return InOut(Quad, t);
    case Ease::InCubic:
        return Cubic(t);
    case Ease::OutCubic:
        return Out(Cubic, t);
    case Ease::InOutCubic:
        return InOut(Cubic, t);
    case Ease::InCirc:
        return Circ(t);
    case Ease::OutCirc:
        return Out(Circ, t);
    case Ease::InOutCirc:
        return InOut(Circ, t);
    case Ease::InBack:
        return Back<100>(t);
    case Ease::OutBack:
        return Out(Back<100>, t);
    case Ease::InOutBack:
        return InOut(Back<152>, t); // half the way needs a larger swing to look the same
    }
    return t;
}

} // namespace engine
