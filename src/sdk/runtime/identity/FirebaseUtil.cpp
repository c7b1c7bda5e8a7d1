#include "sdk/runtime/identity/FirebaseUtil.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/async/Task.h"
#include "engine/net/Network.h"
#include "sdk/CoroutineHelper.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/identity/BackendRequests.h"
#include "sdk/runtime/identity/Masked.h"

#include <algorithm>
#include <memory>

namespace Talvo {

using engine::Log;
using engine::Task;

namespace {

// Seconds between two tries.
constexpr double LOGIN_RETRY_INTERVAL = 10, LOGIN_RETRY_MAX_TIME = 60;
constexpr double PushTokenRetry = 10;
constexpr double LongestAnswer = 30; // of the cloud backend; then it has failed

struct StartState {
    FirebaseUtil::Answers answers;
    bool isAvailable = false;
    bool fetchesPushToken = true;
    engine::Routine pushTokenFetch, deviceUpload;
};

StartState& State()
{
    return engine::PerRun<StartState>();
}

/// What a callback of the cloud backend will say, for a task to wait for. None when it never comes.
template <class T> struct Answer {
    std::shared_ptr<std::optional<T>> value = std::make_shared<std::optional<T>>();
    engine::ConditionWait Given() const
    {
        return engine::ConditionWait([value = value, end = engine::Clock::UnscaledTime() + LongestAnswer] {
            return value->has_value() || engine::Clock::UnscaledTime() >= end;
        });
    }
};

Task<> WaitForNetwork()
{
    while (!engine::Network::IsAvailable()) {
        co_await engine::Seconds(1);
    }
}

/// Time for a new one. So it is, too, when none is there, or when it seems to come from the future: then the clock
/// was set back, and its age is anybody's guess.
bool IsOld(const std::string& token, std::int64_t since, int validSeconds)
{
    const double age = engine::Calendar::UnixSeconds() - static_cast<double>(since);
    return token.empty() || age < 0 || age >= validSeconds;
}

template <class Request> Task<std::shared_ptr<Request>> Ask()
{
    const auto request = std::make_shared<Request>();
    const engine::Routine sending = request->Send();
    co_await sending;
    co_return request;
}

/// The account: none yet, or the backend no longer takes our token.
Task<bool> LogIn()
{
    const auto request = co_await Ask<AuthUserRequest>();
    State().answers.uid(request->Succeeded());
    co_return request->Succeeded();
}

/// False when there is no token to sign in to the cloud with.
Task<bool> RenewTokens()
{
    if (ZPVConfig::ZPV_UID().empty()) {
        Log::Info("no uid exists. Fetch uid form server");
        co_return co_await LogIn();
    }
    bool wasRefused = false;
    if (IsOld(ZPVConfig::ZPV_AUTH_TOKEN(), ZPVConfig::ZPV_AUTH_TOKEN_TIME(), ZPVConfig::TOKEN_VALID_TIME())) {
        const auto request = co_await Ask<RefreshTokenRequest>();
        wasRefused = request->WasRefused();
    }
    if (!wasRefused
        && IsOld(ZPVConfig::FIREBASE_AUTH_TOKEN(), ZPVConfig::ZPV_FIREBASE_TOKEN_TIME(),
            ZPVConfig::FIREBASE_TOKEN_VALID_TIME)) {
        const auto request = co_await Ask<RefreshFirebaseTokenRequest>();
        wasRefused = request->WasRefused();
        if (!wasRefused && !request->Succeeded()) {
            co_return false;
        }
    }
    if (wasRefused) {
        co_return co_await LogIn(); // away for so long that the tokens have run out
    }
    co_return !ZPVConfig::FIREBASE_AUTH_TOKEN().empty();
}

Task<bool> SignInToCloud()
{
    struct Result {
        std::optional<CloudUser> user;
        std::string failure;
    };
    Log::Info("[Auth] Start SignInWithCustomTokenAsync");
    const Answer<Result> answer;
    CloudBackend::Current().SignInWithCustomToken(
        ZPVConfig::FIREBASE_AUTH_TOKEN(), [value = answer.value](const auto& user, const std::string& failure) {
            *value = Result { user, failure };
        });
    const engine::ConditionWait given = answer.Given();
    co_await given;
    const Result result = answer.value->value_or(Result { {}, "no answer" });
    if (!result.user) {
        Log::Warning("[Auth] SignInWithCustomTokenAsync encountered an error: " + result.failure);
        ZPVConfig::Set_ZPV_FIREBASE_TOKEN_TIME(0); // perhaps it is the token: the next try brings a new one
        co_return false;
    }
    Analytics::SetSignUpMethod("custom_token");
    State().answers.login(true, result.user);
    co_return true;
}

/// Once a start, until it has worked.
Task<> StartVerifyTokenAndAuth()
{
    if (TalvoSettings::Instance().ZPVSetting.serviceUrl.empty()) {
        Log::Info("[Auth] There is no service to sign in to");
        co_return;
    }
    if (!ZPVConfig::ZPV_UID().empty()) {
        State().answers.uid(true);
    }
    const std::optional<CloudUser> known = CloudBackend::Current().CurrentUser();
    if (known) {
        Log::Info("[Auth] user exists，UserId:" + known->UserId);
        State().answers.login(true, known);
    }
    for (double wait = LOGIN_RETRY_INTERVAL;; wait = std::min(2 * wait, LOGIN_RETRY_MAX_TIME)) {
        co_await WaitForNetwork();
        const bool hasTokens = co_await RenewTokens();
        if (hasTokens && (known || co_await SignInToCloud())) {
            co_return;
        }
        co_await engine::Seconds(wait);
    }
}

Task<> FetchPushToken()
{
    for (;;) {
        Log::Info("[SDK]--- Start GetTokenAsync ---");
        const Answer<std::optional<std::string>> answer;
        CloudBackend::Current().GetPushToken([value = answer.value](const auto& token) { value->emplace(token); });
        const engine::ConditionWait given = answer.Given();
        co_await given;
        const std::optional<std::string> token = answer.value->value_or(std::nullopt);
        if (token) {
            const bool isNew = !token->empty() && *token != ZPVConfig::FIREBASE_PUSH_TOKEN();
            if (isNew) {
                ZPVConfig::Set_FIREBASE_PUSH_TOKEN(*token);
                ZPVConfig::Set_IS_UPLOAD_DEVICE_SUCCESS(false);
            }
            if (!ZPVConfig::IS_UPLOAD_DEVICE_SUCCESS()) { // the last run may have ended before
                FirebaseUtil::UploadDeviceInfo();
            }
            co_return;
        }
        co_await engine::Seconds(PushTokenRetry);
    }
}

Task<> UploadUntilHeard()
{
    // The backend hears only players that it knows.
    co_await engine::Until([] { return !ZPVConfig::ZPV_AUTH_TOKEN().empty(); });
    for (double wait = 1;; wait *= 2) {
        if (engine::Network::IsAvailable()) {
            const auto request = std::make_shared<DeviceInfoUploadRequest>();
            request->SetRetryTimes(1);
            const engine::Routine sending = request->Send();
            co_await sending;
            Log::Info(std::string(" --- UploadDeviceInfo:") + (request->Succeeded() ? "Success" : "failed"));
            if (request->Succeeded()) {
                co_return;
            }
            if (request->WasRefused()) {
                co_await LogIn();
            }
        }
        co_await engine::Seconds(wait);
    }
}

void OnInstallationId(const std::optional<std::string>& id)
{
    if (id) {
        Log::Info("[SDK] --- Get FirebaseID: " + Masked(*id));
        ZPVConfig::Set_FIREBASE_ID(*id);
    } else {
        Log::Info("[SDK] --- Fetch FirebaseID failed on start!");
    }
    State().answers.firebaseId(id.value_or(""));
}

void OnStarted(bool isAvailable)
{
    State().isAvailable = isAvailable;
    if (isAvailable) {
        CloudBackend& cloud = CloudBackend::Current();
        cloud.ListenToPush([](const std::string& token) { Log::Info(" --- OnTokenReceived:" + Masked(token)); },
            [](const std::string&) { Log::Info(" --- OnMessageReceived"); });
        if (State().fetchesPushToken) {
            FirebaseUtil::StartFetchFcmToken();
        }
        cloud.GetInstallationId(OnInstallationId);
        CoroutineHelper::StartDelayedWithFrame(1, [] { CoroutineHelper::Begin(StartVerifyTokenAndAuth()); });
    } else {
        Log::Warning("Could not resolve all Firebase dependencies: unavailable");
    }
    State().answers.deps(isAvailable);
}

} // namespace

void FirebaseUtil::Init(Answers answers)
{
    State().answers = std::move(answers);
    CloudBackend::Current().Start(OnStarted);
}

bool FirebaseUtil::IsFirebaseInitialized()
{
    return State().isAvailable;
}

void FirebaseUtil::SetAutoFetchFcmToken(bool isOn)
{
    State().fetchesPushToken = isOn;
}

void FirebaseUtil::StartFetchFcmToken()
{
    if (!State().pushTokenFetch.IsRunning()) {
        State().pushTokenFetch = CoroutineHelper::Begin(FetchPushToken());
    }
}

void FirebaseUtil::UploadDeviceInfo()
{
    if (!State().deviceUpload.IsRunning()) {
        State().deviceUpload = CoroutineHelper::Begin(UploadUntilHeard());
    }
}

} // namespace Talvo
