#include "sdk/facade/RemoteFacade.h"

#include "sdk/runtime/remote/RemoteConfigManager.h"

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
    return static_cast<int>(GetRemoteLong(key, defaultValue));
}
std::int64_t RemoteFacade::GetRemoteLong(std::string_view key, std::int64_t defaultValue)
{
    return Read(key, defaultValue, &ToInteger);
}
double RemoteFacade::GetRemoteDouble(std::string_view key, double defaultValue)
{
    return Read(key, defaultValue, &ToNumber);
}
bool RemoteFacade::GetRemoteBool(std::string_view key, bool defaultValue)
{
    return Read(key, defaultValue, &ToBool);
}

} // namespace Talvo
