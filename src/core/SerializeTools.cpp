/*
 * Holds the checks made around parsing: one method refuses texts without an object, the other
 * judges a text by its outermost visible characters alone.
 */
#include "core/SerializeTools.h"

namespace vistoro {

engine::Json SerializeTools::ParseObject(std::string_view text, const std::string& isNull)
{
    if (text.empty()) {
        throw engine::NullReference(isNull);
    }
    engine::Json data = engine::Json::Parse(text);
    // The text "null" parses without a failure, so it has to be caught separately.
    if (data.IsNull()) {
        throw engine::NullReference(isNull + "\nDeserialize string is : " + std::string(text));
    }
    return data;
}

bool JsonParser::IsPlausible(std::string_view text)
{
    constexpr std::string_view WhiteSpace = " \t\r\n\v\f";
    const auto first = text.find_first_not_of(WhiteSpace);
    if (first == text.npos) {
        return false;
    }
    // A lone "{" is both first and last here, and so fails.
    const char begin = text[first], end = text[text.find_last_not_of(WhiteSpace)];
    return (begin == '{' && end == '}') || (begin == '[' && end == ']');
}

} // namespace vistoro
