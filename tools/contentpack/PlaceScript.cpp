#include "contentpack/PlaceScript.h"

#include "contentpack/Cache.h"
#include "engine/types/Failure.h"

#include <charconv>
#include <sstream>

namespace contentpack {

namespace {

double ReadNumber(std::string_view text, const ScriptLine& line)
{
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) {
        line.Fail("'" + std::string(text) + "' is no number");
    }
    return value;
}

} // namespace

const std::string* ScriptLine::Find(std::string_view name) const
{
    for (const auto& [setting, value] : settings) {
        if (setting == name) {
            return &value;
        }
    }
    return nullptr;
}

double ScriptLine::Number(std::string_view name, double otherwise) const
{
    const std::string* value = Find(name);
    return value == nullptr ? otherwise : ReadNumber(*value, *this);
}

double ScriptLine::Number(std::size_t word) const
{
    if (word >= words.size()) {
        Fail("a number is missing at the end");
    }
    return ReadNumber(words[word], *this);
}

std::pair<double, double> ScriptLine::Range(std::string_view name, double otherwise) const
{
    const std::string* value = Find(name);
    if (value == nullptr) {
        return { otherwise, otherwise };
    }
    const std::size_t dots = value->find("..");
    if (dots == std::string::npos) {
        return { ReadNumber(*value, *this), ReadNumber(*value, *this) };
    }
    return { ReadNumber(std::string_view(*value).substr(0, dots), *this),
        ReadNumber(std::string_view(*value).substr(dots + 2), *this) };
}

void ScriptLine::Fail(const std::string& reason) const
{
    throw engine::FormatFailure(source + ": " + reason);
}

std::vector<ScriptLine> ReadScript(const std::filesystem::path& file)
{
    const Bytes bytes = ReadFile(file);
    std::istringstream text(std::string(bytes.begin(), bytes.end()));
    std::vector<ScriptLine> lines;
    int number = 0;
    for (std::string row; std::getline(text, row);) {
        ScriptLine line;
        line.source = file.string() + ":" + std::to_string(++number);
        std::istringstream parts(row);
        for (std::string part; parts >> part && part != "//";) {
            const std::size_t equals = part.find('=');
            if (equals == std::string::npos) {
                line.words.push_back(part);
            } else {
                line.settings.emplace_back(part.substr(0, equals), part.substr(equals + 1));
            }
        }
        if (!line.words.empty()) {
            lines.push_back(std::move(line));
        }
    }
    return lines;
}

std::vector<std::string> SplitNames(std::string_view list)
{
    std::vector<std::string> names;
    std::istringstream parts { std::string(list) };
    for (std::string name; std::getline(parts, name, ',');) {
        names.push_back(name);
    }
    return names;
}

} // namespace contentpack
