#pragma once

#include "engine/types/OrderedMap.h"
#include "sdk/outside/CloudBackend.h"

namespace engine {
template <class T> class Type;
}

namespace Talvo {

class LocalCloudBackend;

/// Serves what the stand-in's settings hold, and keeps what was activated in
/// "/Outside/remote_values.json" in the data folder.
class LocalRemoteValues : public RemoteValues {
public:
    explicit LocalRemoteValues(LocalCloudBackend& backend);

    void SetDefaults(const RemoteData& added) override;
    void SetFetchTimeout(double seconds) override { fetchTimeout = seconds; }
    void Fetch(double cacheSeconds, std::function<void(bool)> answer) override;
    void Activate(std::function<void(bool)> answer) override;
    std::vector<std::string> Keys() const override;
    const Value* Find(std::string_view key) const override;
    void OnUpdate(Notice notice) override { notices.push_back(std::move(notice)); }

    /// For tests: these values have changed at the service, which says so.
    void Announce(const std::vector<std::string>& keys, const std::string& failure = {});

    int serverQuestions = 0; ///< fetches that reached the service

    using Texts = engine::OrderedMap<std::string, std::string>;
    struct Kept {
        static void Describe(engine::Type<Kept>& type);
        double fetchedAt = 0; ///< seconds since 1970
        Texts active;
    };

private:
    void Use(const Texts& texts);

    LocalCloudBackend& backend;
    Kept kept;
    Texts fetched;
    RemoteData active, defaults;
    std::vector<Notice> notices;
    double fetchTimeout = 60; // seconds
};

} // namespace Talvo
