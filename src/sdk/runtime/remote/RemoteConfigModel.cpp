#include "sdk/runtime/remote/RemoteConfigModel.h"

#include "engine/app/Clock.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Preferences.h"

namespace Talvo {

namespace {

constexpr const char* PreferencesKey = "comr.talvo.remote.model.save";
constexpr double SaveInterval = 2; // seconds

} // namespace

void RemoteConfigModel::Describe(engine::Type<RemoteConfigModel>& type)
{
    type.Field("configs", &RemoteConfigModel::configs);
    type.Field("last_modified", &RemoteConfigModel::last_modified);
}

RemoteConfigModel RemoteConfigModel::LoadOrCreate()
{
    try {
        if (const std::string text = engine::Preferences::GetText(PreferencesKey); !text.empty()) {
            return engine::FromJson<RemoteConfigModel>(text, engine::JsonFlavour::Record);
        }
    } catch (const engine::FormatFailure&) {
        // The next fetch brings them all.
    }
    return {};
}

bool RemoteConfigModel::IsConfig(const std::string& value)
{
    constexpr const char* Blanks = " \t\r\n";
    const std::size_t first = value.find_first_not_of(Blanks), last = value.find_last_not_of(Blanks);
    return first != value.npos && value[first] == '{' && value[last] == '}' && value.find("\"enable\":") != value.npos;
}

void RemoteConfigModel::SetDefaultConfig(const std::string& key, const std::string& json)
{
    if (!configs.Contains(key)) {
        configs.Set(key, json);
        SaveSoon();
    }
}

void RemoteConfigModel::UpdateConfigs(const Texts& values)
{
    for (const auto& [key, value] : values) {
        if (IsConfig(value)) {
            configs.Set(key, value);
        }
    }
    Save();
}

void RemoteConfigModel::SaveSoon()
{
    if (engine::Clock::UnscaledTime() - _lastSavedTime > SaveInterval) {
        Save();
    }
}

void RemoteConfigModel::Save()
{
    last_modified = static_cast<std::int64_t>(engine::Calendar::UnixSeconds());
    _lastSavedTime = engine::Clock::UnscaledTime();
    engine::Preferences::SetText(PreferencesKey, engine::ToJson(*this, engine::JsonFlavour::Record));
}

} // namespace Talvo
