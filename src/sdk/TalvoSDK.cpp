#include "sdk/TalvoSDK.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "sdk/ZPVConfig.h"
#include "sdk/outside/CloudBackend.h"

namespace Talvo {

namespace {

struct SdkState {
    TalvoSDKInitConfig config;
    bool isInitialSuccess = false, isFirebaseReady = false, isServiceReady = false;
    TalvoSDK::CallbackGroups callbacks;
    RemoteData fetched;
    engine::Color bannerColor;
    bool areAdsMuted = false;
    bool hasBoughtNoAds = false;
};

SdkState& State()
{
    return engine::PerRun<SdkState>();
}

void OnFirebaseDepsCheckResult(bool isSuccess)
{
    SdkState& state = State();
    state.isFirebaseReady = isSuccess;
    state.callbacks.SDK.OnFirebaseReady(isSuccess);
    if (isSuccess) {
        TalvoSDK::FetchAllRemote(true);
    }
    state.isServiceReady = true;
    state.callbacks.SDK.OnTalvoServiceReady();
}

const Value* FindRemote(std::string_view key)
{
    const SdkState& state = State();
    for (const RemoteData* values : { &state.fetched, &state.config.DefaultRemoteData }) {
        if (const auto found = values->find(key); found != values->end()) {
            return &found->second;
        }
    }
    return nullptr;
}

} // namespace

void TalvoSDK::Init(TalvoSDKInitConfig config, const std::function<void(bool)>& onComplete)
{
    SdkState& state = State();
    state.config = std::move(config);
    state.hasBoughtNoAds |= state.config.IsBuyNoAds;
    engine::App::OnPause([](bool isPaused) { Callbacks().App.OnAppPaused(isPaused); });
    engine::App::OnFocus([](bool hasFocus) { Callbacks().App.OnAppPaused(!hasFocus); });
    engine::App::OnQuit([] { Callbacks().App.OnAppQuit(); });
    CloudBackend::Current().Start(OnFirebaseDepsCheckResult);
    state.isInitialSuccess = true;
    if (onComplete) {
        onComplete(true);
    }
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

void TalvoSDK::LogEvent(const std::string& eventName, const EventData& data, int)
{
    CloudBackend::Current().LogEvent(eventName, data);
}

void TalvoSDK::SetUserProperty(const std::string& key, const std::string& value)
{
    CloudBackend::Current().SetUserProperty(key, value);
}

void TalvoSDK::SetScreen(const std::string& screen, const std::string& extra)
{
    if (IsInitialSuccess()) {
        CloudBackend::Current().SetScreen(screen, extra);
    } else {
        engine::Log::Warning("[Talvo] :: SetScreen " + screen + " can not be set before SDK init!");
    }
}

void TalvoSDK::SetBuyNoAds(bool hasBought)
{
    State().hasBoughtNoAds = hasBought;
}
void TalvoSDK::SetUserBLevel(int level)
{
    SetUserProperty("b_level", std::to_string(level));
}
void TalvoSDK::SetUserBPlay(int count)
{
    SetUserProperty("b_play", std::to_string(count));
}

void TalvoSDK::SetBannerBackgroundColor(float red, float green, float blue, float alpha)
{
    State().bannerColor = { red, green, blue, alpha };
}
void TalvoSDK::SetAdsMuted(bool isMuted)
{
    State().areAdsMuted = isMuted;
}

void TalvoSDK::FetchAllRemote(bool)
{
    CloudBackend::Current().FetchRemoteValues([](const std::optional<RemoteData>& values) {
        if (values) {
            State().fetched = *values;
        }
        Callbacks().Remote.OnRemoteFetchComplete(values.has_value());
    });
}

std::string TalvoSDK::GetRemoteString(std::string_view key, std::string_view defaultValue)
{
    const Value* value = FindRemote(key);
    return value == nullptr ? std::string(defaultValue) : ToText(*value);
}
int TalvoSDK::GetRemoteInt(std::string_view key, int defaultValue)
{
    return static_cast<int>(GetRemoteLong(key, defaultValue));
}
std::int64_t TalvoSDK::GetRemoteLong(std::string_view key, std::int64_t defaultValue)
{
    const Value* value = FindRemote(key);
    return value == nullptr ? defaultValue : ToInteger(*value, defaultValue);
}
double TalvoSDK::GetRemoteDouble(std::string_view key, double defaultValue)
{
    const Value* value = FindRemote(key);
    return value == nullptr ? defaultValue : ToNumber(*value, defaultValue);
}
bool TalvoSDK::GetRemoteBool(std::string_view key, bool defaultValue)
{
    const Value* value = FindRemote(key);
    return value == nullptr ? defaultValue : ToBool(*value, defaultValue);
}

} // namespace Talvo
