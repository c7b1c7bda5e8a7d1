#include "services/TalvoSDKService.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "sdk/TalvoSDK.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

using Talvo::TalvoSDK;

namespace {

constexpr float RefetchDelay = 5; // seconds

const char* Text(bool flag)
{
    return flag ? "True" : "False";
}

} // namespace

void TalvoSDKService::InitService(engine::Action onFirebaseReady)
{
    if (_initService) {
        return;
    }
    _initService = true;
    _onFirebaseReady = std::move(onFirebaseReady);

    EventMgr::Instance().AddListener<ScreenChange>({ this, &TalvoSDKService::OnScreenChange });
    TalvoSDK::CallbackGroups& callbacks = TalvoSDK::Callbacks();
    callbacks.App.OnAppPaused.Add({ this, &TalvoSDKService::OnAppPaused });
    callbacks.App.OnAppQuit.Add({ this, &TalvoSDKService::OnAppQuit });
    callbacks.SDK.OnFirebaseReady.Add({ this, &TalvoSDKService::OnFirebaseReady });
    callbacks.SDK.OnTalvoServiceReady.Add({ this, &TalvoSDKService::OnTalvoServiceReady });
    callbacks.Remote.OnRemoteFetchComplete.Add({ this, &TalvoSDKService::OnRemoteFetchComplete });

    Talvo::TalvoSDKInitConfig config;
    config.AutoRecordFinishedLevels = true;
    config.BannerBackgroundColor = "#ffffffff";
    config.CustomServiceKey = "zq_talvo_services";
    config.DefaultRemoteData = FirebaseUtil::InitDefaultParams();
    TalvoSDK::Init(std::move(config));
}

void TalvoSDKService::OnScreenChange(const ScreenChange& event)
{
    Analytics::SetCurrentScreen(event.screenName, event.className);
}

void TalvoSDKService::OnAppPaused(bool isPaused)
{
    GameLog::Log(std::string("[TalvoCallback][OnAppPaused] paused:") + Text(isPaused));
}

void TalvoSDKService::OnAppQuit()
{
    GameLog::Log("[TalvoCallback][OnAppQuit]");
}

void TalvoSDKService::OnFirebaseReady(bool isSuccess)
{
    GameLog::Log(std::string("[TalvoCallback][OnFirebaseReady] success:") + Text(isSuccess));
    if (isSuccess) {
        _onFirebaseReady();
    }
}

void TalvoSDKService::OnTalvoServiceReady()
{
    GameLog::Log("[TalvoCallback][OnTalvoServiceReady]");
}

void TalvoSDKService::OnRemoteFetchComplete(bool isSuccess)
{
    GameLog::Log(std::string("[TalvoCallback][OnRemoteFetchComplete] success:") + Text(isSuccess));
    if (isSuccess) {
        FirebaseUtil::InvokeFetchRemoteSuccess();
    } else {
        CoroutineTools::Instance()->DelayInvoke([] { TalvoSDK::FetchAllRemote(true); }, RefetchDelay);
    }
}

} // namespace vistoro
