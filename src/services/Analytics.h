#pragma once

#include "engine/types/Callback.h"
#include "services/analytics/LevelEvents.h"
#include "services/analytics/ProgramEvents.h"
#include "services/analytics/ProgressEvents.h"
#include "services/analytics/PropEvents.h"
#include "services/analytics/StoreEvents.h"

namespace vistoro {

/// Tells the publisher what players do: one operation for each event, called with plain arguments by the
/// feature that it is about. Its rooms stand in `analytics/`; what each event looks like is seen at a glance
/// in `tests/services/events.txt`.
class Analytics : public LevelEvents,
                  public PropEvents,
                  public ProgressEvents,
                  public StoreEvents,
                  public ProgramEvents {
public:
    // Properties of the player. Who owns such a value sets it again when it changes.

    static constexpr const char* PropertyHint = "hint";
    static constexpr const char* PropertyHourglasses = "hourglasses";
    static constexpr const char* PropertySubscriptionUser = "subscription_user";
    static constexpr const char* PropertyBattery = "battery";
    static constexpr const char* PropertyCompass = "compass";
    static constexpr const char* PropertyAD = "no_ads";

    /// The cloud backend is ready: `tellOfPlayer` sets them all for the first time.
    static void InitAnalytics(const engine::Action& tellOfPlayer)
    {
        SetCurrentScreen("splash", "SplashView");
        tellOfPlayer();
    }
};

} // namespace vistoro
