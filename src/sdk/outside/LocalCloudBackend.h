#pragma once

#include "engine/types/OrderedMap.h"
#include "sdk/outside/CloudBackend.h"
#include "sdk/outside/Journal.h"

#include <memory>

namespace engine {
class Database;
template <class T> class Type;
} // namespace engine

namespace Talvo {

/// How the stand-in behaves: read once from "/Outside/cloud.json" in the data
/// folder, and free to be changed by tests.
struct CloudSettings {
    static void Describe(engine::Type<CloudSettings>& type);

    bool isAvailable = true; ///< false: no part of the backend can be used
    double answerSeconds = 0.1; ///< real time until an answer comes
    bool isRefusing = false; ///< reads fail, writes are lost
    bool isSilent = false; ///< documents are never answered
    std::string userId = "local-player"; ///< who has signed in; empty: nobody
    engine::OrderedMap<std::string, std::string> remoteValues;
};

/// The cloud on this machine: it notes down what it is told, serves remote values
/// from its settings, and keeps documents in a database. Without a network it can't be
/// reached, like the real one.
class LocalCloudBackend : public CloudBackend {
public:
    static LocalCloudBackend& Instance();
    LocalCloudBackend();
    ~LocalCloudBackend() override;

    CloudSettings settings;
    Journal analytics { "analytics" }, crashReports { "crashes" };

    void Start(std::function<void(bool)> answer) override;
    void LogEvent(const std::string& name, const EventData& data) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void SetScreen(const std::string& name, const std::string& className) override;
    void AddCrashLog(const std::string& line) override;
    void SetCrashKey(const std::string& key, const std::string& value) override;
    void SetCrashUser(const std::string& id) override;
    void RecordException(const std::string& text) override;
    void FetchRemoteValues(std::function<void(const std::optional<RemoteData>&)> answer) override;
    std::optional<CloudUser> CurrentUser() override;
    void ReadDocument(const std::string& collection, const std::string& document, DocumentAnswer answer) override;
    void WriteDocument(const std::string& collection, const std::string& document, const engine::Json& fields,
        std::span<const std::string> replaced) override;

private:
    bool IsReachable() const;
    void AnswerLater(std::function<void()> answer) const;

    std::optional<engine::Json> StoredFields(const std::string& collection, const std::string& document);

    std::unique_ptr<engine::Database> documents; // none when the file can't be used
};

} // namespace Talvo
