#include "player/Command.h"

#include "engine/types/Failure.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cstdlib>

namespace player {

using engine::FormatFailure;

namespace {

std::optional<double> NumberIn(const std::string& word)
{
    char* end = nullptr;
    const double number = std::strtod(word.c_str(), &end);
    return word.empty() || *end != 0 ? std::nullopt : std::optional(number);
}

bool IsValue(std::string_view part)
{
    return part.find_first_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ") != part.npos;
}

/// "X" and "Y2" are places: a name doesn't fit there.
bool IsPlace(std::string_view name)
{
    return name.front() == 'X' || name.front() == 'Y';
}

} // namespace

Line::Line(std::string text, int number) : written(std::move(text)), number(number)
{
    bool isQuoted = false, isInWord = false;
    for (std::size_t i = 0; i < written.size(); ++i) {
        const char c = written[i];
        const bool isSpace = std::isspace(static_cast<unsigned char>(c)) != 0 && !isQuoted;
        if (c == '#' && !isInWord) {
            break; // the rest is a comment
        }
        if (!isSpace && !isInWord) {
            words.push_back({ "", i });
        }
        isInWord = !isSpace;
        if (c == '"') {
            isQuoted = !isQuoted;
        } else if (isInWord) {
            words.back().text += c;
        }
        end = isInWord ? i + 1 : end;
    }
}

const std::string& Values::Text(std::string_view name) const
{
    return values.find(name)->second;
}

double Values::Number(std::string_view name) const
{
    const std::string& text = Text(name);
    const std::optional<double> number = NumberIn(text);
    if (!number) {
        throw FormatFailure(fmt::format("'{}' is no number", text));
    }
    return *number;
}

std::optional<Values> ValuesOf(std::string_view form, const Line& line)
{
    std::map<std::string, std::string, std::less<>> values;
    std::size_t next = 0; // word of the line
    while (!form.empty()) {
        std::string_view part = form.substr(0, form.find(' '));
        form.remove_prefix(std::min(form.size(), part.size() + 1));
        const bool isOptional = part.starts_with('[');
        part = isOptional ? part.substr(1, part.size() - 2) : part;
        if (next == line.words.size()) {
            if (isOptional) {
                continue;
            }
            return std::nullopt;
        }
        const Line::Word& word = line.words[next++];
        if (part.ends_with("...")) {
            values.emplace(part.substr(0, part.size() - 3), line.written.substr(word.begin, line.end - word.begin));
            next = line.words.size();
        } else if (IsValue(part)) {
            if (IsPlace(part) && !NumberIn(word.text)) {
                return std::nullopt;
            }
            values.emplace(part, word.text);
        } else if (word.text != part) {
            return std::nullopt;
        }
    }
    return next == line.words.size() ? std::optional(Values(std::move(values))) : std::nullopt;
}

} // namespace player
