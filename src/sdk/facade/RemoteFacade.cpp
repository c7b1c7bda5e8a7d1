#include "sdk/facade/RemoteFacade.h"

#include "sdk/runtime/remote/RemoteConfigManager.h"

namespace Talvo {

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
    return static_cast<int>(GetRemoteLong(key, defaultValue));
}
std::int64_t RemoteFacade::GetRemoteLong(std::string_view key, std::int64_t defaultValue)
{
    const Value* value = RemoteConfigManager::Find(key);
    return value == nullptr ? defaultValue : ToInteger(*value, defaultValue);
}
double RemoteFacade::GetRemoteDouble(std::string_view key, double defaultValue)
{
    const Value* value = RemoteConfigManager::Find(key);
    return value == nullptr ? defaultValue : ToNumber(*value, defaultValue);
}
bool RemoteFacade::GetRemoteBool(std::string_view key, bool defaultValue)
{
    const Value* value = RemoteConfigManager::Find(key);
    return value == nullptr ? defaultValue : ToBool(*value, defaultValue);
}

} // namespace Talvo
