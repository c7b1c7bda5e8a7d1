#pragma once

#include "engine/json/Json.h"
#include "sdk/Values.h"

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Talvo {

struct CloudUser {
    std::string UserId;
};

/// Values that the service holds for this game. They are fetched first and count once activated;
/// what was activated last counts again at the next start. The game's defaults stand in for the rest.
class RemoteValues {
public:
    virtual ~RemoteValues() = default;

    virtual void SetDefaults(const RemoteData& defaults) = 0; ///< added to those given before
    /// After so many seconds without an answer a fetch has failed.
    virtual void SetFetchTimeout(double seconds) = 0;
    /// Asks the service, unless the last answer is younger than this.
    virtual void Fetch(double cacheSeconds, std::function<void(bool isSuccess)> answer) = 0;
    virtual void Activate(std::function<void(bool isSuccess)> answer) = 0;

    virtual std::vector<std::string> Keys() const = 0; ///< in the service's order, then the defaults
    virtual const Value* Find(std::string_view key) const = 0; ///< null: unknown; valid until the next call

    /// Told when values change at the service: which, or why it can't say.
    using Notice = std::function<void(const std::vector<std::string>& keys, const std::string& failure)>;
    virtual void OnUpdate(Notice notice) = 0;
};

/// What the player allows the backend's analytics.
struct CloudConsent {
    bool adStorage = false, analyticsStorage = false, adPersonalization = false, adUserData = false;
};

/// What we need of a cloud backend: analytics, crash reports, remote values, sign-in
/// and documents. Answers come on the main thread, in a later frame. Nobody but
/// `Current` knows which backend is in place.
class CloudBackend {
public:
    static CloudBackend& Current();
    virtual ~CloudBackend() = default;

    /// Answers once whether it can be used.
    virtual void Start(std::function<void(bool isAvailable)> answer) = 0;

    /// From here on it takes events. Who comes back after so many seconds begins a new session.
    virtual void CollectAnalytics(double sessionSeconds) = 0;
    virtual void LogEvent(const std::string& name, const EventData& data) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void SetUser(const std::string& id) = 0; ///< whose events they are, on all their devices
    virtual void SetConsent(const CloudConsent& consent) = 0;

    // Crash reports are taken from the first moment on and kept until they are sent, also when the
    // program dies before. Paths in them are told without the home folder.

    /// From here on a failure that ends the program is reported too, at the next start.
    virtual void CollectCrashes() = 0;
    /// A line that goes with the next crash report.
    virtual void AddCrashLog(const std::string& line) = 0;
    virtual void SetCrashKey(const std::string& key, const std::string& value) = 0;
    virtual void SetCrashUser(const std::string& id) = 0;
    /// A failure that the program has survived.
    virtual void RecordException(const std::string& text) = 0;

    virtual RemoteValues* Remote() = 0; ///< null: the backend can't be used
    /// A value that an earlier run has fetched: a file on this device, which needs neither a network nor the backend.
    virtual const Value* KeptRemoteValue(std::string_view key) const = 0;

    // This installation. No answer: it failed.
    using TextAnswer = std::function<void(const std::optional<std::string>& text)>;
    virtual void GetInstallationId(TextAnswer answer) = 0;
    virtual void GetInstallationToken(bool isNew, TextAnswer answer) = 0;
    /// Where push messages reach it.
    virtual void GetPushToken(TextAnswer answer) = 0;
    using TextNotice = std::function<void(const std::string& text)>;
    virtual void ListenToPush(TextNotice newToken, TextNotice message) = 0;

    virtual std::optional<CloudUser> CurrentUser() = 0; ///< none: nobody has signed in. Kept for later runs
    /// With a token of the publisher's own sign-in. `failure` is empty when it succeeds.
    using SignInAnswer = std::function<void(const std::optional<CloudUser>& user, const std::string& failure)>;
    virtual void SignInWithCustomToken(const std::string& token, SignInAnswer answer) = 0;

    /// The fields of a document; none when there is no such document. `failure` is
    /// empty unless it can't be read.
    using DocumentAnswer = std::function<void(const std::optional<engine::Json>& fields, const std::string& failure)>;
    virtual void ReadDocument(const std::string& collection, const std::string& document, DocumentAnswer answer) = 0;
    /// All documents of a collection, by name.
    using CollectionAnswer =
        std::function<void(const std::vector<engine::Json>& documents, const std::string& failure)>;
    virtual void ReadCollection(const std::string& collection, CollectionAnswer answer) = 0;
    /// Sets these fields and keeps the others. Objects in them are merged member by
    /// member; fields named in `replaced` take their new value whole.
    virtual void WriteDocument(const std::string& collection, const std::string& document, const engine::Json& fields,
        std::span<const std::string> replaced) = 0;
    /// Under a name of the backend's choice.
    virtual void AddDocument(const std::string& collection, const engine::Json& fields) = 0;
    /// Gives these fields their new value whole. Nothing happens when there is no such document.
    virtual void UpdateDocument(
        const std::string& collection, const std::string& document, const engine::Json& fields) = 0;
};

} // namespace Talvo
