#pragma once

#include <functional>
#include <string>

namespace Talvo {

/// Whether the player lets the game send them notices.
class NotificationService {
public:
    static std::string GetStatus(); ///< "granted" or "denied", as the device says now
    static bool IsPermissionGranted();
    /// Asks the player, unless they have agreed or the device doesn't want to be asked. Answers with the status.
    static void RequestPermission(std::function<void(const std::string& status)> callback);
};

} // namespace Talvo
