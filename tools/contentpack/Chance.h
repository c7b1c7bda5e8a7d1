#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>

namespace contentpack {

/// Numbers that look random and are the same in every build. Everything that varies has a chance
/// of its own, named after what and where it is: a new palm in one corner leaves all others alone.
/// Never ask it twice in one expression: compilers differ in what they evaluate first.
class Chance {
public:
    explicit Chance(std::string_view name)
    {
        for (const char c : name) {
            state = (state ^ static_cast<unsigned char>(c)) * 0x100000001b3;
        }
    }

    /// From 0 up to, but without, `count`.
    std::size_t Pick(std::size_t count) { return static_cast<std::size_t>(Next() % std::max<std::size_t>(count, 1)); }
    double Between(double from, double to) { return from + (to - from) * static_cast<double>(Next() >> 11) / 0x1p53; }

private:
    std::uint64_t Next()
    {
        state += 0x9e3779b97f4a7c15;
        std::uint64_t mixed = (state ^ state >> 30) * 0xbf58476d1ce4e5b9;
        mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
        return mixed ^ mixed >> 31;
    }

    std::uint64_t state = 0xcbf29ce484222325;
};

} // namespace contentpack
