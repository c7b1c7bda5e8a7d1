#pragma once

namespace Talvo {

class DeviceUtil {
public:
    /// Asks the device what it is, and keeps the answers in `ZPVConfig`.
    static void GetDeviceInfo();
};

} // namespace Talvo
