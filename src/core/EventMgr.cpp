#include "core/EventMgr.h"

#include "services/FirebaseUtil.h"

namespace vistoro {

void EventMgr::Deliver(std::type_index eventClass, const GameEvent& event)
{
    const auto chain = delegates.find(eventClass);
    if (chain == delegates.end()) {
        return;
    }
    try {
        chain->second->Call(event);
    } catch (...) {
        FirebaseUtil::ReportAtOnce(std::current_exception());
    }
}

} // namespace vistoro
