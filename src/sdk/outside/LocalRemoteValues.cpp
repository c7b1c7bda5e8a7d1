#include "sdk/outside/LocalRemoteValues.h"

#include "engine/app/Clock.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "sdk/outside/StandIn.h"

namespace Talvo {

namespace {

constexpr const char* FileName = "remote_values.json";

}

void LocalRemoteValues::Kept::Describe(engine::Type<Kept>& type)
{
    type.Field("fetchedAt", &Kept::fetchedAt);
    type.Field("active", &Kept::active);
}

LocalRemoteValues::LocalRemoteValues(LocalCloudBackend& backend) : backend(backend), kept(ReadOutside<Kept>(FileName))
{
    // A content server on this machine has another address in every run: the kept one leads nowhere.
    for (auto& [key, text] : kept.active) {
        if (const std::string* current = backend.localValues.Find(key)) {
            text = *current;
        }
    }
    fetched = kept.active;
    Use(kept.active);
}

void LocalRemoteValues::Use(const Texts& texts)
{
    active = RemoteData(texts.begin(), texts.end());
}

void LocalRemoteValues::SetDefaults(const RemoteData& added)
{
    for (const auto& [key, value] : added) {
        defaults.insert_or_assign(key, value);
    }
}

void LocalRemoteValues::Fetch(double cacheSeconds, std::function<void(bool)> answer)
{
    if (backend.settings.isSilent) {
        AnswerAfter(fetchTimeout, [answer = std::move(answer)] { answer(false); });
        return;
    }
    const double age = engine::Calendar::UnixSeconds() - kept.fetchedAt;
    const bool isFresh = age >= 0 && age < cacheSeconds;
    backend.settings.AnswerLater([this, isFresh, answer = std::move(answer)] {
        const bool isSuccess = isFresh || (backend.IsReachable() && !backend.settings.isRefusing);
        if (isSuccess && !isFresh) {
            ++serverQuestions;
            kept.fetchedAt = engine::Calendar::UnixSeconds();
            fetched = backend.settings.remoteValues;
        }
        answer(isSuccess);
    });
}

void LocalRemoteValues::Activate(std::function<void(bool)> answer)
{
    backend.settings.AnswerLater([this, answer = std::move(answer)] {
        kept.active = fetched;
        Use(kept.active);
        KeepOutside(FileName, kept);
        answer(true);
    });
}

std::vector<std::string> LocalRemoteValues::Keys() const
{
    std::vector<std::string> keys;
    for (const auto& [key, text] : kept.active) {
        keys.push_back(key);
    }
    for (const auto& [key, value] : defaults) {
        if (!active.contains(key)) {
            keys.push_back(key);
        }
    }
    return keys;
}

const Value* LocalRemoteValues::Find(std::string_view key) const
{
    for (const RemoteData* values : { &active, &defaults }) {
        if (const auto found = values->find(key); found != values->end()) {
            return &found->second;
        }
    }
    return nullptr;
}

void LocalRemoteValues::Announce(const std::vector<std::string>& keys, const std::string& failure)
{
    backend.settings.AnswerLater([this, keys, failure] {
        fetched = backend.settings.remoteValues;
        for (const Notice& notice : std::vector(notices)) {
            notice(keys, failure);
        }
    });
}

} // namespace Talvo
