#include "sdk/facade/RemoteFacade.h"

#include "engine/app/Log.h"
#include "engine/json/JsonConvert.h"
#include "sdk/runtime/remote/RemoteConfigManager.h"

#include <utility>

namespace Talvo {

namespace {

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

void RemoteFacade::FetchAllRemote(bool immediately)
{
    RemoteConfigManager::FetchAll(immediately);
}

std::string RemoteFacade::GetRemoteString(std::string_view key, std::string_view defaultValue)
{
    const Value* value = RemoteConfigManager::Find(key);
    return value == nullptr ? std::string(defaultValue) : ToText(*value);
}
int RemoteFacade::GetRemoteInt(std::string_view key, int defaultValue)
{
    return Read(key, defaultValue, &ToInt);
}
std::int64_t RemoteFacade::GetRemoteLong(std::string_view key, std::int64_t defaultValue)
{
    return Read(key, defaultValue, &ToInteger);
}
double RemoteFacade::GetRemoteDouble(std::string_view key, double defaultValue)
{
    return Read(key, defaultValue, &ToNumber);
}
float RemoteFacade::GetRemoteFloat(std::string_view key, float defaultValue)
{
    return static_cast<float>(GetRemoteDouble(key, defaultValue));
}
bool RemoteFacade::GetRemoteBool(std::string_view key, bool defaultValue)
{
    return Read(key, defaultValue, &ToBool);
}

RemoteData RemoteFacade::GetRemoteAllValues()
{
    return RemoteConfigManager::GetAllValues();
}
std::optional<std::string> RemoteFacade::GetRemoteStaticValue(const std::string& key)
{
    return RemoteConfigManager::GetStaticValue(key);
}

// Sections.

void RemoteFacade::RegisterRemoteConfig(const std::string& key, const std::string& defaultValue)
{
    RemoteConfigManager::RegisterConfig(key, defaultValue);
}

void RemoteFacade::ReadRemoteConfig(const std::string& key, const engine::TypeInfo& type, void* section)
{
    const std::string text = RemoteConfigManager::GetConfig(key);
    try {
        if (!text.empty()) {
            engine::ReadObject(type, section, engine::Json::Parse(text), { engine::JsonFlavour::Compact, nullptr });
        }
    } catch (const engine::Failure& failure) {
        engine::Log::Error("The remote section '" + key + "' is damaged: " + failure.what());
    }
}

void RemoteFacade::RegisterOnValueChanged(const std::string& key, ValueChanged listener)
{
    RemoteConfigManager::RegisterOnValueChanged(key, std::move(listener));
}
void RemoteFacade::UnRegisterOnValueChanged(const std::string& key, const ValueChanged& listener)
{
    RemoteConfigManager::UnRegisterOnValueChanged(key, listener);
}

} // namespace Talvo
