#include "sdk/TalvoSDK.h"

#include "engine/app/App.h"
#include "sdk/ZPVConfig.h"
#include "sdk/outside/CloudBackend.h"

namespace Talvo {

namespace {

struct SdkState {
    TalvoSDKInitConfig config;
    bool isInitialSuccess = false, isFirebaseReady = false, isServiceReady = false;
    TalvoSDK::CallbackGroups callbacks;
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

} // namespace

void TalvoSDK::Init(TalvoSDKInitConfig config, const engine::Callback<void(bool)>& onComplete)
{
    SdkState& state = State();
    state.config = std::move(config);
    if (state.config.IsBuyNoAds) {
        SetBuyNoAds();
    }
    engine::App::OnPause([](bool isPaused) { Callbacks().App.OnAppPaused(isPaused); });
    engine::App::OnFocus([](bool hasFocus) { Callbacks().App.OnAppPaused(!hasFocus); });
    engine::App::OnQuit([] { Callbacks().App.OnAppQuit(); });
    CloudBackend::Current().Start(OnFirebaseDepsCheckResult);
    state.isInitialSuccess = true;
    onComplete(true);
}

const TalvoSDKInitConfig& TalvoSDK::InitConfig()
{
    return State().config;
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

} // namespace Talvo
