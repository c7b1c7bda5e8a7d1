#include "sdk/runtime/identity/BackendRequests.h"

#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/json/JsonConvert.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/identity/IDHelper.h"
#include "sdk/runtime/identity/Masked.h"
#include "sdk/runtime/identity/TokenResponse.h"

#include <algorithm>
#include <initializer_list>

namespace Talvo {

using engine::Json;

namespace {

std::int64_t Now()
{
    return static_cast<std::int64_t>(engine::Calendar::UnixSeconds());
}

/// These members must be there, and fit into the headers of later calls: a page that somebody else put in the way
/// answers anything.
TokenResponse ReadAnswer(const std::string& text, std::initializer_list<std::string TokenResponse::*> needed)
{
    TokenResponse answer = engine::FromJson<TokenResponse>(text, engine::JsonFlavour::Record);
    for (const auto member : needed) {
        const std::string& value = answer.*member;
        const auto isPrintable = [](char letter) { return letter >= ' ' && letter <= '~'; };
        if (value.empty() || !std::ranges::all_of(value, isPrintable)) {
            throw engine::FormatFailure("The answer holds no token");
        }
    }
    return answer;
}

engine::WebRequest AsPlayer(engine::WebRequest request)
{
    request.SetHeader("X-UID", ZPVConfig::ZPV_UID());
    request.SetHeader("X-ACCESS-TOKEN", ZPVConfig::ZPV_AUTH_TOKEN());
    return request;
}

Json EventConfig()
{
    return Json::Members {
        { "firebaseAppInstanceId", ZPVConfig::FIREBASE_ID() },
        { "idfa", ZPVConfig::IDFA() },
        { "adid", ZPVConfig::ADJUST_DEVICE_ID() },
        { "gpsAdid", ZPVConfig::GOOGLE_ADID() },
    };
}

Json DeviceData(bool isPushEnabled)
{
    const ZPVConfig::DeviceFacts& device = ZPVConfig::Facts();
    return Json::Members {
        { "pushNotificationEnable", isPushEnabled },
        { "deviceId", ZPVConfig::ZPV_DEVICE_ID() },
        { "uid", ZPVConfig::ZPV_UID() },
        { "androidId", ZPVConfig::ANDROID_ID() },
        { "appCountry", device.ZPV_COUNTRY_CODE },
        { "deviceCountry", device.ZPV_COUNTRY_CODE },
        { "language", device.ZPV_LANGUAGE },
        { "locale", device.ZPV_LOCALE },
        { "deviceToken", ZPVConfig::FIREBASE_PUSH_TOKEN() },
        { "deviceType", ZPVConfig::GetDeviceType() },
        { "pushType", "FCM" },
        { "appIdentifier", device.ZPV_PACKAGE_NAME },
        { "appVersion", device.ZPV_APP_VERSION },
        { "brand", device.ZPV_BRAND },
        { "model", device.ZPV_MODEL },
        { "timezone", device.ZPV_TIMEZONE },
        { "firebaseAppInstanceId", ZPVConfig::FIREBASE_ID() },
        { "idfa", ZPVConfig::IDFA() },
        { "adid", ZPVConfig::ADJUST_DEVICE_ID() },
        { "gpsAdid", ZPVConfig::GOOGLE_ADID() },
        { "userUuid", ZPVConfig::ZPV_UUID() },
    };
}

} // namespace

Json DeviceInfoData()
{
    const ZPVConfig::DeviceFacts& device = ZPVConfig::Facts();
    return Json::Members {
        { "appIdentifier", device.ZPV_PACKAGE_NAME },
        { "appVersion", device.ZPV_APP_VERSION },
        { "deviceType", ZPVConfig::GetDeviceType() },
        { "deviceCountry", device.ZPV_COUNTRY_CODE },
        { "appCountry", device.ZPV_COUNTRY_CODE },
        { "locale", device.ZPV_LOCALE },
        { "language", device.ZPV_LANGUAGE },
        { "timezone", device.ZPV_TIMEZONE },
        { "brand", device.ZPV_BRAND },
        { "model", device.ZPV_MODEL },
        { "androidId", ZPVConfig::ANDROID_ID() },
    };
}

engine::WebRequest AuthUserRequest::CreateRequest() const
{
    const Json body = Json::Members { { "secret", ZPVConfig::ZPV_DEVICE_ID() }, { "eventConfig", EventConfig() } };
    engine::WebRequest request = MakePost(body.Print());
    request.SetHeader("X-DEVICE-INFO", DeviceInfoData().Print());
    return request;
}

void AuthUserRequest::RequestSuccessCallBack(const std::string& text)
{
    const TokenResponse answer = ReadAnswer(text, { &TokenResponse::uid, &TokenResponse::token });
    ZPVConfig::Set_ZPV_UID_INT(std::to_string(answer.uidInt));
    ZPVConfig::Set_ZPV_UUID(IDHelper::GenUUID(answer.uid));
    if (answer.newUser) { // later sign-ins find the account there
        ZPVConfig::Set_ZPV_NEW_USER(true);
    }
    ZPVConfig::Set_USER_CREATED_TIMESTAMP(std::to_string(answer.createdAtTimestamp));
    ZPVConfig::Set_ZPV_AUTH_TOKEN(answer.token);
    ZPVConfig::Set_ZPV_AUTH_TOKEN_TIME(Now());
    ZPVConfig::Set_FIREBASE_AUTH_TOKEN(answer.firebaseToken);
    ZPVConfig::Set_ZPV_FIREBASE_TOKEN_TIME(Now());
    ZPVConfig::Set_ZPV_UID(answer.uid); // at the end: a program that was killed on the way signs in again
}

engine::WebRequest RefreshTokenRequest::CreateRequest() const
{
    return AsPlayer(MakePost({}));
}

void RefreshTokenRequest::RequestSuccessCallBack(const std::string& text)
{
    ZPVConfig::Set_ZPV_AUTH_TOKEN(ReadAnswer(text, { &TokenResponse::token }).token);
    ZPVConfig::Set_ZPV_AUTH_TOKEN_TIME(Now());
}

engine::WebRequest RefreshFirebaseTokenRequest::CreateRequest() const
{
    return AsPlayer(MakePost({}));
}

void RefreshFirebaseTokenRequest::RequestSuccessCallBack(const std::string& text)
{
    ZPVConfig::Set_FIREBASE_AUTH_TOKEN(ReadAnswer(text, { &TokenResponse::firebaseToken }).firebaseToken);
    ZPVConfig::Set_ZPV_FIREBASE_TOKEN_TIME(Now());
}

engine::WebRequest DeviceInfoUploadRequest::CreateRequest() const
{
    const std::string body = DeviceData(isPushEnabled).Print();
    engine::Log::Info("[SDK] --- Send DeviceData:" + MaskedBody(body));
    engine::WebRequest request = MakePost(body);
    request.SetHeader("X-ACCESS-TOKEN", ZPVConfig::ZPV_AUTH_TOKEN());
    return request;
}

void DeviceInfoUploadRequest::RequestSuccessCallBack(const std::string& text)
{
    if (!text.empty()) {
        Json::Parse(text); // or it was not the backend that answered
    }
    ZPVConfig::Set_IS_UPLOAD_DEVICE_SUCCESS(true);
}

} // namespace Talvo
