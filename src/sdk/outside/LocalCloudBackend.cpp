#include "sdk/outside/LocalCloudBackend.h"

#include "engine/app/App.h"
#include "engine/app/LastWords.h"
#include "engine/app/Log.h"
#include "engine/net/Network.h"
#include "engine/storage/Database.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/LineFile.h"
#include "engine/types/Type.h"
#include "sdk/outside/StandIn.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <sstream>

namespace Talvo {

using engine::Database;
using engine::Json;

namespace {

constexpr const char* SettingsFile = "cloud.json";
constexpr const char* KeptFile = "cloud_kept.json";
constexpr const char* WaitingCrashesFile = "crashes.waiting.jsonl";
constexpr const char* LastWordsFile = "crash.txt";
constexpr std::size_t MostWaiting = 4 << 20; // bytes of crash reports

engine::OrderedMap<std::string, std::string> ReadLocalValues()
{
    engine::OrderedMap<std::string, std::string> texts;
    if (const char* values = std::getenv("VISTORO_REMOTE_VALUES")) {
        const Json all = Json::Parse(values);
        for (const auto& [key, value] : all.Fields()) {
            texts.Set(key, value.ToText());
        }
    }
    return texts;
}

/// The member of this name; an empty object is added when there is none.
Json& Member(Json& object, const std::string& name)
{
    Json::Members& members = object.EditFields();
    const auto found =
        std::find_if(members.begin(), members.end(), [&](const auto& member) { return member.first == name; });
    return found != members.end() ? found->second : members.emplace_back(name, Json::Object()).second;
}

void Merge(Json& target, const Json& fields, std::span<const std::string> replaced)
{
    for (const auto& [name, value] : fields.Fields()) {
        const bool isWhole = std::find(replaced.begin(), replaced.end(), name) != replaced.end();
        if (value.IsObject() && !isWhole) {
            Merge(Member(target, name), value, {});
        } else {
            target.Set(name, value);
        }
    }
}

} // namespace

void LocalCloudBackend::Kept::Describe(engine::Type<Kept>& type)
{
    type.Field("installationId", &Kept::installationId);
    type.Field("pushToken", &Kept::pushToken);
    type.Field("userId", &Kept::userId);
}

void CloudSettings::Describe(engine::Type<CloudSettings>& type)
{
    type.Base<StandInSettings>();
    type.Field("isAvailable", &CloudSettings::isAvailable);
    type.Field("userId", &CloudSettings::userId);
    type.Field("remoteValues", &CloudSettings::remoteValues);
}

CloudBackend& CloudBackend::Current()
{
    return LocalCloudBackend::Instance();
}

LocalCloudBackend& LocalCloudBackend::Instance()
{
    return engine::PerRun<LocalCloudBackend>();
}

LocalCloudBackend::LocalCloudBackend()
    : settings(ReadOutside<CloudSettings>(SettingsFile)),
      localValues(ReadLocalValues()),
      kept(ReadOutside<Kept>(KeptFile))
{
    if (!localValues.empty()) {
        engine::Network::CountLoopback(); // a server on this machine has given them
    }
    for (const auto& [key, text] : localValues) {
        if (!settings.remoteValues.Contains(key)) {
            settings.remoteValues.Set(key, text);
        }
    }
    if (kept.installationId.empty()) {
        isNewInstall = true;
        kept.installationId = MakeOutsideId();
        kept.pushToken = MakeOutsideId();
        KeepOutside(KeptFile, kept);
    }
    try {
        engine::Files::CreateFolder(OutsidePath({}));
        documents = std::make_unique<Database>(OutsidePath("documents.db"));
        documents->Run("CREATE TABLE IF NOT EXISTS documents (collection TEXT, name TEXT, fields TEXT, "
                       "PRIMARY KEY (collection, name)) WITHOUT ROWID");
    } catch (const engine::FileFailure& failure) {
        engine::Log::Warning("The cloud's documents can't be opened: " + std::string(failure.what()));
        documents.reset();
    }
    if (const std::string words = engine::LastWords::Take(OutsidePath(LastWordsFile)); !words.empty()) {
        Report(Json::Members { { "fatal", words } });
    }
}

LocalCloudBackend::~LocalCloudBackend() = default;

bool LocalCloudBackend::IsReachable() const
{
    return settings.isAvailable && engine::Network::IsAvailable();
}

void LocalCloudBackend::Start(std::function<void(bool)> answer)
{
    settings.AnswerLater([this, answer = std::move(answer)] {
        isAvailable = settings.isAvailable;
        engine::App::Guard([this] { SendCrashReports(); }); // it may fail, but the answer must come
        answer(isAvailable);
    });
}

void LocalCloudBackend::LogEvent(const std::string& name, const EventData& data)
{
    analytics.Add(Json::Members { { "event", name }, { "data", ToJson(data) } });
}

void LocalCloudBackend::SetUserProperty(const std::string& name, const std::string& value)
{
    analytics.Add(Json::Members { { "property", name }, { "value", value } });
}

void LocalCloudBackend::SetUser(const std::string& id)
{
    analytics.Add(Json::Members { { "user", id } });
}

void LocalCloudBackend::CollectCrashes()
{
    engine::LastWords::Watch(OutsidePath(LastWordsFile));
}

void LocalCloudBackend::SetConsent(const CloudConsent& consent)
{
    analytics.Add(Json::Members { { "consent",
        Json::Members { { "adStorage", consent.adStorage }, { "analyticsStorage", consent.analyticsStorage },
            { "adPersonalization", consent.adPersonalization }, { "adUserData", consent.adUserData } } } });
}

void LocalCloudBackend::AddCrashLog(const std::string& line)
{
    Report(Json::Members { { "log", line } });
}

void LocalCloudBackend::SetCrashKey(const std::string& key, const std::string& value)
{
    Report(Json::Members { { "key", key }, { "value", value } });
}

void LocalCloudBackend::SetCrashUser(const std::string& id)
{
    Report(Json::Members { { "user", id } });
}

void LocalCloudBackend::RecordException(const std::string& text)
{
    Report(Json::Members { { "exception", text } });
}

void LocalCloudBackend::Report(Json crash)
{
    for (auto& [name, value] : crash.EditFields()) {
        value = engine::Folders::WithoutHome(value.ToText());
    }
    try {
        if (waitingCrashes == nullptr) {
            waitingCrashes = std::make_unique<engine::LineFile>(OutsidePath(WaitingCrashesFile));
        }
        // When it is full, the first failures are worth more than the latest, and a failure more than a line.
        const bool isLine = !crash["log"].IsNull();
        if (waitingCrashes->Size() < (isLine ? MostWaiting / 2 : MostWaiting)) {
            waitingCrashes->Write(crash.Print());
        }
    } catch (const engine::FileFailure&) {
        crashReports.Add(std::move(crash)); // better out of order than lost; an error line would be one more report
        return;
    }
    SendCrashReports();
}

/// Those of a program that was killed, too.
void LocalCloudBackend::SendCrashReports()
{
    const std::string path = OutsidePath(WaitingCrashesFile);
    if (!isAvailable || !IsReachable() || !engine::Files::Exists(path)) {
        return;
    }
    try {
        std::istringstream lines(engine::Files::ReadText(path));
        for (std::string line; std::getline(lines, line);) {
            try {
                crashReports.Add(Json::Parse(line));
            } catch (const engine::FormatFailure&) {
                // the last one, cut off when the program died
            }
        }
        waitingCrashes.reset();
        engine::Files::Delete(path);
    } catch (const engine::FileFailure&) {
        // The reports wait for the next time. An error line about that would be another report.
    }
}

void LocalCloudBackend::Answer(const std::string& text, TextAnswer answer) const
{
    settings.AnswerLater([this, text, answer = std::move(answer)] {
        answer(IsReachable() && !settings.isRefusing ? std::optional(text) : std::nullopt);
    });
}

void LocalCloudBackend::GetInstallationId(TextAnswer answer)
{
    Answer(kept.installationId, std::move(answer));
}
void LocalCloudBackend::GetInstallationToken(bool, TextAnswer answer)
{
    Answer(MakeOutsideId(), std::move(answer));
}
void LocalCloudBackend::GetPushToken(TextAnswer answer)
{
    Answer(kept.pushToken, std::move(answer));
}

void LocalCloudBackend::ListenToPush(TextNotice newToken, TextNotice message)
{
    if (isNewInstall) {
        settings.AnswerLater([newToken = std::move(newToken), token = kept.pushToken] { newToken(token); });
    }
    pushListeners.push_back(std::move(message));
}

void LocalCloudBackend::Push(const std::string& message)
{
    settings.AnswerLater([this, message] {
        for (const TextNotice& listener : std::vector(pushListeners)) {
            listener(message);
        }
    });
}

std::optional<CloudUser> LocalCloudBackend::CurrentUser()
{
    const std::string& user = settings.userId.empty() ? kept.userId : settings.userId;
    return user.empty() ? std::nullopt : std::optional(CloudUser { user });
}

void LocalCloudBackend::SignInWithCustomToken(const std::string& token, SignInAnswer answer)
{
    settings.AnswerLater([this, token, answer = std::move(answer)] {
        std::istringstream parts(token);
        std::string kind, user, end;
        std::getline(std::getline(std::getline(parts, kind, ':'), user, ':'), end, ':');
        if (!IsReachable()) {
            answer({}, "the cloud backend can't be reached");
        } else if (settings.isRefusing || kind != "cloud" || user.empty()) {
            answer({}, "the token was refused");
        } else if (std::atoll(end.c_str()) < std::time(nullptr)) { // the server's day, whatever day the game plays
            answer({}, "the token has run out");
        } else {
            kept.userId = user;
            KeepOutside(KeptFile, kept);
            answer(CurrentUser(), {});
        }
    });
}

void LocalCloudBackend::ReadDocument(const std::string& collection, const std::string& document, DocumentAnswer answer)
{
    settings.AnswerLater([this, collection, document, answer = std::move(answer)] {
        if (!IsReachable() || settings.isRefusing) {
            answer({}, settings.isRefusing ? "permission denied" : "the cloud backend can't be reached");
            return;
        }
        std::optional<Json> fields;
        std::string failure;
        try {
            fields = StoredFields(collection, document);
        } catch (const engine::Failure& reason) {
            failure = reason.what();
        }
        answer(fields, failure);
    });
}

std::optional<Json> LocalCloudBackend::StoredFields(const std::string& collection, const std::string& document)
{
    if (documents == nullptr) {
        throw engine::FileFailure("the documents are lost");
    }
    std::optional<Json> fields;
    const Database::Value place = collection, name = document;
    documents->Run("SELECT fields FROM documents WHERE collection = ? AND name = ?", { &place, &name },
        [&](const std::vector<Database::Value>& row) { fields = Json::Parse(std::get<std::string>(row[0])); });
    return fields;
}

void LocalCloudBackend::ReadCollection(const std::string& collection, CollectionAnswer answer)
{
    settings.AnswerLater([this, collection, answer = std::move(answer)] {
        std::vector<Json> all;
        std::string failure = settings.isRefusing   ? "permission denied"
            : IsReachable() && documents != nullptr ? ""
                                                    : "the cloud backend can't be reached";
        if (failure.empty()) {
            try {
                const Database::Value place = collection;
                documents->Run("SELECT fields FROM documents WHERE collection = ? ORDER BY name", { &place },
                    [&](const std::vector<Database::Value>& row) {
                        all.push_back(Json::Parse(std::get<std::string>(row[0])));
                    });
            } catch (const engine::Failure& reason) {
                failure = reason.what();
            }
        }
        answer(all, failure);
    });
}

void LocalCloudBackend::Change(const std::function<void()>& change)
{
    if (settings.isRefusing) {
        return;
    }
    try {
        change();
    } catch (const engine::Failure& failure) {
        engine::Log::Warning("A cloud document was not written: " + std::string(failure.what()));
    }
}

void LocalCloudBackend::Store(const std::string& collection, const std::string& document, const Json& fields)
{
    const Database::Value place = collection, name = document, text = fields.Print();
    documents->Run("INSERT OR REPLACE INTO documents VALUES (?, ?, ?)", { &place, &name, &text });
}

void LocalCloudBackend::WriteDocument(const std::string& collection, const std::string& document, const Json& fields,
    std::span<const std::string> replaced)
{
    Change([&] {
        Json all = StoredFields(collection, document).value_or(Json::Object());
        Merge(all, fields, replaced);
        Store(collection, document, all);
    });
}

void LocalCloudBackend::AddDocument(const std::string& collection, const Json& fields)
{
    Change([&] {
        if (documents != nullptr) {
            Store(collection, MakeOutsideId(), fields);
        }
    });
}

void LocalCloudBackend::UpdateDocument(const std::string& collection, const std::string& document, const Json& fields)
{
    Change([&] {
        if (std::optional<Json> all = StoredFields(collection, document)) {
            for (const auto& [name, value] : fields.Fields()) {
                all->Set(name, value);
            }
            Store(collection, document, *all);
        }
    });
}

} // namespace Talvo
