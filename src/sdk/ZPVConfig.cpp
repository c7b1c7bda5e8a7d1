#include "sdk/ZPVConfig.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/device/Device.h"
#include "engine/storage/Preferences.h"
#include "sdk/TalvoSettings.h"
#include "sdk/runtime/identity/IDHelper.h"

namespace Talvo {

using engine::Preferences;

namespace {

/// The text under `key`. Older versions kept it under another one, from where it moves here once.
std::string Moved(const char* olderKey, const char* key)
{
    if (Preferences::Has(olderKey)) {
        if (const std::string value = Preferences::GetText(olderKey); !value.empty()) {
            Preferences::SetText(key, value);
        }
        Preferences::Delete(olderKey);
    }
    return Preferences::GetText(key);
}

} // namespace

std::string ZPVConfig::ZPV_UID()
{
    return Preferences::GetText("ZPV_UID");
}
void ZPVConfig::Set_ZPV_UID(const std::string& value)
{
    Preferences::SetText("ZPV_UID", value);
}
std::string ZPVConfig::ZPV_UID_INT()
{
    return Preferences::GetText("ZPV_UID_INT", "0");
}
void ZPVConfig::Set_ZPV_UID_INT(const std::string& value)
{
    Preferences::SetText("ZPV_UID_INT", value);
}

std::string ZPVConfig::ZPV_UUID()
{
    std::string uuid = Preferences::GetText("ZPV_UUID");
    if (const std::string uid = ZPV_UID(); uuid.empty() && !uid.empty()) {
        uuid = IDHelper::GenUUID(uid);
        Set_ZPV_UUID(uuid);
    }
    return uuid;
}
void ZPVConfig::Set_ZPV_UUID(const std::string& value)
{
    Preferences::SetText("ZPV_UUID", value);
}

std::string ZPVConfig::USER_CREATED_TIMESTAMP()
{
    return Moved("ZPV_CREATED_TIMESTAMP", "USER_CREATED_TIMESTAMP");
}
void ZPVConfig::Set_USER_CREATED_TIMESTAMP(const std::string& value)
{
    Preferences::SetText("USER_CREATED_TIMESTAMP", value);
}
bool ZPVConfig::ZPV_NEW_USER()
{
    return Preferences::GetBool("ZPV_NEW_USER");
}
void ZPVConfig::Set_ZPV_NEW_USER(bool value)
{
    Preferences::SetBool("ZPV_NEW_USER", value);
}

std::string ZPVConfig::ZPV_DEVICE_ID()
{
    const std::string saved = Preferences::GetText("SavedDeviceId");
    return saved.empty() ? engine::Device::Identifier() : saved;
}
std::string ZPVConfig::ZPV_AUTH_TOKEN()
{
    return Moved("ZPV_TOKEN", "ZPV_AUTH_TOKEN");
}
void ZPVConfig::Set_ZPV_AUTH_TOKEN(const std::string& value)
{
    Preferences::SetText("ZPV_AUTH_TOKEN", value);
}
std::int64_t ZPVConfig::ZPV_AUTH_TOKEN_TIME()
{
    return Preferences::GetInt64("ZPV_AUTH_TOKEN_TIME");
}
void ZPVConfig::Set_ZPV_AUTH_TOKEN_TIME(std::int64_t value)
{
    Preferences::SetInt64("ZPV_AUTH_TOKEN_TIME", value);
}
std::string ZPVConfig::FIREBASE_AUTH_TOKEN()
{
    return Moved("ZPV_FIREBASE_TOKEN", "FIREBASE_AUTH_TOKEN");
}
void ZPVConfig::Set_FIREBASE_AUTH_TOKEN(const std::string& value)
{
    Preferences::SetText("FIREBASE_AUTH_TOKEN", value);
}
std::int64_t ZPVConfig::ZPV_FIREBASE_TOKEN_TIME()
{
    return Preferences::GetInt64("ZPV_FIREBASE_TOKEN_TIME");
}
void ZPVConfig::Set_ZPV_FIREBASE_TOKEN_TIME(std::int64_t value)
{
    Preferences::SetInt64("ZPV_FIREBASE_TOKEN_TIME", value);
}
int ZPVConfig::TOKEN_VALID_TIME()
{
    return TalvoSettings::Instance().ZPVSetting.tokenValidTime;
}

std::string ZPVConfig::FIREBASE_ID()
{
    return Preferences::GetText("FIREBASE_ID");
}
void ZPVConfig::Set_FIREBASE_ID(const std::string& value)
{
    Preferences::SetText("FIREBASE_ID", value);
}
std::string ZPVConfig::FIREBASE_PUSH_TOKEN()
{
    return Moved("ZPV_PUSH_TOKEN", "FIREBASE_PUSH_TOKEN");
}
void ZPVConfig::Set_FIREBASE_PUSH_TOKEN(const std::string& value)
{
    Preferences::SetText("FIREBASE_PUSH_TOKEN", value);
}
bool ZPVConfig::IS_UPLOAD_DEVICE_SUCCESS()
{
    return Preferences::GetBool("IS_UPLOAD_DEVICE_SUCCESS");
}
void ZPVConfig::Set_IS_UPLOAD_DEVICE_SUCCESS(bool value)
{
    Preferences::SetBool("IS_UPLOAD_DEVICE_SUCCESS", value);
}
std::string ZPVConfig::ADJUST_DEVICE_ID()
{
    return Preferences::GetText("ADJUST_DEVICE_ID", "not_set");
}
void ZPVConfig::Set_ADJUST_DEVICE_ID(const std::string& value)
{
    Preferences::SetText("ADJUST_DEVICE_ID", value);
}
std::string ZPVConfig::GOOGLE_ADID()
{
    return Preferences::GetText("GOOGLE_ADID");
}
void ZPVConfig::Set_GOOGLE_ADID(const std::string& value)
{
    Preferences::SetText("GOOGLE_ADID", value);
}

std::string ZPVConfig::FIRST_OPEN_TIME()
{
    std::string time = Preferences::GetText("FIRST_OPEN_TIME");
    if (time.empty()) {
        time = std::to_string(static_cast<std::int64_t>(engine::Calendar::UnixSeconds()));
        Preferences::SetText("FIRST_OPEN_TIME", time);
    }
    return time;
}
std::string ZPVConfig::ANDROID_ID()
{
    const std::string id = engine::Device::SystemProperty("android_id");
    return id.empty() ? "not_set" : id;
}
std::string ZPVConfig::ZPV_X_APP_ID()
{
    return TalvoSettings::Instance().ZPVSetting.appID;
}

ZPVConfig::DeviceFacts& ZPVConfig::Facts()
{
    return engine::PerRun<DeviceFacts>();
}

} // namespace Talvo
