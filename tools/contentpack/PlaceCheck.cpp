#include "contentpack/PlaceCheck.h"

#include "engine/types/Failure.h"

#include <algorithm>

namespace contentpack {

namespace fs = std::filesystem;
using engine::Json;

namespace {

struct Setting {
    std::string_view name;
    std::size_t numbers = 0; ///< that it must have; 0: it may be missing
    std::string_view meaning = {};
};

constexpr Setting Settings[] = {
    { "unlockArea", 4, "the order in which the quarters open" },
    { "camera", 3, "x, y and half the height of the first view" },
    { "thumbnail", 3, "left, top and side of a square" },
    { "base" },
    { "borrows" },
    { "light" },
    { "sounds" },
    { "movingTogether" },
    { "movingAlways" },
};

constexpr std::string_view LightSettings[] = { "tint", "haze", "leaves", "vivid" };

bool HasNumbers(const Json* value, std::size_t count)
{
    return value != nullptr && value->Items().size() == count && std::ranges::all_of(value->Items(), &Json::IsNumber);
}

/// The name of what is heard, or in `sound` when it has a place.
void CheckSound(const Json& sound, const fs::path& recipes, std::vector<std::string>& mistakes)
{
    const std::string name = (sound.IsObject() ? sound["sound"] : sound).ToText();
    if (fs::exists(recipes) && !fs::exists(recipes / (name + ".json"))) {
        mistakes.push_back(sound.Where() + ": there is no sound '" + name + "' in assets/sounds");
    }
    if (sound.IsObject() && (!HasNumbers(sound.Find("at"), 2) || !sound["reach"].IsNumber())) {
        mistakes.push_back(sound.Where() + R"(: a sound with a place needs "at": [x, y] and "reach")");
    }
}

} // namespace

void CheckSettings(const PlaceSources& sources)
{
    std::vector<std::string> mistakes;
    for (const auto& [name, value] : sources.settings.Fields()) {
        if (std::ranges::find(Settings, name, &Setting::name) == std::end(Settings)) {
            mistakes.push_back(value.Where() + ": a place has no setting '" + name + "'");
        }
    }
    for (const auto& [name, value] : sources.settings["light"].Fields()) {
        if (std::ranges::find(LightSettings, name) == std::end(LightSettings)) {
            mistakes.push_back(value.Where() + ": a light has no setting '" + name + "'");
        }
    }
    for (const Setting& setting : Settings) {
        const Json* value = sources.settings.Find(setting.name);
        if (setting.numbers > 0 && !HasNumbers(value, setting.numbers)) {
            mistakes.push_back((value != nullptr ? value->Where() : (sources.own / "place.json").string()) + ": '"
                + std::string(setting.name) + "' needs " + std::to_string(setting.numbers)
                + " numbers: " + std::string(setting.meaning));
        }
    }
    const fs::path recipes = fs::absolute(sources.shared).parent_path().parent_path() / "assets" / "sounds";
    for (const Json& sound : sources.settings["sounds"].Items()) {
        CheckSound(sound, recipes, mistakes);
    }
    if (!mistakes.empty()) {
        std::string all;
        for (const std::string& mistake : mistakes) {
            all += (all.empty() ? "" : "\n") + mistake;
        }
        throw engine::FormatFailure(all);
    }
}

} // namespace contentpack
