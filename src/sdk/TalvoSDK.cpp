#include "sdk/TalvoSDK.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/json/JsonConvert.h"
#include "engine/types/Format.h"
#include "sdk/TalvoSDKModel.h"
#include "sdk/TalvoServicesConfig.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/outside/CloudBackend.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/analytics/CrashlyticsAgent.h"
#include "sdk/runtime/device/NetworkStatusMonitor.h"
#include "sdk/runtime/identity/AdjustService.h"
#include "sdk/runtime/identity/FBService.h"
#include "sdk/runtime/identity/FirebaseUtil.h"
#include "sdk/runtime/identity/IDHelper.h"
#include "sdk/runtime/identity/Masked.h"
#include "sdk/runtime/remote/ABTestManager.h"
#include "sdk/runtime/remote/RemoteConfigManager.h"

namespace Talvo {

namespace {

constexpr const char* Tag = "[Talvo] ";
constexpr const char* ServicesConfigKey = "talvo_services"; // of the remote value and of the packaged text

struct SdkState {
    TalvoSDKInitConfig config;
    TalvoServicesConfig services;
    engine::DateTime initTime;
    bool isInitialSuccess = false, isFirebaseReady = false, isServiceReady = false;
    TalvoSDK::CallbackGroups callbacks;
    std::optional<NetworkStatusMonitor> network;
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
void Try(const char* failureLine, const std::function<void()>& step)
{
    TalvoSDK::Try(step, [failureLine](const std::exception_ptr& failure) {
        TalvoSDK::LogE(failureLine + engine::DescribeFailure(failure));
    });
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

void ApplyServices(const TalvoServicesConfig& services)
{
    TalvoSettings& settings = TalvoSettings::Instance();
    TalvoSDK::LogI("#4.1 --- Start apply services ---");
    settings.UpdateAdjustTokens(services.adjust_settings.AndroidToken(), services.adjust_settings.iOSToken());
    settings.UpdateAdjustEvents(services.adjust_settings.events);
    TalvoSDK::LogI("#4.2 --- Start TalvoSettings ---");
    Analytics::SetTch02TargetValue(services.Tch02Value());
    const TalvoAppSettings& app = services.app_settings;
    settings.UpdateAppSettings(app.bundle_id, services.fb_settings.fb_app_id, app.support_email, app.privacy_url,
        app.terms_url, app.android_store, app.ios_store, services.parameters.using_uuid, services.CdnHost());
}

/// Two questions at once are one too many: that for notices comes after that for consent.
void CheckNotiPermission(int)
{
    if (!State().config.AutoNotificationPermission) {
        engine::Log::Info("[SDK] ---- AutoNotificationPermission is OFF, Project should request permission own.");
    } else if (TalvoSDK::IsNotificationPermissionGranted()) {
        Analytics::SetNotiPerm(TalvoSDK::GetNotificationStatus()); // the player may have allowed them since the start
    } else {
        TalvoSDK::RequestNotificationPermission();
    }
}

/// What waits for the publisher's settings. Runs once, also when the cloud backend can't be used.
void InitAllTalvoServices()
{
    SdkState& state = State();
    Analytics::SetNotiPerm(TalvoSDK::GetNotificationStatus());
    const std::optional<TalvoServicesConfig> services = GetRemoteServicesConfig();
    if (services) {
        state.services = *services;
        Try("--- ERROR on apply services: ", [&] { ApplyServices(*services); });
    }
    if (state.config.IAPEnabled && (!services || services->IsIAPEnabled())) {
        TalvoSDK::LogI("#4.3 --- Start IAP ---");
        Try("--- ERROR on useIAP: ", [] { TalvoSDK::InitIAP(TalvoSDK::UID()); });
    }
    state.callbacks.ConsentFlow.OnConsentResult.Add(CheckNotiPermission);
    if (!state.config.UseCustomConsent) {
        TalvoSDK::LogI("#4.6 --- Start Consent Flow ---");
        Try("--- ERROR on StartConsentFlow: ", [] { TalvoSDK::StartConsentFlow(); });
    }
    TalvoSDK::LogI("#5.1 --- Android StartAndroidDebug Cmd lines---");
    Try("--- ERROR on StartAndroidDebugCmds: ", [] { TalvoSDK::StartAndroidDebugCmds(); });
    state.isServiceReady = true;
    state.callbacks.SDK.OnTalvoServiceReady();
}

void OnFetchRemoteCallback(bool isSuccess)
{
    TalvoSDK::LogI(engine::Format("#6 --- Remote fetch complete: {} ---", Text(isSuccess)));
    if (isSuccess) {
        ABTestManager::Init();
    }
    State().callbacks.Remote.OnRemoteFetchComplete(isSuccess);
}

// What the cloud backend answers: first whether it can be used, then the others in any order.

void OnFirebaseDepsCheckResult(bool isSuccess)
{
    SdkState& state = State();
    TalvoSDK::LogI(engine::Format("#3 --- On FirebaseDeps: {} ---", Text(isSuccess)));
    state.isFirebaseReady = isSuccess;
    state.callbacks.SDK.OnFirebaseReady(isSuccess);
    if (isSuccess) { // else events would go nowhere
        Analytics::OnFirebaseInitCompleted();
    }
    TalvoSDK::LogI("#3.5 --- Call InitRemoteConfig ---");
    RemoteConfigManager::OnFetchCompleted().Add(OnFetchRemoteCallback);
    RemoteConfigManager::Init(DefaultRemoteData(), RemoteConfigManager::DefaultUpdateHours, false);
    TalvoSDK::LogI("#4 --- Apply remote services config ---");
    InitAllTalvoServices();
}

void OnAdjustInitComplete(const std::string& adjustId)
{
    engine::Log::Info("[Talvo] --- OnAdjustInitComplete:  adjustId:" + Masked(adjustId));
    const std::string known = adjustId.empty() ? "not_set" : adjustId;
    ZPVConfig::Set_ADJUST_DEVICE_ID(known);
    Analytics::SetAdjustDeviceId(known);
    Analytics::OnAdjustInitComplete();
}

void OnGetGoogleAdId(const std::string& id)
{
    engine::Log::Info("[Talvo] --- OnGetGoogleAdId: " + Masked(id));
    ZPVConfig::Set_GOOGLE_ADID(id);
    Analytics::SetGoogleAdId(id);
}

void InitAdjustService(const std::string& firebaseId)
{
    const TalvoSettings& settings = TalvoSettings::Instance();
    AdjustService::Instance().Start({ .appToken = settings.AdjustSetting.androidAppToken,
        .firebaseId = firebaseId,
        .deviceId = IDHelper::MakeUUIDV5(ZPVConfig::ZPV_DEVICE_ID()), // the id itself opens the player's account
        .fbAppId = settings.ZPVSetting.fbAppId,
        .onDeeplinkCallback = State().config.OnAdjustDeeplinkCallback,
        .onGetGoogleAdIdCallback = OnGetGoogleAdId,
        .onInitComplete = OnAdjustInitComplete });
}

void OnGetFirebaseId(const std::string& id)
{
    InitAdjustService(id);
    Analytics::InitTalvoAnalyticService(id);
    TalvoSDK::LogI("#6.0 --- SDK is ready, report Info ---");
    TalvoSDK::LogSDKInfo(engine::Calendar::UtcNow().SecondsSince(State().initTime));
}

void OnGetTalvoUID(bool isSuccess)
{
    if (isSuccess) {
        const std::string uid = ZPVConfig::ZPV_UID();
        TalvoSDKModel::Instance().SetUserId(uid);
        TalvoSDK::SetIAPUser(uid);
        TalvoSDK::SetUID(uid);
        Analytics::ShouldFlushTalvoEvents();
    }
}

// The start.

void ReportBasicUserProperties()
{
    Analytics::SetUid(ZPVConfig::ZPV_UID());
    Analytics::SetDeviceId(ZPVConfig::ZPV_DEVICE_ID());
    Analytics::SetIsIapUser(TalvoSDKModel::Instance().IsIapUser());
    Analytics::SetFirstOpenTime(ZPVConfig::FIRST_OPEN_TIME());
    Analytics::SetUserCreatedTime(ZPVConfig::USER_CREATED_TIMESTAMP());
    Analytics::SetIDFA(ZPVConfig::IDFA());
    Analytics::SetIDFV(ZPVConfig::IDFV());
    Analytics::SetAndroidId(ZPVConfig::ANDROID_ID());
}

void InitServices()
{
    TalvoSDK::LogI("#1.1 ---- Init Analytics ----");
    Analytics::Init();
    CrashlyticsAgent::Init();
    ReportBasicUserProperties();
    TalvoSDK::LogI("#1.2 --- InitFirebase ---");
    FirebaseUtil::SetAutoFetchFcmToken(State().config.AutoNotificationPermission);
    FirebaseUtil::Init({ OnFirebaseDepsCheckResult, OnGetFirebaseId, OnGetTalvoUID, [](bool, const auto&) {} });
    TalvoSDK::LogI("#1.3 --- InitFacebook ---");
    FBService::StartService(&Analytics::OnFBInitComplete);
    State().isInitialSuccess = true;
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
    state.initTime = engine::Calendar::UtcNow();
    LogI(engine::Format("---- Talvo SDK [{}] ----\n{}", Version, config.ToString()));
    state.config = std::move(config);
    Analytics::EnableDebugAnalytics(state.config.EnableDebugLogEvent);
    RemoteConfigManager::AddDefaultValues(DefaultRemoteData());
    WatchApp();
    InitServices();
    state.network.emplace(&Analytics::SetNetworkStatus, [](const std::string& before) {
        LogEvent("talvo_offline", { { "from", before } });
    });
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
bool TalvoSDK::IsDebugMode()
{
    return State().config.DebugMode;
}
std::optional<CloudUser> TalvoSDK::FirebaseUser()
{
    return CloudBackend::Current().CurrentUser();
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
void TalvoSDK::LogEx(const std::exception_ptr& exception)
{
    engine::Log::Exception(exception);
}
void TalvoSDK::LogEx(const std::string& text)
{
    engine::Log::Exception(std::make_exception_ptr(engine::Failure(Tag + text)));
}

} // namespace Talvo
