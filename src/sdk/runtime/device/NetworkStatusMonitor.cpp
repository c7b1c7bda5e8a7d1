#include "sdk/runtime/device/NetworkStatusMonitor.h"

#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/net/Network.h"
#include "engine/storage/Preferences.h"
#include "sdk/CoroutineHelper.h"

namespace Talvo {

namespace {

constexpr double CHECK_STATUS_INTERVAL_SECOND = 10;
constexpr const char* K_NETWORK_MONITOR_DATA = "talvo_network_monitor_data"; // status|date

} // namespace

NetworkStatusMonitor::NetworkStatusMonitor(Notice onNetworkStatusChanged, Notice onFirstOfflineToday)
    : _onNetworkStatusChanged(std::move(onNetworkStatusChanged)),
      _onFirstOfflineToday(std::move(onFirstOfflineToday))
{
    const std::string saved = engine::Preferences::GetText(K_NETWORK_MONITOR_DATA);
    if (const auto bar = saved.find('|'); bar != saved.npos) {
        _lastReportStatus = saved.substr(0, bar);
        _lastReportDate = engine::DateTime::FromIso(saved.substr(bar + 1)).value_or(_lastReportDate);
    }
    CoroutineHelper::Begin(Watch(this));
}

std::string NetworkStatusMonitor::GetNetworkStatus()
{
    switch (engine::Network::GetReachability()) {
    case engine::Reachability::Local:
        return "wifi";
    case engine::Reachability::Carrier:
        return "mobile";
    case engine::Reachability::None:
        break;
    }
    return "none";
}

engine::Task<> NetworkStatusMonitor::Watch(NetworkStatusMonitor* self)
{
    for (;;) {
        self->Update();
        co_await engine::Seconds(CHECK_STATUS_INTERVAL_SECOND);
    }
}

void NetworkStatusMonitor::Update()
{
    const std::string status = GetNetworkStatus();
    const engine::DateTime now = engine::Calendar::UtcNow();
    const bool isFirstOfflineToday = status == "none" && now.Date() != _lastReportDate.Date();
    if (status == _lastReportStatus && !isFirstOfflineToday) {
        return;
    }
    if (status != _lastReportStatus) {
        _onNetworkStatusChanged(status);
    }
    if (isFirstOfflineToday) {
        engine::Log::Info("[NET] --- Report Offline: " + _lastReportStatus);
        _onFirstOfflineToday(_lastReportStatus);
        _lastReportDate = now;
    }
    _lastReportStatus = status;
    engine::Preferences::SetText(K_NETWORK_MONITOR_DATA, status + "|" + _lastReportDate.ToIso());
}

} // namespace Talvo
