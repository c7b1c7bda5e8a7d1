#include "engine/text/Texts.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/json/Json.h"
#include "engine/text/ReadingOrder.h"

#include <unicode/uloc.h>

#include <set>
#include <unordered_map>

namespace engine {

namespace {

constexpr const char* English = "en";

using Table = std::unordered_map<std::string, std::string>;

struct TextState {
    std::string language = English;
    bool isRightToLeft = false; // asked often
    std::unordered_map<std::string, Table> tables; // by language; loaded on first use
    std::set<std::string, std::less<>> unknownKeys;
    Event<> languageChanged;
};

const Table& TableOf(const std::string& language)
{
    auto& tables = PerRun<TextState>().tables;
    const auto known = tables.find(language);
    if (known != tables.end()) {
        return known->second;
    }
    Table& table = tables[language];
    if (const auto text = Assets::PackagedText("texts/" + language)) {
        App::Guard([&] {
            const Json all = Json::Parse(*text);
            for (const auto& [key, value] : all.Fields()) {
                table[key] = value.ToText();
            }
        });
    }
    return table;
}

const std::string* Find(const std::string& language, const std::string& key)
{
    const Table& table = TableOf(language);
    const auto found = table.find(key);
    return found == table.end() || found->second.empty() ? nullptr : &found->second;
}

} // namespace

const std::string& Texts::Language()
{
    return PerRun<TextState>().language;
}

void Texts::SetLanguage(std::string code)
{
    TextState& state = PerRun<TextState>();
    state.language = TableOf(code).empty() ? English : std::move(code);
    state.isRightToLeft = uloc_isRightToLeft(state.language.c_str());
    state.languageChanged();
}

Event<>& Texts::LanguageChanged()
{
    return PerRun<TextState>().languageChanged;
}

bool Texts::IsRightToLeft()
{
    return PerRun<TextState>().isRightToLeft;
}

std::string Texts::Get(std::string_view key)
{
    const std::string name(key);
    if (const std::string* text = Find(Language(), name)) {
        return IsRightToLeft() ? ToDrawingOrder(*text) : *text;
    }
    if (const std::string* text = Find(English, name)) {
        return *text;
    }
    if (PerRun<TextState>().unknownKeys.insert(name).second) {
        Log::Warning("There is no text '" + name + "'");
    }
    return name;
}

} // namespace engine
