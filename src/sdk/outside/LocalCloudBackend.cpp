#include "sdk/outside/LocalCloudBackend.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/async/Routine.h"
#include "engine/json/JsonConvert.h"
#include "engine/net/Network.h"
#include "engine/storage/Database.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

#include <algorithm>
#include <cstdlib>

namespace Talvo {

using engine::Database;
using engine::Json;

namespace {

std::string PathOf(const char* name)
{
    return engine::Folders::Persistent() + "/Outside/" + name;
}

/// A damaged file is as good as a missing one.
CloudSettings ReadSettings()
{
    const std::string path = PathOf("cloud.json");
    try {
        CloudSettings settings;
        if (engine::Files::Exists(path)) {
            engine::ValueTypeOf<CloudSettings>().Read(
                &settings, Json::Parse(engine::Files::ReadText(path)), { engine::JsonFlavour::Record, nullptr });
        }
        return settings;
    } catch (const engine::Failure& failure) {
        engine::Log::Warning(path + ": " + failure.what());
        return {};
    }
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

engine::Task<> WaitAndAnswer(double seconds, std::function<void()> answer)
{
    co_await engine::Frames(1);
    const double due = engine::Clock::UnscaledTime() + seconds; // the world doesn't pause with the game
    co_await engine::Until([due] { return engine::Clock::UnscaledTime() >= due; });
    answer();
}

} // namespace

void CloudSettings::Describe(engine::Type<CloudSettings>& type)
{
    type.Field("isAvailable", &CloudSettings::isAvailable);
    type.Field("answerSeconds", &CloudSettings::answerSeconds);
    type.Field("isRefusing", &CloudSettings::isRefusing);
    type.Field("isSilent", &CloudSettings::isSilent);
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
{
    settings = ReadSettings();
    // A content server on this machine says where it is.
    if (const char* values = std::getenv("VISTORO_REMOTE_VALUES")) {
        const Json all = Json::Parse(values);
        for (const auto& [key, value] : all.Fields()) {
            if (!settings.remoteValues.Contains(key)) {
                settings.remoteValues.Set(key, value.ToText());
            }
        }
    }
    try {
        engine::Files::CreateFolder(engine::Folders::Persistent() + "/Outside");
        documents = std::make_unique<Database>(PathOf("documents.db"));
        documents->Run("CREATE TABLE IF NOT EXISTS documents (collection TEXT, name TEXT, fields TEXT, "
                       "PRIMARY KEY (collection, name)) WITHOUT ROWID");
    } catch (const engine::FileFailure& failure) {
        engine::Log::Warning("The cloud's documents can't be opened: " + std::string(failure.what()));
        documents.reset();
    }
}

LocalCloudBackend::~LocalCloudBackend() = default;

bool LocalCloudBackend::IsReachable() const
{
    return settings.isAvailable && engine::Network::IsAvailable();
}

void LocalCloudBackend::AnswerLater(std::function<void()> answer) const
{
    engine::Start(WaitAndAnswer(settings.answerSeconds, std::move(answer)));
}

void LocalCloudBackend::Start(std::function<void(bool)> answer)
{
    AnswerLater([this, answer = std::move(answer)] { answer(settings.isAvailable); });
}

void LocalCloudBackend::LogEvent(const std::string& name, const EventData& data)
{
    Json parameters = Json::Object();
    for (const auto& [key, value] : data) {
        parameters.Set(key, std::visit([](const auto& held) { return Json(held); }, value));
    }
    analytics.Add(Json::Members { { "event", name }, { "data", std::move(parameters) } });
}

void LocalCloudBackend::SetUserProperty(const std::string& name, const std::string& value)
{
    analytics.Add(Json::Members { { "property", name }, { "value", value } });
}

void LocalCloudBackend::SetScreen(const std::string& name, const std::string& className)
{
    analytics.Add(Json::Members { { "screen", name }, { "class", className } });
}

void LocalCloudBackend::AddCrashLog(const std::string& line)
{
    crashReports.Add(Json::Members { { "log", line } });
}

void LocalCloudBackend::SetCrashKey(const std::string& key, const std::string& value)
{
    crashReports.Add(Json::Members { { "key", key }, { "value", value } });
}

void LocalCloudBackend::SetCrashUser(const std::string& id)
{
    crashReports.Add(Json::Members { { "user", id } });
}

void LocalCloudBackend::RecordException(const std::string& text)
{
    crashReports.Add(Json::Members { { "exception", text } });
}

void LocalCloudBackend::FetchRemoteValues(std::function<void(const std::optional<RemoteData>&)> answer)
{
    AnswerLater([this, answer = std::move(answer)] {
        std::optional<RemoteData> values;
        if (IsReachable()) {
            values.emplace(settings.remoteValues.begin(), settings.remoteValues.end());
        }
        answer(values);
    });
}

std::optional<CloudUser> LocalCloudBackend::CurrentUser()
{
    return settings.userId.empty() ? std::nullopt : std::optional(CloudUser { settings.userId });
}

void LocalCloudBackend::ReadDocument(const std::string& collection, const std::string& document, DocumentAnswer answer)
{
    if (settings.isSilent) {
        return;
    }
    AnswerLater([this, collection, document, answer = std::move(answer)] {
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

void LocalCloudBackend::WriteDocument(const std::string& collection, const std::string& document, const Json& fields,
    std::span<const std::string> replaced)
{
    if (settings.isRefusing) {
        return;
    }
    try {
        Json all = StoredFields(collection, document).value_or(Json::Object());
        Merge(all, fields, replaced);
        const Database::Value place = collection, name = document, text = all.Print();
        documents->Run("INSERT OR REPLACE INTO documents VALUES (?, ?, ?)", { &place, &name, &text });
    } catch (const engine::Failure& failure) {
        engine::Log::Warning("A cloud document was not written: " + std::string(failure.what()));
    }
}

} // namespace Talvo
