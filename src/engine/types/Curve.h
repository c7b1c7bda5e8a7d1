#pragma once

#include "engine/types/Vector.h"

#include <vector>

namespace engine {

template <class T> class Type;

/// A value over time, smooth through its keys. Before the first and after the
/// last key their values hold; between them the curve may leave 0 to 1.
struct Curve {
    struct Key {
        float time = 0, value = 0;
        float inSlope = 0, outSlope = 0; ///< value per unit of time, before and after the key
        static void Describe(Type<Key>& type);
        bool operator==(const Key&) const = default;
    };
    std::vector<Key> keys; ///< by time

    float At(float time) const;
    static void Describe(Type<Curve>& type);
    bool operator==(const Curve&) const = default;
};

/// A colour for every point from 0 to 1.
struct Gradient {
    struct Stop {
        float place = 0;
        Color color;
        static void Describe(Type<Stop>& type);
        bool operator==(const Stop&) const = default;
    };
    std::vector<Stop> stops; ///< by place

    Color At(float place) const;
    static void Describe(Type<Gradient>& type);
    bool operator==(const Gradient&) const = default;
};

} // namespace engine
