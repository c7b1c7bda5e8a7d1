/*
 * Passes events, user properties and screen names on to the publisher's SDK and keeps no state of
 * its own. Events with data go through `TalvoSDK`, while those for chosen channels go to the SDK's
 * `Analytics` with nothing but their name.
 */
#include "services/analytics/EventLog.h"

#include "sdk/TalvoSDK.h"
#include "sdk/runtime/analytics/Analytics.h"

namespace vistoro {

using Talvo::TalvoSDK;

void EventLog::LogEvent(const std::string& name, const Talvo::EventData& data)
{
    TalvoSDK::LogEvent(name, data);
}

void EventLog::LogEvent(const std::string& name, const Talvo::EventSetting& channels)
{
    Talvo::Analytics::Track({ name }, channels);
}

void EventLog::SetUserProperty(const std::string& name, const std::string& value)
{
    TalvoSDK::SetUserProperty(name, value);
}

void EventLog::SetCurrentScreen(const std::string& screenName, const std::string& className)
{
    if (!screenName.empty() && !className.empty()) {
        TalvoSDK::SetScreen(screenName, className);
    }
}

} // namespace vistoro
