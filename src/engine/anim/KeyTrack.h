#pragma once

#include "engine/anim/Ease.h"

#include <span>
#include <vector>

namespace engine {

template <class T> class Type;

/// Key frames: numbers that change over time. In data:
///
///     "keys": [[0, 1, 1], [0.2, 1.2, 0.8], [0.5, 1, 1]], "eases": ["OutQuad", "OutBack"]
///
/// Each key is its time and then its values. The eases lead from each key to the next;
/// the last one counts for the rest. Before the first and after the last key their
/// values hold.
struct KeyTrack {
    std::vector<std::vector<float>> keys;
    std::vector<Ease> eases { Ease::InOutSine };

    static void Describe(Type<KeyTrack>& type);

    /// Fills in the values of this moment; those that the keys do not have stay.
    void At(float time, std::span<float> values) const;
    /// The key that holds at this moment.
    std::size_t KeyAt(float time) const;
    float Length() const { return keys.empty() || keys.back().empty() ? 0 : keys.back()[0]; }
};

} // namespace engine
