#pragma once

#include "engine/json/Json.h"
#include "sdk/Values.h"

#include <functional>
#include <optional>
#include <span>
#include <string>

namespace Talvo {

struct CloudUser {
    std::string UserId;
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

    virtual void LogEvent(const std::string& name, const EventData& data) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void SetScreen(const std::string& name, const std::string& className) = 0;

    /// A line that goes with the next crash report.
    virtual void AddCrashLog(const std::string& line) = 0;
    virtual void SetCrashKey(const std::string& key, const std::string& value) = 0;
    virtual void SetCrashUser(const std::string& id) = 0;
    /// A failure that the program has survived.
    virtual void RecordException(const std::string& text) = 0;

    /// All values that the service holds; none when it can't be reached.
    virtual void FetchRemoteValues(std::function<void(const std::optional<RemoteData>&)> answer) = 0;

    virtual std::optional<CloudUser> CurrentUser() = 0; ///< none: nobody has signed in

    /// The fields of a document; none when there is no such document. `failure` is
    /// empty unless it can't be read.
    using DocumentAnswer = std::function<void(const std::optional<engine::Json>& fields, const std::string& failure)>;
    virtual void ReadDocument(const std::string& collection, const std::string& document, DocumentAnswer answer) = 0;
    /// Sets these fields and keeps the others. Objects in them are merged member by
    /// member; fields named in `replaced` take their new value whole.
    virtual void WriteDocument(const std::string& collection, const std::string& document, const engine::Json& fields,
        std::span<const std::string> replaced) = 0;
};

} // namespace Talvo
