#include "sdk/runtime/remote/RemoteConfigManager.h"

#include "engine/app/GuardedEvent.h"
#include "engine/app/Log.h"
#include "sdk/outside/CloudBackend.h"
#include "sdk/runtime/remote/RemoteConfigModel.h"

#include <map>
#include <utility>

namespace Talvo {

using engine::Log;

namespace {

const std::string Tag = "[Remote]";
using Listeners = engine::GuardedEvent<const std::string&, const std::string&>;

struct RemoteState {
    RemoteValues* service = nullptr; // null: the defaults are all we have
    bool isInitialised = false, isDebug = false;
    bool isFailing = false; // the last fetch
    double fetchIntervalHours = 0;
    RemoteData defaultValues;
    engine::Event<bool> onFetchCompleted;
    std::map<std::string, Listeners> changeEvents;
    RemoteConfigModel::Texts staticValues; // as of the last fetch
    RemoteConfigModel model = RemoteConfigModel::LoadOrCreate();
};

RemoteState& State()
{
    return engine::PerRun<RemoteState>();
}

std::string CurrentText(const std::string& key)
{
    const Value* value = State().service->Find(key);
    return value == nullptr ? std::string() : ToText(*value);
}

void TellListeners(const std::string& key, const std::string& value)
{
    if (const auto found = State().changeEvents.find(key); found != State().changeEvents.end()) {
        found->second(key, value);
    }
}

void OnFetchDataCompleted()
{
    RemoteConfigModel::Texts values;
    for (const std::string& key : State().service->Keys()) {
        values.Set(key, CurrentText(key));
    }
    State().model.UpdateConfigs(values);
    const RemoteConfigModel::Texts before = std::exchange(State().staticValues, values);
    for (const auto& [key, value] : values) {
        if (const std::string* old = before.Find(key); old == nullptr || *old != value) {
            TellListeners(key, value);
        }
    }
}

void OnActivated(bool isSuccess)
{
    if (isSuccess) {
        Log::Info("[REMOTE] --- ActiveAsync success!");
        OnFetchDataCompleted();
    } else {
        Log::Error(Tag + " --- Active AllConfigs fails: Faulted");
    }
    State().onFetchCompleted(isSuccess);
}

void OnFetched(bool isSuccess)
{
    if (isSuccess) {
        State().isFailing = false;
        State().service->Activate(OnActivated);
    } else {
        // Without a network they fail every few seconds: one error says it all.
        const std::string line = Tag + " --- Fetch AllConfigs fails: Faulted";
        std::exchange(State().isFailing, true) ? Log::Info(line) : Log::Error(line);
        State().onFetchCompleted(false);
    }
}

/// The service says by itself that values have changed.
void OnUpdate(const std::vector<std::string>& keys, const std::string& failure)
{
    if (!failure.empty()) {
        Log::Error(Tag + " --- RemoteConfigError: " + failure);
        return;
    }
    State().service->Activate([keys](bool isSuccess) {
        for (const std::string& key : isSuccess ? keys : std::vector<std::string>()) {
            TellListeners(key, CurrentText(key));
        }
    });
}

/// A value that makes no sense counts as none, so that a slip at the publisher's leaves the game as it was made.
template <class T> T Read(std::string_view key, T defaultValue, T (*convert)(const Value& value, T unreadable))
{
    T result = defaultValue;
    for (const Value* value : { RemoteConfigManager::FindDefault(key), RemoteConfigManager::Find(key) }) {
        result = value == nullptr ? result : convert(*value, result);
    }
    return result;
}

int ToInt(const Value& value, int unreadable)
{
    const std::int64_t number = ToInteger(value, unreadable);
    return std::in_range<int>(number) ? static_cast<int>(number) : unreadable;
}

} // namespace

void RemoteConfigManager::AddDefaultValues(const RemoteData& defaults)
{
    for (const auto& [key, value] : defaults) {
        State().defaultValues.insert_or_assign(key, value);
    }
    if (State().service != nullptr) {
        State().service->SetDefaults(defaults);
    }
}

void RemoteConfigManager::Init(const RemoteData& defaults, double fetchIntervalHours, bool isDebug)
{
    RemoteState& state = State();
    if (state.isInitialised) {
        return;
    }
    state.fetchIntervalHours = fetchIntervalHours;
    state.isDebug = isDebug;
    AddDefaultValues(defaults);
    state.service = CloudBackend::Current().Remote();
    if (state.service == nullptr) {
        Log::Error(Tag + " Can't find FirebaseRemoteConfig.DefaultInstance, init failed.");
        return;
    }
    state.isInitialised = true;
    state.service->SetFetchTimeout(DefaultFetchTimeout);
    state.service->OnUpdate(OnUpdate);
    state.service->SetDefaults(state.defaultValues);
    FetchAll(true);
}

void RemoteConfigManager::FetchAll(bool immediately)
{
    const RemoteState& state = State();
    if (!state.isInitialised) {
        Log::Error(Tag + " Mgr not ready, call Init first.");
        return;
    }
    constexpr double Hour = 3600; // seconds
    state.service->Fetch(immediately || state.isDebug ? 0 : state.fetchIntervalHours * Hour, OnFetched);
}

engine::Event<bool>& RemoteConfigManager::OnFetchCompleted()
{
    return State().onFetchCompleted;
}

const Value* RemoteConfigManager::Find(std::string_view key)
{
    CloudBackend& cloud = CloudBackend::Current();
    const RemoteValues* values = cloud.Remote();
    const Value* value = values == nullptr ? cloud.KeptRemoteValue(key) : values->Find(key);
    return value == nullptr ? FindDefault(key) : value;
}

const Value* RemoteConfigManager::FindDefault(std::string_view key)
{
    const RemoteData& defaults = State().defaultValues;
    const auto found = defaults.find(key);
    return found == defaults.end() ? nullptr : &found->second;
}

std::string RemoteConfigManager::GetString(std::string_view key, std::string_view defaultValue)
{
    const Value* value = Find(key);
    return value == nullptr ? std::string(defaultValue) : ToText(*value);
}
int RemoteConfigManager::GetInt(std::string_view key, int defaultValue)
{
    return Read(key, defaultValue, &ToInt);
}
std::int64_t RemoteConfigManager::GetLong(std::string_view key, std::int64_t defaultValue)
{
    return Read(key, defaultValue, &ToInteger);
}
double RemoteConfigManager::GetDouble(std::string_view key, double defaultValue)
{
    return Read(key, defaultValue, &ToNumber);
}
float RemoteConfigManager::GetFloat(std::string_view key, float defaultValue)
{
    return static_cast<float>(GetDouble(key, defaultValue));
}
bool RemoteConfigManager::GetBool(std::string_view key, bool defaultValue)
{
    return Read(key, defaultValue, &ToBool);
}

RemoteData RemoteConfigManager::GetAllValues()
{
    RemoteData values;
    if (const RemoteValues* service = State().service) {
        for (const std::string& key : service->Keys()) {
            values.emplace(key, *service->Find(key));
        }
    }
    return values;
}

std::optional<std::string> RemoteConfigManager::GetStaticValue(const std::string& key)
{
    const std::string* value = State().staticValues.Find(key);
    return value == nullptr ? std::nullopt : std::optional(*value);
}

void RemoteConfigManager::RegisterConfig(const std::string& key, const std::string& defaultJson)
{
    State().model.SetDefaultConfig(key, defaultJson);
}

std::string RemoteConfigManager::GetConfig(const std::string& key)
{
    const std::string* json = State().model.configs.Find(key);
    return json == nullptr ? std::string() : *json;
}

void RemoteConfigManager::RegisterOnValueChanged(const std::string& key, ValueChanged listener)
{
    State().changeEvents[key].Add(std::move(listener));
}

void RemoteConfigManager::UnRegisterOnValueChanged(const std::string& key, const ValueChanged& listener)
{
    State().changeEvents[key].Remove(listener);
}

} // namespace Talvo
