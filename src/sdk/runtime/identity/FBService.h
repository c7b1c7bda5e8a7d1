#pragma once

#include "engine/types/Callback.h"
#include "sdk/Values.h"

namespace Talvo {

/// The social network as the SDK uses it: it hears of events, and of nothing else.
class FBService {
public:
    static void StartService(engine::Action onInitComplete); ///< only the first call counts
    static void LogEvent(const std::string& name, double valueToSum = 0, const EventData& parameters = {});
};

} // namespace Talvo
