/*
 * Replaces parts of strings, lowers their case, joins them in reading order and wraps them in
 * colour and bold tags.
 */
#include "core/TextTools.h"

#include "core/ILUtil.h"

#include <algorithm>
#include <cctype>

namespace vistoro {

std::string Replace(std::string text, const std::string& part, const std::string& by)
{
    // The search goes on behind the inserted text, so that is never replaced again: "a" by "aa"
    // turns "aba" into "aabaa".
    for (std::size_t at = text.find(part); at != text.npos; at = text.find(part, at + by.size())) {
        text.replace(at, part.size(), by);
    }
    return text;
}

std::string LowerCase(std::string text)
{
    // The letter is taken as unsigned because std::tolower is undefined for most negative values.
    std::ranges::transform(
        text, text.begin(), [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    return text;
}

std::string Line(std::initializer_list<std::string> parts)
{
    std::string line;
    for (const std::string& part : parts) {
        // For right-to-left languages each part goes in front: A, B, C become CBA.
        line = ILUtil::CurrentIsRTLLanguage() ? part + line : line + part;
    }
    return line;
}

std::string Coloured(const std::string& text)
{
    return std::string("<color=") + EmphasisColor + ">" + text + "</color>";
}

std::string Emphasis(const std::string& text)
{
    return "<b>" + Coloured(text) + "</b>";
}

std::string Emphasis(int number)
{
    return Emphasis(std::to_string(number));
}

} // namespace vistoro
