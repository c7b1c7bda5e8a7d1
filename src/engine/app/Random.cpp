#include "engine/app/Random.h"

#include "engine/app/App.h"

#include <random>

namespace engine {

namespace {

struct RandomState {
    std::mt19937_64 generator { std::random_device()() };
};

/// From 0 up to, but without, 1; the same on every machine, unlike the standard distributions.
double Fraction()
{
    return static_cast<double>(PerRun<RandomState>().generator() >> 11) * 0x1p-53;
}

} // namespace

int Random::Whole(int from, int to)
{
    return to <= from ? from : from + static_cast<int>(Fraction() * (static_cast<double>(to) - from));
}

float Random::Decimal(float from, float to)
{
    return from + static_cast<float>(Fraction()) * (to - from);
}

void Random::SetSeed(std::uint64_t seed)
{
    PerRun<RandomState>().generator.seed(seed);
}

} // namespace engine
