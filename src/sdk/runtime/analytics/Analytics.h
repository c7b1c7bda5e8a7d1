#pragma once

#include "sdk/runtime/analytics/AdEvents.h"
#include "sdk/runtime/analytics/EventDriver.h"
#include "sdk/runtime/analytics/StandardEvents.h"

#include <exception>
#include <optional>

namespace Talvo {

/// Which channels hear of an event.
struct EventSetting {
    static EventSetting GetDefaultSetting() { return {}; } ///< all of them
    std::string ToString() const; ///< for the log

    bool EnableFirebaseAnalytics = true, EnableAdjustAnalytics = true;
    bool EnableFacebookAnalytics = true, EnableTalvoAnalytics = true;
};

/// Where everything ends that is told about players: the cloud backend's analytics, the attribution
/// service, the social network and the publisher's own service, each as soon as it is ready. Any thread,
/// once the SDK has started. Nobody waits for it and nothing that fails here reaches the caller.
///
/// The game tells its events through `TalvoSDK`; the game's class of the same name knows their parameters.
class Analytics : public StandardEvents, public AdEvents {
public:
    static void Init(); ///< at the start, on the main thread

    // The services get ready.
    static void OnFirebaseInitCompleted();
    static void OnAdjustInitComplete();
    static void OnFBInitComplete();
    static void InitTalvoAnalyticService(const std::string& firebaseId); ///< the publisher's own
    /// It takes events once it is clear who plays.
    static void ShouldFlushTalvoEvents();
    static bool IsFirebaseReady();
    static bool IsTalvoAnalyticsReady();

    /// Without a setting all channels hear it, but for the few events that have a rule of their own.
    static void Track(TrackingEvent event, const std::optional<EventSetting>& setting = {});
    static void TrackEvent(TrackingEvent event, const std::optional<EventSetting>& setting = {})
    {
        Track(std::move(event), setting);
    }
    /// Of all events with this name that bring none themselves.
    static void SetEventPriority(EventPriority priority, const std::string& eventName);
    static EventPriority GetEventPriority(const std::string& eventName);
    static std::string GetAdjustEventToken(const std::string& eventName); ///< empty: attribution doesn't count it
    static void SetCurrentScreen(const std::string& screenName, const std::string& className);
    /// Has the publisher's service tell how many events have arrived, if it hasn't just done so.
    static void ReportEventSuccessRate();

    // Properties of the player.

    /// For the publisher's service and the cloud backend.
    static void SetUserProperty(const std::string& name, const std::string& value);
    /// One of the SDK's own, such as "user_id": it goes where it is of use. An empty value is none.
    static void SetPredefinedProperty(const std::string& name, const std::string& value);

    static void SetFirebaseUserId(const std::string& id); ///< the cloud backend's part alone, once that is ready
    static void SetUid(const std::string& id) { SetPredefinedProperty("user_id", id); }
    static void SetDeviceId(const std::string& id) { SetPredefinedProperty("device_id", id); }
    static void SetAndroidId(const std::string& id) { SetPredefinedProperty("android_id", id); }
    static void SetIDFV(const std::string& id) { SetPredefinedProperty("idfv", id); }
    static void SetIDFA(const std::string& id) { SetPredefinedProperty("idfa", id); }
    static void SetGoogleAdId(const std::string& id) { SetPredefinedProperty("ad_id", id); }
    static void SetAdjustDeviceId(const std::string& id) { SetPredefinedProperty("adjust_id", id); }
    static void SetBLevel(int level) { SetPredefinedProperty("b_level", std::to_string(level)); }
    static void SetBPlay(int count) { SetPredefinedProperty("b_play", std::to_string(count)); }
    static void SetIsIapUser(bool isOne) { SetPredefinedProperty("is_iap_user", isOne ? "true" : "false"); }
    static void SetFirstOpenTime(const std::string& time) { SetPredefinedProperty("first_open_time", time); }
    static void SetUserCreatedTime(const std::string& time) { SetPredefinedProperty("user_created_timestamp", time); }
    static void SetNetworkStatus(const std::string& status) { SetPredefinedProperty("network", status); }
    static void SetAttStatus(const std::string& status) { SetPredefinedProperty("att_status", status); }
    static void SetNotiPerm(const std::string& status) { SetPredefinedProperty("noti_perm", status); }
    static void SetSignUpMethod(const std::string& method) { SetPredefinedProperty("sign_up_method", method); }
    static void SetAnalyticsExperimentGroup(const std::string& id) { SetPredefinedProperty("talvo_analytics_exp", id); }

    /// Money that has come in. What a purchase has brought names its order.
    struct Revenue {
        double value = 0; ///< dollars
        std::string platform = "MAX";
        std::string orderType = {}, productId = {}, orderId = {}, transTs = {}, sandbox = {};
    };
    static void TchRevEvent(const std::string& eventName, const Revenue& revenue);

    // What ads have earned, in dollars. The second sum is told only where it is asked for.
    static void Tch001ADRev(double value);
    static void Tch02ADRev(double value);
    static void TchAdAbnormalEvent(double value); ///< more than one ad can have earned
    static void EnableTch02Event(bool isOn);
    static bool IsTch02EventEnabled();
    static void SetTch02TargetValue(double value); ///< above 0 it asks for the second one, too

    static void LogCrashlytics(const std::string& message, bool asException = false); ///< goes with crash reports
    static void LogCrashlytics(const std::exception_ptr& exception);

    static void EnableDebugAnalytics(bool isOn); ///< each event leaves a line in the log
};

} // namespace Talvo
