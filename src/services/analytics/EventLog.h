#pragma once

#include "sdk/Values.h"
#include "services/analytics/EventKinds.h"

#include <string>

namespace Talvo {
struct EventSetting;
}

namespace vistoro {

/// The way to the publisher that all events take.
class EventLog : public EventKinds {
public:
    static void LogEvent(const std::string& name, const Talvo::EventData& data = {});
    /// Only for the channels that the setting names.
    static void LogEvent(const std::string& name, const Talvo::EventSetting& channels);
    static void SetUserProperty(const std::string& name, const std::string& value);
    /// Nothing when either text is empty.
    static void SetCurrentScreen(const std::string& screenName, const std::string& className);
};

} // namespace vistoro
