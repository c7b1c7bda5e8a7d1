#pragma once

#include <string>

namespace Talvo {

class DeviceUtil {
public:
    /// Asks the device what it is, and keeps the answers in `ZPVConfig`.
    static void GetDeviceInfo();
};

/// What developers set on a test device from their computer.
class AndroidSystemPropertiesHelper {
public:
    static std::string GetPropValue(const std::string& key); ///< empty: not set
    static std::string Get(const std::string& key) { return GetPropValue(key); }
};

} // namespace Talvo
