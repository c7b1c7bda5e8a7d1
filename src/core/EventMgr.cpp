#include "core/EventMgr.h"

#include "engine/app/Log.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

void EventMgr::Deliver(std::type_index eventClass, const GameEvent& event)
{
    const auto chain = delegates.find(eventClass);
    if (chain == delegates.end()) {
        return;
    }
    std::erase_if(chain->second, [](const Wrapper& wrapper) { return !wrapper.isAlive(); });
    const std::vector<Wrapper> listeners = chain->second; // changes count from the next raise on
    try {
        for (const Wrapper& listener : listeners) {
            listener.call(event);
        }
    } catch (...) {
        engine::Log::Exception(std::current_exception());
        FirebaseUtil::RecordException(std::current_exception());
    }
}

} // namespace vistoro
