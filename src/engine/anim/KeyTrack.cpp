/*
 * Finds the key that holds at a moment and blends from it to the next. The search is binary and
 * nothing here sorts, so keys must come in order of time.
 */
#include "engine/anim/KeyTrack.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

namespace {

float TimeOf(const std::vector<float>& key)
{
    return key.empty() ? 0 : key[0];
}

} // namespace

void KeyTrack::Describe(Type<KeyTrack>& type)
{
    type.Field("keys", &KeyTrack::keys);
    type.Field("eases", &KeyTrack::eases);
}

std::size_t KeyTrack::KeyAt(float time) const
{
    // With keys at 0, 0.2 and 0.5, time 0.3 gives index 1. Without keys the result is 0 as well,
    // so check before indexing.
    const auto after = std::upper_bound(
        keys.begin(), keys.end(), time, [](float t, const std::vector<float>& key) { return t < TimeOf(key); });
    return after == keys.begin() ? 0 : after - keys.begin() - 1;
}

void KeyTrack::At(float time, std::span<float> values) const
{
    if (keys.empty()) {
        return;
    }
    const std::size_t index = KeyAt(time);
    const std::vector<float>& from = keys[index];
    // At the last key both ends are the same key, so its values hold.
    const std::vector<float>& to = keys[std::min(index + 1, keys.size() - 1)];
    const float length = TimeOf(to) - TimeOf(from);
    float way = length > 0 ? std::clamp((time - TimeOf(from)) / length, 0.0f, 1.0f) : 0;
    if (!eases.empty()) {
        way = ApplyEase(eases[std::min(index, eases.size() - 1)], way);
    }
    for (std::size_t i = 0; i < values.size() && i + 1 < std::min(from.size(), to.size()); ++i) {
        values[i] = from[i + 1] + (to[i + 1] - from[i + 1]) * way;
    }
}

} // namespace engine
