#include "core/EventMgr.h"

#include "services/FirebaseUtil.h"

namespace vistoro {

void EventMgr::Deliver(std::type_index eventClass, const GameEvent& event)
{
    if (const auto chain = delegates.find(eventClass); chain != delegates.end()) {
        FirebaseUtil::Guard([&] { chain->second->Call(event); });
    }
}

} // namespace vistoro
