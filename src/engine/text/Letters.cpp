#include "engine/text/Letters.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <cstdint>

namespace engine {

std::u32string ToLetters(std::string_view text)
{
    std::u32string letters;
    letters.reserve(text.size());
    const auto length = static_cast<std::int32_t>(text.size());
    for (std::int32_t i = 0; i < length;) {
        UChar32 letter = 0;
        U8_NEXT_OR_FFFD(text.data(), i, length, letter);
        letters.push_back(static_cast<char32_t>(letter));
    }
    return letters;
}

std::string FromLetters(std::u32string_view letters)
{
    std::string text;
    text.reserve(letters.size());
    for (const char32_t letter : letters) {
        char bytes[U8_MAX_LENGTH];
        std::int32_t length = 0;
        U8_APPEND_UNSAFE(bytes, length, letter);
        text.append(bytes, static_cast<std::size_t>(length));
    }
    return text;
}

bool IsRightToLeftLetter(char32_t letter)
{
    const UCharDirection direction = u_charDirection(static_cast<UChar32>(letter));
    return direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC;
}

bool IsLeftToRightLetter(char32_t letter)
{
    return u_charDirection(static_cast<UChar32>(letter)) == U_LEFT_TO_RIGHT;
}

bool IsCombiningMark(char32_t letter)
{
    return u_charDirection(static_cast<UChar32>(letter)) == U_DIR_NON_SPACING_MARK;
}

} // namespace engine
