#include "sdk/runtime/device/NotificationService.h"

#include "engine/app/Log.h"
#include "engine/device/Device.h"
#include "engine/device/PhoneServices.h"
#include "engine/storage/Preferences.h"

namespace Talvo {

namespace {

constexpr const char* STATUS_GRANTED = "granted";
constexpr const char* STATUS_DENIDED = "denied";
constexpr int REQUEST_PERMISSION_SDK_VERSION = 33; // older devices allow notices to all apps

std::string Save(bool isGranted)
{
    const std::string status = isGranted ? STATUS_GRANTED : STATUS_DENIDED;
    engine::Preferences::SetText("SavedNotiPermStatus", status);
    return status;
}

} // namespace

std::string NotificationService::GetStatus()
{
    return Save(engine::Permissions::IsGranted(engine::Permission::Notifications));
}

bool NotificationService::IsPermissionGranted()
{
    return GetStatus() == STATUS_GRANTED;
}

void NotificationService::RequestPermission(std::function<void(const std::string&)> callback)
{
    if (IsPermissionGranted()) {
        callback(STATUS_GRANTED);
    } else if (engine::Device::Facts().platformVersion < REQUEST_PERMISSION_SDK_VERSION) {
        callback(Save(true));
    } else {
        engine::Log::Info("[SDK][Noti] --- Ask Post Permission");
        engine::Permissions::Request(engine::Permission::Notifications,
            [callback = std::move(callback)](bool isGranted) { callback(Save(isGranted)); });
    }
}

} // namespace Talvo
