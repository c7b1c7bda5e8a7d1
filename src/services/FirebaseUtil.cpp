#include "services/FirebaseUtil.h"

#include "core/GameLog.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/json/JsonConvert.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/CloudBackend.h"
#include "services/Analytics.h"

namespace vistoro {

using engine::Json;
using Talvo::CloudBackend;
using Talvo::TalvoSDK;

namespace {

constexpr double ReadSeconds = 30; // until a read counts as failed

using DocumentAnswer = CloudBackend::DocumentAnswer;

/// Passes on the first answer only, and one of its own when none comes.
DocumentAnswer WithinTime(DocumentAnswer answer)
{
    const auto waiting = std::make_shared<DocumentAnswer>(std::move(answer));
    DocumentAnswer first = [waiting](const std::optional<Json>& fields, const std::string& failure) {
        if (const DocumentAnswer take = std::exchange(*waiting, {})) {
            take(fields, failure);
        }
    };
    engine::Start([](std::shared_ptr<DocumentAnswer> waits, DocumentAnswer giveUp) -> engine::Task<> {
        const double end = engine::Clock::UnscaledTime() + ReadSeconds;
        const engine::Until isOver([waits, end] { return !*waits || engine::Clock::UnscaledTime() >= end; });
        co_await isOver;
        giveUp({}, "no answer");
    }(waiting, first));
    return first;
}

struct RecordException {
    std::exception_ptr failure;
    std::string log;
};

struct FirebaseState {
    std::vector<RecordException> recordExceptions; // until crash reporting starts
    engine::Event<Talvo::RemoteData&> onSetDefaultParams;
    engine::Event<> onFetchRemoteSuccess;
    Talvo::RemoteData defaults {
        { "hourglass_add_time", 30 },
        { "new_map_popup_windows_is_open", true },
        { "new_events_popup_windows_is_open", true },
        { "zq_item_store_show_style", 1 },
    };
};

FirebaseState& State()
{
    return engine::PerRun<FirebaseState>();
}

void InitCrashlytics()
{
    if (const std::string user = TalvoSDK::UID(); !user.empty()) {
        CloudBackend::Current().SetCrashUser(user);
    }
    for (const RecordException& waiting : std::exchange(State().recordExceptions, {})) {
        FirebaseUtil::LogException(waiting.failure, waiting.log);
    }
}

} // namespace

bool FirebaseUtil::IsFirebaseInitialized()
{
    return TalvoSDK::IsInitialSuccess();
}

void FirebaseUtil::InitializeFirebaseComp()
{
    Analytics::InitAnalytics();
    InitCrashlytics();
}

void FirebaseUtil::LogException(const std::exception_ptr& failure, std::string_view log)
{
    if (!IsFirebaseInitialized()) {
        State().recordExceptions.push_back({ failure, std::string(log) });
        return;
    }
    if (!log.empty()) {
        GameLog::LogError(log);
        CloudBackend::Current().AddCrashLog(std::string(log));
    }
    GameLog::LogError(failure);
    CloudBackend::Current().RecordException(engine::DescribeFailure(failure));
}

void FirebaseUtil::LogMessage(const std::string& message, bool isError)
{
    isError ? GameLog::LogError(message) : GameLog::Log(message);
    if (IsFirebaseInitialized()) {
        CloudBackend::Current().AddCrashLog(message);
    }
}

void FirebaseUtil::SetCustomData(const std::string& key, const std::string& value)
{
    if (IsFirebaseInitialized() && !key.empty() && !value.empty()) {
        CloudBackend::Current().SetCrashKey(key, value);
    }
}

engine::Event<Talvo::RemoteData&>& FirebaseUtil::OnSetDefaultParams()
{
    return State().onSetDefaultParams;
}
engine::Event<>& FirebaseUtil::OnFetchRemoteSuccess()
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

bool FirebaseUtil::ReadRemoteConfig(const std::string& key, const engine::TypeInfo& type, void* section)
{
    const std::string text = TalvoSDK::GetRemoteString(key);
    if (text.empty()) {
        return false;
    }
    try {
        const Json data = Json::Parse(text);
        if (!data.IsObject()) {
            throw engine::FormatFailure("The remote value of '" + key + "' is no object");
        }
        engine::ReadObject(type, section, data, { engine::JsonFlavour::Compact, nullptr });
        return true;
    } catch (...) {
        GameLog::LogError(std::current_exception());
        return false;
    }
}

int FirebaseUtil::HourglassAddTime()
{
    return TalvoSDK::GetRemoteInt("hourglass_add_time");
}
bool FirebaseUtil::NewMapPopupWindowsIsOpen()
{
    return TalvoSDK::GetRemoteBool("new_map_popup_windows_is_open");
}
bool FirebaseUtil::NewEventsPopupWindowsIsOpen()
{
    return TalvoSDK::GetRemoteBool("new_events_popup_windows_is_open");
}
int FirebaseUtil::ItemStoreShowStyle()
{
    return TalvoSDK::GetRemoteInt("zq_item_store_show_style");
}

std::optional<Talvo::CloudUser> FirebaseUtil::CurrentUser()
{
    return IsFirebaseInitialized() ? CloudBackend::Current().CurrentUser() : std::nullopt;
}

void FirebaseUtil::FireStore_SetData(const std::string& collection, const std::string& document, const Json& fields,
    std::span<const std::string> wholeFields)
{
    if (IsFirebaseInitialized()) {
        CloudBackend::Current().WriteDocument(collection, document, fields, wholeFields);
    }
}

void FirebaseUtil::FireStore_GetDocumentAsync(const std::string& collection, const std::string& document,
    std::function<void(const Json&)> success, std::function<void(const std::string&)> fail)
{
    if (!IsFirebaseInitialized()) {
        fail("firebase has not init");
        return;
    }
    CloudBackend::Current().ReadDocument(collection, document,
        WithinTime([success = std::move(success), fail = std::move(fail)](
                       const std::optional<Json>& fields, const std::string& failure) {
            if (!failure.empty()) {
                fail(failure);
                GameLog::LogError(failure);
            } else if (fields) {
                success(*fields);
            } else {
                fail("no document exist");
            }
        }));
}

void FirebaseUtil::ReadDocument(const std::string& collection, const std::string& document,
    const engine::ValueType& type, std::function<void(const void*)> success,
    std::function<void(const std::string&)> fail)
{
    const auto convert = [&type, success = std::move(success), fail](const Json& fields) {
        const std::shared_ptr<void> data = type.MakeVariable();
        try {
            type.Read(data.get(), fields, { engine::JsonFlavour::Record, nullptr });
        } catch (const engine::Failure&) {
            fail("conver to is null");
            return;
        }
        success(data.get());
    };
    FireStore_GetDocumentAsync(collection, document, convert, fail);
}

} // namespace vistoro
