#include "engine/types/Md5.h"

#include <bit>
#include <cmath>
#include <string>

namespace engine {

namespace {

using Words = std::array<std::uint32_t, 4>;

constexpr int Shifts[4][4] = { { 7, 12, 17, 22 }, { 5, 9, 14, 20 }, { 4, 11, 16, 23 }, { 6, 10, 15, 21 } };

std::uint32_t ReadWord(const char* bytes)
{
    std::uint32_t word = 0;
    for (int i = 3; i >= 0; --i) {
        word = word << 8 | static_cast<std::uint8_t>(bytes[i]);
    }
    return word;
}

/// 64 bytes.
void AddBlock(Words& state, const char* block)
{
    auto [a, b, c, d] = state;
    for (unsigned i = 0; i < 64; ++i) {
        const unsigned round = i / 16;
        const std::uint32_t mixed = round == 0 ? (b & c) | (~b & d)
            : round == 1                       ? (d & b) | (~d & c)
            : round == 2                       ? b ^ c ^ d
                                               : c ^ (b | ~d);
        const unsigned place = (round == 0 ? i : round == 1 ? 5 * i + 1 : round == 2 ? 3 * i + 5 : 7 * i) % 16;
        const auto constant = static_cast<std::uint32_t>(std::fabs(std::sin(i + 1.0)) * 4294967296.0);
        const std::uint32_t sum = a + mixed + constant + ReadWord(block + 4 * place);
        a = d;
        d = c;
        c = b;
        b += std::rotl(sum, Shifts[round][i % 4]);
    }
    state = { state[0] + a, state[1] + b, state[2] + c, state[3] + d };
}

} // namespace

std::array<std::uint8_t, 16> Md5(std::string_view text)
{
    std::string message(text);
    message += '\x80';
    message.resize((message.size() + 8 + 63) / 64 * 64 - 8);
    for (int i = 0; i < 8; ++i) {
        message += static_cast<char>(std::uint64_t(text.size()) * 8 >> 8 * i);
    }
    Words state { 0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476 };
    for (std::size_t i = 0; i < message.size(); i += 64) {
        AddBlock(state, message.data() + i);
    }
    std::array<std::uint8_t, 16> digest;
    for (std::size_t i = 0; i < digest.size(); ++i) {
        digest[i] = static_cast<std::uint8_t>(state[i / 4] >> 8 * (i % 4));
    }
    return digest;
}

} // namespace engine
