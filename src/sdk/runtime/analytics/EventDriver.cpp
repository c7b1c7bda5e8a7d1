#include "sdk/runtime/analytics/EventDriver.h"

#include "engine/app/App.h"

#include <utility>

namespace Talvo {

void AbstractEventDriver::AddEvent(TrackingEvent event)
{
    const std::lock_guard lock(mutex);
    if (isReady) {
        engine::App::Guard([&] { FlushTrackingEvent(event); });
    } else {
        events.push_back(std::move(event));
    }
}

void AbstractEventDriver::AddProperty(const std::string& name, const std::string& value)
{
    const std::lock_guard lock(mutex);
    if (isReady) {
        engine::App::Guard([&] { SetUserProperty(name, value); });
    } else {
        properties[name] = value;
    }
}

void AbstractEventDriver::AddIdentity(const std::string& name, const std::string& value)
{
    const std::lock_guard lock(mutex);
    if (isReady) {
        engine::App::Guard([&] { ReportIdentity(name, value); });
    } else {
        identities[name] = value;
    }
}

void AbstractEventDriver::TriggerFlush()
{
    const std::lock_guard lock(mutex);
    isReady = true;
    for (const auto& [name, value] : std::exchange(identities, {})) {
        AddIdentity(name, value);
    }
    for (const auto& [name, value] : std::exchange(properties, {})) {
        AddProperty(name, value);
    }
    for (TrackingEvent& event : std::exchange(events, {})) {
        AddEvent(std::move(event));
    }
}

bool AbstractEventDriver::IsReady() const
{
    const std::lock_guard lock(mutex);
    return isReady;
}

} // namespace Talvo
