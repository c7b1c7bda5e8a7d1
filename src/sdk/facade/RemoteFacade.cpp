#include "sdk/facade/RemoteFacade.h"

#include "engine/app/Log.h"
#include "engine/json/JsonConvert.h"
#include "sdk/runtime/remote/RemoteConfigManager.h"

namespace Talvo {

void RemoteFacade::FetchAllRemote(bool immediately)
{
    RemoteConfigManager::FetchAll(immediately);
}

std::string RemoteFacade::GetRemoteString(std::string_view key, std::string_view defaultValue)
{
    return RemoteConfigManager::GetString(key, defaultValue);
}
int RemoteFacade::GetRemoteInt(std::string_view key, int defaultValue)
{
    return RemoteConfigManager::GetInt(key, defaultValue);
}
std::int64_t RemoteFacade::GetRemoteLong(std::string_view key, std::int64_t defaultValue)
{
    return RemoteConfigManager::GetLong(key, defaultValue);
}
double RemoteFacade::GetRemoteDouble(std::string_view key, double defaultValue)
{
    return RemoteConfigManager::GetDouble(key, defaultValue);
}
float RemoteFacade::GetRemoteFloat(std::string_view key, float defaultValue)
{
    return RemoteConfigManager::GetFloat(key, defaultValue);
}
bool RemoteFacade::GetRemoteBool(std::string_view key, bool defaultValue)
{
    return RemoteConfigManager::GetBool(key, defaultValue);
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

bool RemoteFacade::ReadRemoteConfig(const std::string& key, const engine::TypeInfo& type, void* section)
{
    const std::string text = RemoteConfigManager::GetConfig(key);
    try {
        if (!text.empty()) {
            engine::ReadObject(type, section, engine::Json::Parse(text), { engine::JsonFlavour::Compact, nullptr });
        }
        return true;
    } catch (const engine::Failure& failure) {
        engine::Log::Error("The remote section '" + key + "' is damaged: " + failure.what());
        return false;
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
