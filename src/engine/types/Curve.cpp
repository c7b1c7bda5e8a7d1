#include "engine/types/Curve.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

void Curve::Key::Describe(Type<Key>& type)
{
    type.Field("time", &Key::time);
    type.Field("value", &Key::value);
    type.Field("inSlope", &Key::inSlope);
    type.Field("outSlope", &Key::outSlope);
}

void Curve::Describe(Type<Curve>& type)
{
    type.Field("keys", &Curve::keys);
}

float Curve::At(float time) const
{
    if (keys.empty()) {
        return 0;
    }
    const auto after =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    if (after == keys.begin()) {
        return keys.front().value;
    }
    if (after == keys.end()) {
        return keys.back().value;
    }
    const Key &a = *std::prev(after), &b = *after;
    const float length = b.time - a.time;
    const float t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.outSlope + (-2 * t3 + 3 * t2) * b.value
        + (t3 - t2) * length * b.inSlope;
}

void Gradient::Stop::Describe(Type<Stop>& type)
{
    type.Field("place", &Stop::place);
    type.Field("color", &Stop::color);
}

void Gradient::Describe(Type<Gradient>& type)
{
    type.Field("stops", &Gradient::stops);
}

Color Gradient::At(float place) const
{
    if (stops.empty()) {
        return {};
    }
    const auto after =
        std::upper_bound(stops.begin(), stops.end(), place, [](float p, const Stop& stop) { return p < stop.place; });
    if (after == stops.begin()) {
        return stops.front().color;
    }
    if (after == stops.end()) {
        return stops.back().color;
    }
    const Stop &a = *std::prev(after), &b = *after;
    const float t = (place - a.place) / (b.place - a.place);
    const auto mix = [t](float from, float to) { return from + (to - from) * t; };
    return { mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b),
        mix(a.color.a, b.color.a) };
}

} // namespace engine
