#pragma once

namespace vistoro {

/// What the device says about its connection; nothing is sent to find out.
class NetworkUtil {
public:
    static bool IsNetAvaliable();
    static bool IsNoNet() { return !IsNetAvaliable(); }
};

} // namespace vistoro
