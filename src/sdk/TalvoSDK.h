#pragma once

#include "engine/types/Callback.h"
#include "engine/types/Vector.h"
#include "sdk/Values.h"

#include <functional>
#include <string>
#include <string_view>

namespace Talvo {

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
};

/// The publisher's services behind one door: analytics, remote configuration, ads.
/// The game starts it through `TalvoSDKService`.
class TalvoSDK {
public:
    static constexpr const char* Version = "1.1.9";

    /// Returns with analytics ready; the cloud backend answers later through `Callbacks`.
    static void Init(TalvoSDKInitConfig config, const std::function<void(bool)>& onComplete = {});
    static bool IsInitialSuccess();
    static bool IsFirebaseReady(); ///< the cloud backend can be used
    static bool IsServiceReady(); ///< the whole start-up has run
    static std::string UID(); ///< the player's id at the publisher; empty before the first login

    struct CallbackGroups {
        struct {
            engine::Event<bool> OnAppPaused;
            engine::Event<> OnAppQuit;
        } App;
        struct {
            engine::Event<bool> OnFirebaseReady;
            engine::Event<> OnTalvoServiceReady;
        } SDK;
        struct {
            engine::Event<bool> OnRemoteFetchComplete;
        } Remote;
    };
    static CallbackGroups& Callbacks();

    // Analytics.
    static void LogEvent(const std::string& eventName, const EventData& data = {}, int priority = -1);
    static void SetUserProperty(const std::string& key, const std::string& value);
    static void SetScreen(const std::string& screen, const std::string& extra = {});
    static void SetBuyNoAds(bool hasBought);
    static void SetUserBLevel(int level);
    static void SetUserBPlay(int count);

    // Ads. Both may be called before the SDK starts.
    static void SetBannerBackgroundColor(float red, float green, float blue, float alpha);
    static void SetAdsMuted(bool isMuted);

    // Remote configuration: the fetched value, else the default given at the start.
    static void FetchAllRemote(bool immediately = false);
    static std::string GetRemoteString(std::string_view key, std::string_view defaultValue = {});
    static int GetRemoteInt(std::string_view key, int defaultValue = 0);
    static std::int64_t GetRemoteLong(std::string_view key, std::int64_t defaultValue = 0);
    static double GetRemoteDouble(std::string_view key, double defaultValue = 0);
    static bool GetRemoteBool(std::string_view key, bool defaultValue = false);
};

} // namespace Talvo
