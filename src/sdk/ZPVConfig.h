#pragma once

#include <cstdint>
#include <string>

namespace Talvo {

/// Who the player is for the publisher's backend, and on what device. The identity is kept in
/// the preferences; the device's facts are empty until `DeviceUtil` has asked for them.
///
/// Tokens and the device id open the player's account: what goes to a log is `Masked`.
class ZPVConfig {
public:
    // The account: made by the first sign-in, empty before.
    static std::string ZPV_UID();
    static void Set_ZPV_UID(const std::string& value);
    static std::string ZPV_UID_INT(); ///< the same as a number; "0" before
    static void Set_ZPV_UID_INT(const std::string& value);
    static std::string ZPV_UUID(); ///< what stores and ad networks know the player by
    static void Set_ZPV_UUID(const std::string& value);
    static std::string USER_CREATED_TIMESTAMP(); ///< microseconds since 1970
    static void Set_USER_CREATED_TIMESTAMP(const std::string& value);
    static bool ZPV_NEW_USER(); ///< the account was made by this install
    static void Set_ZPV_NEW_USER(bool value);

    // What opens it, and when that was given out: seconds since 1970.
    static std::string ZPV_DEVICE_ID();
    static std::string ZPV_AUTH_TOKEN(); ///< for the publisher's backend
    static void Set_ZPV_AUTH_TOKEN(const std::string& value);
    static std::int64_t ZPV_AUTH_TOKEN_TIME();
    static void Set_ZPV_AUTH_TOKEN_TIME(std::int64_t value);
    static std::string FIREBASE_AUTH_TOKEN(); ///< to sign in to the cloud backend
    static void Set_FIREBASE_AUTH_TOKEN(const std::string& value);
    static std::int64_t ZPV_FIREBASE_TOKEN_TIME();
    static void Set_ZPV_FIREBASE_TOKEN_TIME(std::int64_t value);
    static constexpr int FIREBASE_TOKEN_VALID_TIME = 3600;
    static int TOKEN_VALID_TIME();

    // The install, as the outside services know it.
    static std::string FIREBASE_ID();
    static void Set_FIREBASE_ID(const std::string& value);
    static std::string FIREBASE_PUSH_TOKEN();
    static void Set_FIREBASE_PUSH_TOKEN(const std::string& value);
    static bool IS_UPLOAD_DEVICE_SUCCESS();
    static void Set_IS_UPLOAD_DEVICE_SUCCESS(bool value);
    static std::string ADJUST_DEVICE_ID(); ///< "not_set" until the attribution service has answered
    static void Set_ADJUST_DEVICE_ID(const std::string& value);
    static std::string GOOGLE_ADID();
    static void Set_GOOGLE_ADID(const std::string& value);
    static std::string FIRST_OPEN_TIME(); ///< seconds since 1970; the first call sets it
    static std::string ANDROID_ID(); ///< "not_set" on devices without one
    static std::string IDFA() { return "no_support_for_android"; }
    static std::string IDFV() { return "no_support_for_android"; }
    static std::string ZPV_X_APP_ID(); ///< this game at the publisher's backend

    struct DeviceFacts {
        std::string ZPV_PACKAGE_NAME, ZPV_APP_VERSION;
        std::string ZPV_BRAND, ZPV_MODEL;
        std::string ZPV_LANGUAGE; ///< "en"
        std::string ZPV_LOCALE; ///< "en_US"
        std::string ZPV_COUNTRY_CODE, ZPV_TIMEZONE;
    };
    static DeviceFacts& Facts();
    static const std::string& ZPV_LANGUAGE() { return Facts().ZPV_LANGUAGE; }
    static const std::string& GetCountryCode() { return Facts().ZPV_COUNTRY_CODE; }
    static std::string GetDeviceType() { return "android"; }
};

} // namespace Talvo
