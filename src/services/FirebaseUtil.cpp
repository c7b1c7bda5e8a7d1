#include "services/FirebaseUtil.h"

#include "core/GameLog.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/async/MainThread.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/json/JsonConvert.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/CloudBackend.h"
#include "services/Analytics.h"
#include "services/WaitingReports.h"

#include <algorithm>

namespace vistoro {

using engine::Json;
using Talvo::CloudBackend;
using Talvo::TalvoSDK;

namespace {

constexpr double ReadSeconds = 30; // until a read counts as failed
constexpr int BuiltInHourglassSeconds = 30;
constexpr const char* NotInitialised = "firebase has not init";

template <class Result> using Answer = std::function<void(const Result& result, const std::string& failure)>;

/// Passes on the first answer only, and one of its own when none comes.
template <class Result> Answer<Result> WithinTime(Answer<Result> answer)
{
    const auto waiting = std::make_shared<Answer<Result>>(std::move(answer));
    Answer<Result> first = [waiting](const Result& result, const std::string& failure) {
        if (const Answer<Result> take = std::exchange(*waiting, {})) {
            take(result, failure);
        }
    };
    engine::Start([](std::shared_ptr<Answer<Result>> waits, Answer<Result> giveUp) -> engine::Task<> {
        const double end = engine::Clock::UnscaledTime() + ReadSeconds;
        const engine::Until isOver([waits, end] { return !*waits || engine::Clock::UnscaledTime() >= end; });
        co_await isOver;
        giveUp({}, "no answer");
    }(waiting, first));
    return first;
}

struct FirebaseState {
    WaitingReports recordExceptions; // until crash reporting starts
    std::string abTestID;
    engine::GuardedEvent<Talvo::RemoteData&> onSetDefaultParams;
    engine::GuardedEvent<> onFetchRemoteSuccess;
    Talvo::RemoteData defaults {
        { "hourglass_add_time", BuiltInHourglassSeconds },
        { "new_map_popup_windows_is_open", true },
        { "new_events_popup_windows_is_open", true },
        { "zq_item_store_show_style", 1 },
    };
};

FirebaseState& State()
{
    return engine::PerRun<FirebaseState>();
}

void Report(const WaitingReports::RecordException& record)
{
    if (!record.log.empty()) {
        GameLog::LogError(record.log);
    }
    GameLog::LogError(record.failure);
    CloudBackend::Current().RecordException(record.failure);
}

void InitCrashlytics()
{
    if (const std::string user = TalvoSDK::UID(); !user.empty()) {
        CloudBackend::Current().SetCrashUser(user);
    }
    std::ranges::for_each(State().recordExceptions.TakeAll(), &Report);
}

/// See `RemoteConfig`. Raises `FormatFailure` for what counts as left out.
Json WithinLimits(const engine::Field& field, const Json& value)
{
    if (field.minimum == 0 && field.maximum == 0) {
        return value; // it has none
    }
    if (!value.Items().empty()) {
        Json::List items;
        std::ranges::transform(
            value.Items(), std::back_inserter(items), [&](const Json& item) { return WithinLimits(field, item); });
        return items;
    }
    const double number = value.ToNumber();
    if (!(number >= field.minimum)) { // "nan" is no number either
        throw engine::FormatFailure(field.name + ": " + value.Print() + " is too little");
    }
    return number > field.maximum ? Json(field.maximum) : value;
}

/// A member that can't be read counts as left out: the others hold.
void ReadMembers(const engine::TypeInfo& type, void* section, const Json& data)
{
    type.VisitFields(section, [&](const engine::Field& field, void* part) {
        const Json* value = data.Find(field.name);
        void* const member = value == nullptr ? nullptr : field.Address(part);
        if (member == nullptr) {
            return;
        }
        if (field.type->GetKind() == engine::ValueType::Kind::Record && value->IsObject()) {
            ReadMembers(*field.type->Class(), member, *value);
            return;
        }
        const std::shared_ptr<void> before = field.type->MakeVariable();
        field.type->Copy(member, before.get());
        try {
            const Json alone = Json::Members { { field.name, WithinLimits(field, *value) } };
            engine::ReadObject(type, section, alone, { engine::JsonFlavour::Compact, nullptr });
        } catch (const engine::FormatFailure& failure) {
            field.type->Copy(before.get(), member); // it may have been read in part
            GameLog::LogError(type.Name() + "." + failure.what());
        }
    });
}

/// `fail` hears what went wrong, and so does the game log.
template <class Take> auto OrFail(Take take, std::function<void(const std::string&)> fail)
{
    return [take = std::move(take), fail = std::move(fail)](const auto& result, const std::string& failure) {
        if (failure.empty()) {
            take(result);
        } else {
            fail(failure);
            GameLog::LogError(failure);
        }
    };
}

} // namespace

bool FirebaseUtil::IsFirebaseInitialized()
{
    return TalvoSDK::IsInitialSuccess();
}

void FirebaseUtil::InitializeFirebaseComp(const engine::Action& tellOfPlayer)
{
    Analytics::InitAnalytics(tellOfPlayer);
    InitCrashlytics();
}

void FirebaseUtil::LogException(const std::exception_ptr& failure, std::string_view log)
{
    engine::MainThread::Run(
        [record = WaitingReports::RecordException { engine::DescribeFailure(failure), std::string(log) }] {
            if (IsFirebaseInitialized()) {
                Report(record);
            } else {
                State().recordExceptions.Add(record);
            }
        });
}

void FirebaseUtil::LogMessage(const std::string& message, bool isError)
{
    if (isError) {
        GameLog::LogError(message); // goes to the crash reports by itself
        return;
    }
    GameLog::Log(message);
    engine::MainThread::Run([message] {
        if (IsFirebaseInitialized()) {
            CloudBackend::Current().AddCrashLog(message);
        }
    });
}

void FirebaseUtil::SetCustomData(const std::string& key, const std::string& value)
{
    if (IsFirebaseInitialized() && !key.empty() && !value.empty()) {
        CloudBackend::Current().SetCrashKey(key, value);
    }
}

const std::string& FirebaseUtil::FirebaseABTestID()
{
    return State().abTestID;
}

void FirebaseUtil::InitFirebaseABID(engine::Action callback)
{
    CloudBackend::Current().GetInstallationToken(true, [callback](const std::optional<std::string>& token) {
        if (token) {
            State().abTestID = *token;
            callback();
        }
    });
}

engine::GuardedEvent<Talvo::RemoteData&>& FirebaseUtil::OnSetDefaultParams()
{
    return State().onSetDefaultParams;
}
engine::GuardedEvent<>& FirebaseUtil::OnFetchRemoteSuccess()
{
    return State().onFetchRemoteSuccess;
}

const Talvo::RemoteData& FirebaseUtil::InitDefaultParams()
{
    State().onSetDefaultParams(State().defaults);
    return State().defaults;
}

void FirebaseUtil::InvokeFetchRemoteSuccess()
{
    State().onFetchRemoteSuccess();
}

bool FirebaseUtil::GetRemoteBooleanValue(const std::string& key)
{
    return TalvoSDK::GetRemoteBool(key);
}
int FirebaseUtil::GetRemoteIntValue(const std::string& key)
{
    return TalvoSDK::GetRemoteInt(key);
}
std::int64_t FirebaseUtil::GetRemoteLongValue(const std::string& key)
{
    return TalvoSDK::GetRemoteLong(key);
}
double FirebaseUtil::GetRemoteDoubleValue(const std::string& key)
{
    return TalvoSDK::GetRemoteDouble(key);
}
std::string FirebaseUtil::GetRemoteStringValue(const std::string& key)
{
    return TalvoSDK::GetRemoteString(key);
}

bool FirebaseUtil::ReadRemoteConfig(const std::string& key, const engine::TypeInfo& type, void* section)
{
    const std::string text = GetRemoteStringValue(key);
    if (text.empty()) {
        return false;
    }
    try {
        const Json data = Json::Parse(text);
        if (!data.IsObject()) {
            throw engine::FormatFailure("The remote value of '" + key + "' is no object");
        }
        ReadMembers(type, section, data);
        return true;
    } catch (...) {
        GameLog::LogError(std::current_exception());
        return false;
    }
}

int FirebaseUtil::HourglassAddTime()
{
    const int seconds = GetRemoteIntValue("hourglass_add_time");
    return seconds > 0 ? seconds : BuiltInHourglassSeconds; // an hourglass never takes time away
}
bool FirebaseUtil::NewMapPopupWindowsIsOpen()
{
    return GetRemoteBooleanValue("new_map_popup_windows_is_open");
}
bool FirebaseUtil::NewEventsPopupWindowsIsOpen()
{
    return GetRemoteBooleanValue("new_events_popup_windows_is_open");
}
int FirebaseUtil::ItemStoreShowStyle()
{
    return GetRemoteIntValue("zq_item_store_show_style");
}

std::optional<Talvo::CloudUser> FirebaseUtil::CurrentUser()
{
    return IsFirebaseInitialized() ? CloudBackend::Current().CurrentUser() : std::nullopt;
}

void FirebaseUtil::FireStore_SetDocument(const std::string& collection, const Json& fields)
{
    if (IsFirebaseInitialized()) {
        CloudBackend::Current().AddDocument(collection, fields);
    }
}

void FirebaseUtil::FireStore_SetData(const std::string& collection, const std::string& document, const Json& fields,
    std::span<const std::string> wholeFields)
{
    if (IsFirebaseInitialized()) {
        CloudBackend::Current().WriteDocument(collection, document, fields, wholeFields);
    }
}

void FirebaseUtil::FireStore_UpdateData(const std::string& collection, const std::string& document, const Json& fields)
{
    if (IsFirebaseInitialized()) {
        CloudBackend::Current().UpdateDocument(collection, document, fields);
    }
}

void FirebaseUtil::FireStore_UpdateData(
    const std::string& collection, const std::string& document, const std::string& field, const Json& value)
{
    FireStore_UpdateData(collection, document, Json(Json::Members { { field, value } }));
}

void FirebaseUtil::FireStore_GetDocumentDataAsync(const std::string& collection, const std::string& document,
    std::function<void(const Json&)> success, std::function<void(const std::string&)> fail)
{
    if (!IsFirebaseInitialized()) {
        fail(NotInitialised);
        return;
    }
    const auto take = [success = std::move(success), fail](const std::optional<Json>& fields) {
        if (fields) {
            success(*fields);
        } else {
            fail(NoDocument);
        }
    };
    CloudBackend::Current().ReadDocument(collection, document, WithinTime<std::optional<Json>>(OrFail(take, fail)));
}

void FirebaseUtil::FireStore_GetCollections(const std::string& collection,
    std::function<void(const std::vector<Json>&)> success, std::function<void(const std::string&)> fail)
{
    if (IsFirebaseInitialized()) {
        CloudBackend::Current().ReadCollection(
            collection, WithinTime<std::vector<Json>>(OrFail(std::move(success), std::move(fail))));
    } else {
        fail(NotInitialised);
    }
}

void FirebaseUtil::GetResourcesUpdateTime(const std::string& collection, const std::string& document,
    std::function<void(const Json&)> success, std::function<void()> fail)
{
    FireStore_GetDocumentDataAsync(collection, document, std::move(success), [fail](const std::string&) { fail(); });
}

void FirebaseUtil::ReadDocument(const std::string& collection, const std::string& document,
    const engine::ValueType& type, std::function<void(const void*)> success,
    std::function<void(const std::string&)> fail)
{
    FireStore_GetDocumentDataAsync(collection, document, Converted(type, std::move(success), fail), fail);
}

void FirebaseUtil::ReadCollection(const std::string& collection, const engine::ValueType& type,
    std::function<void(const void*)> success, std::function<void(const std::string&)> fail)
{
    const auto convert = [take = Converted(type, std::move(success), fail)](
                             const std::vector<Json>& documents) { take(Json(documents)); };
    FireStore_GetCollections(collection, convert, fail);
}

std::function<void(const Json&)> FirebaseUtil::Converted(const engine::ValueType& type,
    std::function<void(const void*)> success, std::function<void(const std::string&)> fail)
{
    return [&type, success = std::move(success), fail = std::move(fail)](const Json& data) {
        const std::shared_ptr<void> value = type.MakeVariable();
        try {
            type.Read(value.get(), data, { engine::JsonFlavour::Record, nullptr });
        } catch (const engine::Failure&) {
            fail(NoFit);
            return;
        }
        success(value.get());
    };
}

} // namespace vistoro
