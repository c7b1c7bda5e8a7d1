#include "core/EventMgr.h"

#include "core/CrashReports.h"

namespace vistoro {

void EventMgr::Deliver(std::type_index eventClass, const GameEvent& event)
{
    if (const auto chain = delegates.find(eventClass); chain != delegates.end()) {
        CrashReports::Guard([&] { chain->second->Call(event); });
    }
}

} // namespace vistoro
