#pragma once

#include "engine/types/Callback.h"
#include "sdk/Values.h"

#include <string>

namespace Talvo {

class TalvoSDKInitConfigBuilder;

/// How the game wants the SDK to start.
struct TalvoSDKInitConfig {
    bool UseCustomConsent = false;
    bool AutoLoadWhenAdsReady = true;
    bool IAPEnabled = true;
    bool AutoNotificationPermission = true;
    bool AutoRecordFinishedLevels = false;
    std::string CustomServiceKey;
    std::string BannerBackgroundColor = "#00000040"; ///< red, green, blue, alpha
    bool IsBuyNoAds = false;
    bool DebugMode = false;
    bool EnableDebugLogEvent = false;
    RemoteData DefaultRemoteData; ///< what remote values are until one is fetched
    engine::Callback<void(const std::string&)> OnAdjustDeeplinkCallback;

    std::string ToString() const; ///< one option a line, for the log
    static TalvoSDKInitConfigBuilder Builder();
};

/// Holds the defaults for whoever sets the options one by one.
class TalvoSDKInitConfigBuilder {
public:
    TalvoSDKInitConfig& Build() { return config; } ///< the same every time

private:
    TalvoSDKInitConfig config;
};

inline TalvoSDKInitConfigBuilder TalvoSDKInitConfig::Builder()
{
    return {};
}

} // namespace Talvo
