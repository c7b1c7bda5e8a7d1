#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace engine {

/// The MD5 digest: good for telling texts apart and for ids that others compute the same way,
/// useless against an attacker.
std::array<std::uint8_t, 16> Md5(std::string_view text);

} // namespace engine
