#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Text as whole letters instead of bytes. Damaged bytes become U+FFFD.
std::u32string ToLetters(std::string_view text);
std::string FromLetters(std::u32string_view letters);

/// Arabic, Hebrew and their like.
bool IsRightToLeftLetter(char32_t letter);
/// Letters of all other scripts.
bool IsLeftToRightLetter(char32_t letter);
/// A mark that sits on the letter before it and has no width of its own.
bool IsCombiningMark(char32_t letter);

} // namespace engine
