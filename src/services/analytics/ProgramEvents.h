#pragma once

#include "services/analytics/EventLog.h"

namespace vistoro {

/// What concerns the program itself: settings, ratings, the network, files and pictures.
class ProgramEvents : public EventLog {
public:
    static void SettingMusic(ESettingSource source, bool isOn);
    static void SettingSound(ESettingSource source, bool isOn);
    static void SettingVibration(ESettingSource source, bool isOn);
    static void SettingSubscription() { LogEvent("setting_subscription"); }
    static void AreaTipsSettingAnalyticsEvent(bool isOn); ///< does the player want to be shown the quarter?

    static void RestoreProgress(bool isSuccess);
    static void RestorePopUpViewAnalyticsEvent(const std::string& clickType); ///< "recovery" or "close"

    static void RateImp(bool isInLevel);
    static void RateNow(int stars, bool isInLevel); ///< 0: none was chosen

    static void NewMapPreviewImp() { LogEvent("newmap_preview_imp"); }
    static void NewMapPreviewClk() { LogEvent("newmap_preview_clk"); }

    // A finished picture goes to the player's gallery.

    static void MapDownloadResult(
        const std::string& mapID, EMapDownloadResultFrom from, MapDownloadResultResult result);

    static void NetConnection(bool isNetConnected);
    static void DeleteResource(); ///< downloaded level files were cleared
};

} // namespace vistoro
