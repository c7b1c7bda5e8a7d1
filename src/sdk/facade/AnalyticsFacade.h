#pragma once

#include "sdk/Values.h"

#include <string>

namespace Talvo {

/// What the game tells about its players: events, properties, screens, crashes.
class AnalyticsFacade {
public:
    /// A negative priority: the one registered for this event.
    static void LogEvent(const std::string& eventName, const EventData& data = {}, int priority = -1);
    static void SetUserProperty(const std::string& key, const std::string& value);
    static void SetScreen(const std::string& screen, const std::string& extra = {});
    static void SetUserBLevel(int level);
    static void SetUserBPlay(int count);
};

} // namespace Talvo
