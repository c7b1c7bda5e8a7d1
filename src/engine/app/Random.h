#pragma once

#include <cstdint>

namespace engine {

/// The game's one source of chance.
class Random {
public:
    /// From `from` up to, but without, `to`; `from` when the range is empty.
    static int Whole(int from, int to);
    /// Between both, ends included.
    static float Decimal(float from, float to);
    static void SetSeed(std::uint64_t seed);
};

} // namespace engine
