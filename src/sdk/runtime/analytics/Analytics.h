#pragma once

#include "sdk/runtime/analytics/EventDriver.h"

#include <optional>

namespace Talvo {

/// Which channels hear of an event.
struct EventSetting {
    bool EnableFirebaseAnalytics = true, EnableAdjustAnalytics = true;
    bool EnableFacebookAnalytics = true, EnableTalvoAnalytics = true;
};

/// Where everything ends that is told about players: the cloud backend's analytics, the attribution
/// service, the social network and the publisher's own service, each as soon as it is ready. Any thread,
/// once the SDK has started. Nobody waits for it and nothing that fails here reaches the caller.
///
/// The game tells its events through `TalvoSDK`; the game's class of the same name knows their parameters.
class Analytics {
public:
    static void Init(); ///< at the start, on the main thread

    // The services get ready.
    static void OnFirebaseInitCompleted();
    static void OnAdjustInitComplete();
    static void OnFBInitComplete();
    static void InitTalvoAnalyticService(const std::string& firebaseId); ///< the publisher's own
    /// It takes events once it is clear who plays.
    static void ShouldFlushTalvoEvents();

    /// Without a setting all channels hear it, but for the few events that have a rule of their own.
    static void Track(TrackingEvent event, const std::optional<EventSetting>& setting = {});
    /// For the publisher's service and the cloud backend.
    static void SetUserProperty(const std::string& name, const std::string& value);
    /// One of the SDK's own, such as "user_id": it goes where it is of use. An empty value is none.
    static void SetPredefinedProperty(const std::string& name, const std::string& value);
    static void SetCurrentScreen(const std::string& screenName, const std::string& className);

    // What ads have earned, in dollars. The second sum is told only where it is asked for.
    static void Tch001ADRev(double value);
    static void Tch02ADRev(double value);
    static void EnableTch02Event(bool isOn);
    static bool IsTch02EventEnabled();
    static void SetTch02TargetValue(double value); ///< above 0 it asks for the second one, too

    static void EnableDebugAnalytics(bool isOn); ///< each event leaves a line in the log
};

} // namespace Talvo
