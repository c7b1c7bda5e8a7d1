#pragma once

#include "engine/async/Task.h"
#include "engine/types/DateTime.h"

#include <functional>
#include <string>

namespace Talvo {

/// Watches the network every few seconds, for analytics: what kind it is, and that a player was without
/// one, once a day. It remembers between runs.
class NetworkStatusMonitor {
public:
    /// The first gets the new status, the second, when the device goes offline, the one before.
    using Notice = std::function<void(const std::string& status)>;
    NetworkStatusMonitor(Notice onNetworkStatusChanged, Notice onFirstOfflineToday);

    static std::string GetNetworkStatus(); ///< "wifi", "mobile" or "none"

private:
    static engine::Task<> Watch(NetworkStatusMonitor* self);
    void Update();

    Notice _onNetworkStatusChanged, _onFirstOfflineToday;
    engine::DateTime _lastReportDate { 1970, 1, 1 }; // UTC
    std::string _lastReportStatus = "not_set";
};

} // namespace Talvo
