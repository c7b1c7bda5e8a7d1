#include "engine/ui/Theme.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/json/Json.h"
#include "engine/types/ValueType.h"

#include <map>
#include <string>

namespace engine {

namespace {

/// The theme file, read on first use.
struct ThemeState {
    ThemeState()
    {
        const Ref<TextAsset> file = Assets::LoadNow<TextAsset>("theme");
        if (!file) {
            return;
        }
        try {
            data = Json::Parse(file->Text(), "theme.json");
        } catch (const Failure& failure) {
            Log::Error(std::string("theme.json: ") + failure.what());
        }
        for (const auto& [name, value] : data["colors"].Fields()) {
            try {
                ValueTypeOf<Color>().Read(&colors[name], value, {});
            } catch (const Failure& failure) {
                Log::Error(value.Where() + ": " + failure.what());
                colors.erase(name);
            }
        }
    }

    Json data;
    std::map<std::string, Color, std::less<>> colors;
};

} // namespace

std::optional<Color> Theme::FindColor(std::string_view name)
{
    const auto& colors = PerRun<ThemeState>().colors;
    const auto found = colors.find(name);
    return found == colors.end() ? std::nullopt : std::optional(found->second);
}

const Json& Theme::TextStyle(std::string_view name)
{
    return PerRun<ThemeState>().data["textStyles"][name];
}

} // namespace engine
