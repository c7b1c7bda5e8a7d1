#pragma once

#include "sdk/Values.h"

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace Talvo {

/// How urgent an event is to the maker's own service; the other channels don't ask.
enum class EventPriority { Emergence = 0, High = 5, Default = 10, Low = 15 };

struct TrackingEvent {
    std::string eventName;
    EventData data = {};
    std::optional<EventPriority> priority = {}; ///< none: as registered for its name
    double valueToSum = 0; ///< what the event is worth to the social network
};

/// One channel of the analytics. Until its service is ready it keeps what it is given, then hands all of
/// it over in order: who plays, their properties with the latest value each, the events. Any thread.
class AbstractEventDriver {
public:
    virtual ~AbstractEventDriver() = default;

    void AddEvent(TrackingEvent event);
    void AddProperty(const std::string& name, const std::string& value);
    /// A number of the player or the device that the service has an own place for.
    void AddIdentity(const std::string& name, const std::string& value);
    void TriggerFlush(); ///< the service is ready, from now on
    bool IsReady() const;

protected:
    virtual void FlushTrackingEvent(const TrackingEvent& event) = 0;
    virtual void SetUserProperty(const std::string&, const std::string&) { }
    virtual void ReportIdentity(const std::string&, const std::string&) { }

private:
    using Texts = std::map<std::string, std::string>;

    // Held while the service is called too: else an event could overtake those that waited. A service that
    // logs may come back here on the same thread.
    mutable std::recursive_mutex mutex;
    bool isReady = false;
    Texts identities, properties;
    std::vector<TrackingEvent> events;
};

} // namespace Talvo
