#pragma once

#include "engine/types/OrderedMap.h"
#include "sdk/outside/CloudBackend.h"
#include "sdk/outside/Journal.h"
#include "sdk/outside/LocalRemoteValues.h"
#include "sdk/outside/StandIn.h"

#include <memory>

namespace engine {
class Database;
class LineFile;
template <class T> class Type;
} // namespace engine

namespace Talvo {

/// Read from "/Outside/cloud.json" in the data folder. Refusing: reads and sign-ins fail, writes are lost.
struct CloudSettings : StandInSettings {
    static void Describe(engine::Type<CloudSettings>& type);

    bool isAvailable = true; ///< false: no part of the backend can be used
    std::string userId; ///< who has signed in; empty: whoever did it with a token
    engine::OrderedMap<std::string, std::string> remoteValues;
};

/// The cloud on this machine: it notes down what it is told, serves remote values
/// from its settings, and keeps documents in a database. Without a network it can't be
/// reached, like the real one. Crash reports wait in "/Outside/crashes.waiting.jsonl" until then.
class LocalCloudBackend : public CloudBackend {
public:
    static LocalCloudBackend& Instance();
    LocalCloudBackend();
    ~LocalCloudBackend() override;

    CloudSettings settings;
    Journal analytics { "analytics" }, crashReports { "crashes" };

    void Start(std::function<void(bool)> answer) override;
    void CollectAnalytics(double) override { } // it notes down events from the first one on
    void LogEvent(const std::string& name, const EventData& data) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void CollectCrashes() override;
    void SetConsent(const CloudConsent& consent) override;
    void AddCrashLog(const std::string& line) override;
    void SetCrashKey(const std::string& key, const std::string& value) override;
    void SetCrashUser(const std::string& id) override;
    void SetUser(const std::string& id) override;
    void RecordException(const std::string& text) override;
    LocalRemoteValues* Remote() override { return settings.isAvailable ? &remote : nullptr; }
    const Value* KeptRemoteValue(std::string_view key) const override { return remote.Find(key); }
    void GetInstallationId(TextAnswer answer) override;
    void GetInstallationToken(bool isNew, TextAnswer answer) override;
    void GetPushToken(TextAnswer answer) override;
    void ListenToPush(TextNotice newToken, TextNotice message) override;
    void Push(const std::string& message); ///< for tests: what the publisher sends to its players
    std::optional<CloudUser> CurrentUser() override;
    /// Takes the tokens that `tools/contentserver` gives out: "cloud:", the user, ":", the second
    /// since 1970 in which it runs out, ":", anything.
    void SignInWithCustomToken(const std::string& token, SignInAnswer answer) override;
    void ReadDocument(const std::string& collection, const std::string& document, DocumentAnswer answer) override;
    void WriteDocument(const std::string& collection, const std::string& document, const engine::Json& fields,
        std::span<const std::string> replaced) override;
    void ReadCollection(const std::string& collection, CollectionAnswer answer) override;
    void AddDocument(const std::string& collection, const engine::Json& fields) override;
    void UpdateDocument(
        const std::string& collection, const std::string& document, const engine::Json& fields) override;

    bool IsReachable() const;

    /// What a content server on this machine says of itself; see `tools/contentserver`.
    const engine::OrderedMap<std::string, std::string> localValues;

    struct Kept {
        static void Describe(engine::Type<Kept>& type);
        std::string installationId, pushToken, userId;
    };

private:
    void Report(engine::Json crash);
    void SendCrashReports();
    void Answer(const std::string& text, TextAnswer answer) const;

    std::optional<engine::Json> StoredFields(const std::string& collection, const std::string& document);
    void Store(const std::string& collection, const std::string& document, const engine::Json& fields);
    /// Runs it unless writes are lost; a failure is logged.
    void Change(const std::function<void()>& change);

    Kept kept;
    bool isNewInstall = false;
    std::vector<TextNotice> pushListeners;
    LocalRemoteValues remote { *this };
    bool isAvailable = false; // it has said so
    std::unique_ptr<engine::LineFile> waitingCrashes; // none: all were sent
    std::unique_ptr<engine::Database> documents; // none when the file can't be used
};

} // namespace Talvo
