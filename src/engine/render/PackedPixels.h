#pragma once

#include "engine/render/Texture.h"

namespace engine {

/// The engine's own picture files: for drawn art smaller than PNG, and unpacked some
/// thirty times as fast, which is what a start waits for. The content tool writes
/// them; `Pixels::Decode` reads them like all others.
class PackedPixels {
public:
    static std::vector<std::uint8_t> Pack(const Pixels& pixels);
    static bool IsPacked(std::span<const std::uint8_t> file);
    /// Empty for damaged files and for those larger than `largestSide`.
    static Pixels Unpack(std::span<const std::uint8_t> file, int largestSide);
};

} // namespace engine
