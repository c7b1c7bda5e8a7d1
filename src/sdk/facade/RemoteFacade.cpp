#include "sdk/facade/RemoteFacade.h"

#include "engine/app/App.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/CloudBackend.h"

namespace Talvo {

namespace {

struct Fetched {
    RemoteData values;
};

const Value* FindRemote(std::string_view key)
{
    const RemoteData& fetched = engine::PerRun<Fetched>().values;
    for (const RemoteData* values : { &fetched, &TalvoSDK::InitConfig().DefaultRemoteData }) {
        if (const auto found = values->find(key); found != values->end()) {
            return &found->second;
        }
    }
    return nullptr;
}

} // namespace

void RemoteFacade::FetchAllRemote(bool)
{
    CloudBackend::Current().FetchRemoteValues([](const std::optional<RemoteData>& values) {
        if (values) {
            engine::PerRun<Fetched>().values = *values;
        }
        TalvoSDK::Callbacks().Remote.OnRemoteFetchComplete(values.has_value());
    });
}

std::string RemoteFacade::GetRemoteString(std::string_view key, std::string_view defaultValue)
{
    const Value* value = FindRemote(key);
    return value == nullptr ? std::string(defaultValue) : ToText(*value);
}
int RemoteFacade::GetRemoteInt(std::string_view key, int defaultValue)
{
    return static_cast<int>(GetRemoteLong(key, defaultValue));
}
std::int64_t RemoteFacade::GetRemoteLong(std::string_view key, std::int64_t defaultValue)
{
    const Value* value = FindRemote(key);
    return value == nullptr ? defaultValue : ToInteger(*value, defaultValue);
}
double RemoteFacade::GetRemoteDouble(std::string_view key, double defaultValue)
{
    const Value* value = FindRemote(key);
    return value == nullptr ? defaultValue : ToNumber(*value, defaultValue);
}
bool RemoteFacade::GetRemoteBool(std::string_view key, bool defaultValue)
{
    const Value* value = FindRemote(key);
    return value == nullptr ? defaultValue : ToBool(*value, defaultValue);
}

} // namespace Talvo
