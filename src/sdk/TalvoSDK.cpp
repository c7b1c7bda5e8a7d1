#include "sdk/TalvoSDK.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/json/JsonConvert.h"
#include "engine/types/Format.h"
#include "sdk/TalvoServicesConfig.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/identity/FirebaseUtil.h"
#include "sdk/runtime/remote/RemoteConfigManager.h"

namespace Talvo {

namespace {

constexpr const char* Tag = "[Talvo] ";
constexpr const char* ServicesConfigKey = "talvo_services"; // of the remote value and of the packaged text
constexpr double FetchIntervalHours = 2;

struct SdkState {
    TalvoSDKInitConfig config;
    TalvoServicesConfig services;
    bool isInitialSuccess = false, isFirebaseReady = false, isServiceReady = false;
    TalvoSDK::CallbackGroups callbacks;
};

SdkState& State()
{
    return engine::PerRun<SdkState>();
}

const char* Text(bool flag)
{
    return flag ? "True" : "False";
}

/// A step that fails is logged, and the others follow all the same.
template <class Step> void Try(const char* failureLine, Step step)
{
    try {
        step();
    } catch (...) {
        const std::exception_ptr failure = std::current_exception();
        engine::Log::Exception(failure);
        TalvoSDK::LogE(failureLine + engine::DescribeFailure(failure));
    }
}

RemoteData DefaultRemoteData()
{
    RemoteData defaults = State().config.DefaultRemoteData;
    if (const auto packaged = engine::Assets::PackagedText(std::string(ServicesConfigKey) + ".json")) {
        defaults.insert_or_assign(ServicesConfigKey, *packaged);
    }
    return defaults;
}

/// The text under the game's own key, else under the common one.
std::string ServicesText()
{
    const std::string common = TalvoSDK::GetRemoteString(ServicesConfigKey);
    const std::string& key = State().config.CustomServiceKey;
    if (key.empty()) {
        return common;
    }
    const std::string own = TalvoSDK::GetRemoteString(key);
    if (!own.empty() || common.empty()) {
        return own;
    }
    engine::Log::Info(
        "[Talvo] --- No remote data found with: " + key + "  -> Using default key talvo_services and local data!!!");
    return common;
}

std::optional<TalvoServicesConfig> GetRemoteServicesConfig()
{
    const std::string text = ServicesText();
    if (text.empty()) {
        return std::nullopt;
    }
    try {
        return engine::FromJson<TalvoServicesConfig>(text, engine::JsonFlavour::Compact);
    } catch (const engine::Failure& failure) {
        TalvoSDK::LogE(std::string("The services' configuration is damaged: ") + failure.what());
        return std::nullopt;
    }
}

void InitAllTalvoServices()
{
    SdkState& state = State();
    const std::optional<TalvoServicesConfig> services = GetRemoteServicesConfig();
    if (services) {
        state.services = *services;
    }
    if (state.config.IAPEnabled && (!services || services->IsIAPEnabled())) {
        TalvoSDK::LogI("#4.3 --- Start IAP ---");
        Try("--- ERROR on useIAP: ", [] { TalvoSDK::InitIAP(TalvoSDK::UID()); });
    }
    if (!state.config.UseCustomConsent) {
        TalvoSDK::LogI("#4.6 --- Start Consent Flow ---");
        Try("--- ERROR on StartConsentFlow: ", [] { TalvoSDK::StartConsentFlow(); });
    }
    state.isServiceReady = true;
    state.callbacks.SDK.OnTalvoServiceReady();
}

void OnFetchRemoteCallback(bool isSuccess)
{
    TalvoSDK::LogI(engine::Format("#6 --- Remote fetch complete: {} ---", Text(isSuccess)));
    State().callbacks.Remote.OnRemoteFetchComplete(isSuccess);
}

void OnFirebaseDepsCheckResult(bool isSuccess)
{
    SdkState& state = State();
    TalvoSDK::LogI(engine::Format("#3 --- On FirebaseDeps: {} ---", Text(isSuccess)));
    state.isFirebaseReady = isSuccess;
    state.callbacks.SDK.OnFirebaseReady(isSuccess);
    TalvoSDK::LogI("#3.5 --- Call InitRemoteConfig ---");
    RemoteConfigManager::OnFetchCompleted().Add(OnFetchRemoteCallback);
    RemoteConfigManager::Init(DefaultRemoteData(), FetchIntervalHours, false);
    TalvoSDK::LogI("#4 --- Apply remote services config ---");
    InitAllTalvoServices();
}

void OnGetFirebaseId(const std::string&)
{
    TalvoSDK::LogI("#6.0 --- SDK is ready, report Info ---");
}

void OnGetTalvoUID(bool isSuccess)
{
    if (isSuccess) {
        TalvoSDK::SetIAPUser(ZPVConfig::ZPV_UID());
    }
}

void WatchApp()
{
    engine::App::OnPause([](bool isPaused) { TalvoSDK::Callbacks().App.OnAppPaused(isPaused); });
    engine::App::OnFocus([](bool hasFocus) { TalvoSDK::Callbacks().App.OnAppPaused(!hasFocus); });
    engine::App::OnQuit([] { TalvoSDK::Callbacks().App.OnAppQuit(); });
}

} // namespace

void TalvoSDK::Init(TalvoSDKInitConfig config, const engine::Callback<void(bool)>& onComplete)
{
    SdkState& state = State();
    LogI(engine::Format("---- Talvo SDK [{}] ----\n{}", Version, config.ToString()));
    state.config = std::move(config);
    RemoteConfigManager::AddDefaultValues(DefaultRemoteData());
    WatchApp();
    LogI("#1.2 --- InitFirebase ---");
    FirebaseUtil::SetAutoFetchFcmToken(state.config.AutoNotificationPermission);
    FirebaseUtil::Init({ OnFirebaseDepsCheckResult, OnGetFirebaseId, OnGetTalvoUID, [](bool, const auto&) {} });
    state.isInitialSuccess = true;
    onComplete(true);
}

const TalvoSDKInitConfig& TalvoSDK::InitConfig()
{
    return State().config;
}
const TalvoServicesConfig& TalvoSDK::ServicesConfig()
{
    return State().services;
}
bool TalvoSDK::IsInitialSuccess()
{
    return State().isInitialSuccess;
}
bool TalvoSDK::IsFirebaseReady()
{
    return State().isFirebaseReady;
}
bool TalvoSDK::IsServiceReady()
{
    return State().isServiceReady;
}
std::string TalvoSDK::UID()
{
    return ZPVConfig::ZPV_UID();
}
TalvoSDK::CallbackGroups& TalvoSDK::Callbacks()
{
    return State().callbacks;
}

void TalvoSDK::LogI(const std::string& message)
{
    engine::Log::Info(Tag + message);
}
void TalvoSDK::LogW(const std::string& message)
{
    engine::Log::Warning(Tag + message);
}
void TalvoSDK::LogE(const std::string& message)
{
    engine::Log::Error(Tag + message);
}

} // namespace Talvo
