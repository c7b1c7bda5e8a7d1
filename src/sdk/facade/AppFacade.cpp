#include "sdk/facade/AppFacade.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/device/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Format.h"
#include "sdk/CoroutineHelper.h"
#include "sdk/TalvoAppVersion.h"
#include "sdk/TalvoIAP.h"
#include "sdk/TalvoRating.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSDKModel.h"
#include "sdk/TalvoServicesConfig.h"
#include "sdk/TalvoSettings.h"
#include "sdk/TalvoWebview.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/device/NetworkStatusMonitor.h"
#include "sdk/runtime/device/NotificationService.h"
#include "sdk/runtime/identity/BackendRequests.h"
#include "sdk/runtime/identity/FirebaseUtil.h"

#include <cmath>

namespace Talvo {

namespace {

struct PushSwitch {
    bool isWanted = true;
    bool isTelling = false; // a call, or the pause before the next one
    int failures = 0;
};

void TellPushSwitch()
{
    PushSwitch& push = engine::PerRun<PushSwitch>();
    push.isTelling = true;
    const bool told = push.isWanted;
    const auto request = std::make_shared<DeviceInfoUploadRequest>();
    request->SetRetryTimes(1);
    request->SetPushEnabled(told);
    request->SetSuccessCallBack([told, &push] {
        push.failures = 0;
        push.isTelling = false;
        engine::Log::Info(engine::Format("[SDK] --- Set Push Enabled: {} success", told));
        if (push.isWanted != told) { // the player has changed their mind meanwhile
            TellPushSwitch();
        }
    });
    request->SetFailCallBack([&push] { CoroutineHelper::StartDelayed(std::pow(2, push.failures++), &TellPushSwitch); });
    request->Send();
}

void OpenOwnPage(const std::string& url, const char* name)
{
    if (url.empty()) {
        TalvoSDK::LogE(std::string(name) + " is null");
    } else {
        AppFacade::OpenURL(url);
    }
}

} // namespace

// The player and the installation.

std::string AppFacade::UID()
{
    const std::string& kept = TalvoSDKModel::Instance().UserId();
    return kept.empty() ? ZPVConfig::ZPV_UID() : kept;
}
std::string AppFacade::UUID()
{
    return ZPVConfig::ZPV_UUID();
}
std::string AppFacade::DeviceId()
{
    return ZPVConfig::ZPV_DEVICE_ID();
}
std::string AppFacade::PushToken()
{
    return ZPVConfig::FIREBASE_PUSH_TOKEN();
}
std::string AppFacade::AuthToken()
{
    return ZPVConfig::FIREBASE_AUTH_TOKEN();
}
std::string AppFacade::FirebaseId()
{
    return ZPVConfig::FIREBASE_ID();
}
std::string AppFacade::AdjustId()
{
    return ZPVConfig::ADJUST_DEVICE_ID();
}
std::string AppFacade::GSADID()
{
    return ZPVConfig::GOOGLE_ADID();
}
std::string AppFacade::IDFA()
{
    return ZPVConfig::IDFA();
}
bool AppFacade::IsNewUser()
{
    return ZPVConfig::ZPV_NEW_USER();
}

TalvoSDKModel& AppFacade::Model()
{
    return TalvoSDKModel::Instance();
}
int AppFacade::BLevel()
{
    return Model().BLevel();
}
void AppFacade::SetBLevel(int level)
{
    Model().SetBLevel(level);
}
int AppFacade::BPlay()
{
    return Model().BPlay();
}
void AppFacade::SetBPlay(int count)
{
    Model().SetBPlay(count);
}
void AppFacade::ClearData()
{
    TalvoIAP::Instance().ClearData();
    engine::Preferences::DeleteAll();
}

// The game.

const ::Talvo::TalvoSettings& AppFacade::TalvoSettings()
{
    return ::Talvo::TalvoSettings::Instance();
}
::Talvo::TalvoAppVersion AppFacade::TalvoAppVersion()
{
    return ::Talvo::TalvoAppVersion::Load();
}
std::string AppFacade::AppVersion()
{
    return TalvoAppVersion::Load().version;
}
std::string AppFacade::AppVersionCode()
{
    return TalvoAppVersion::Load().code;
}
std::string AppFacade::AppVersionString()
{
    return TalvoAppVersion::Load().ToString();
}
std::string AppFacade::AppBundleId()
{
    return TalvoSDK::ServicesConfig().app_settings.bundle_id;
}
std::string AppFacade::CdnHost()
{
    return TalvoSDK::ServicesConfig().CdnHost();
}
std::string AppFacade::SupportEmail()
{
    return TalvoSettings::Instance().SupportEmail;
}
std::string AppFacade::PrivacyUrl()
{
    return TalvoSettings::Instance().PriacyUrl;
}
std::string AppFacade::TermsUrl()
{
    return TalvoSettings::Instance().TermsUrl;
}
std::string AppFacade::StoreUrl()
{
    return TalvoSettings::Instance().AndroidStoreUrl;
}
std::string AppFacade::GetNetworkStatus()
{
    return NetworkStatusMonitor::GetNetworkStatus();
}
int AppFacade::GetAndroidSystemVersion()
{
    return engine::Device::Facts().platformVersion;
}

void AppFacade::OpenURL(const std::string& url)
{
    TalvoWebview::OpenPage(url);
}
void AppFacade::OpenPrivacyPage()
{
    OpenOwnPage(PrivacyUrl(), "PrivacyUrl");
}
void AppFacade::OpenTermsPage()
{
    OpenOwnPage(TermsUrl(), "TermsUrl");
}
void AppFacade::ShowRating()
{
    TalvoRating::ShowRating();
}
void AppFacade::SetEmailFeedback(const std::string& email, const std::string& subject, const std::string& body)
{
    TalvoRating::SetEmailFeedback(email, subject, body);
}

// Notices.

std::string AppFacade::GetNotificationStatus()
{
    return NotificationService::GetStatus();
}

bool AppFacade::IsNotificationPermissionGranted()
{
    return NotificationService::IsPermissionGranted();
}

void AppFacade::RequestNotificationPermission(std::function<void(const std::string&)> callback)
{
    FirebaseUtil::StartFetchFcmToken();
    NotificationService::RequestPermission([callback = std::move(callback)](const std::string& status) {
        engine::Log::Info("[SDK] ---- Set Notification Permission: " + status);
        Analytics::SetNotiPerm(status);
        if (callback) {
            callback(status);
        }
    });
}

void AppFacade::SetPushNotificationEnabled(bool isEnabled)
{
    PushSwitch& push = engine::PerRun<PushSwitch>();
    push.isWanted = isEnabled;
    if (!push.isTelling) {
        TellPushSwitch();
    }
}

} // namespace Talvo
