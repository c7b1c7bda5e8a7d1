#include "sdk/runtime/remote/RemoteConfigManager.h"

#include "engine/app/App.h"
#include "sdk/outside/CloudBackend.h"

namespace Talvo {

namespace {

struct RemoteState {
    RemoteData defaults, fetched;
    engine::Event<bool> onFetchCompleted;
};

RemoteState& State()
{
    return engine::PerRun<RemoteState>();
}

} // namespace

void RemoteConfigManager::AddDefaultValues(const RemoteData& defaults)
{
    for (const auto& [key, value] : defaults) {
        State().defaults.insert_or_assign(key, value);
    }
}

void RemoteConfigManager::Init(const RemoteData& defaults, double, bool)
{
    AddDefaultValues(defaults);
    FetchAll(true);
}

void RemoteConfigManager::FetchAll(bool)
{
    CloudBackend::Current().FetchRemoteValues([](const std::optional<RemoteData>& values) {
        if (values) {
            State().fetched = *values;
        }
        State().onFetchCompleted(values.has_value());
    });
}

engine::Event<bool>& RemoteConfigManager::OnFetchCompleted()
{
    return State().onFetchCompleted;
}

const Value* RemoteConfigManager::Find(std::string_view key)
{
    for (const RemoteData* values : { &State().fetched, &State().defaults }) {
        if (const auto found = values->find(key); found != values->end()) {
            return &found->second;
        }
    }
    return nullptr;
}

} // namespace Talvo
