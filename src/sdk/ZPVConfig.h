#pragma once

#include <string>

namespace Talvo {

/// Who the player is for the publisher's backend, and on what device. The identity
/// is kept in the preferences; the device's facts are empty until `DeviceUtil` has
/// asked for them.
class ZPVConfig {
public:
    static std::string ZPV_UID(); ///< empty before the first login
    static void Set_ZPV_UID(const std::string& value);
    /// It opens the player's account: never log it.
    static std::string ZPV_DEVICE_ID();

    struct DeviceFacts {
        std::string ZPV_PACKAGE_NAME, ZPV_APP_VERSION;
        std::string ZPV_BRAND, ZPV_MODEL;
        std::string ZPV_LANGUAGE; ///< "en"
        std::string ZPV_LOCALE; ///< "en_US"
        std::string ZPV_COUNTRY_CODE, ZPV_TIMEZONE;
        bool ZPV_NEW_USER = false; ///< the last login made the account
    };
    static DeviceFacts& Facts();
    static const std::string& ZPV_LANGUAGE() { return Facts().ZPV_LANGUAGE; }
    static bool ZPV_NEW_USER() { return Facts().ZPV_NEW_USER; }
};

} // namespace Talvo
