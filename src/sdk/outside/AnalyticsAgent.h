#pragma once

#include "engine/json/Json.h"

#include <functional>
#include <string>
#include <vector>

namespace Talvo {

/// What we need of the publisher's own analytics service. Everything but the start may come from any
/// thread. Nobody but `Current` knows which service is in place.
class AnalyticsAgent {
public:
    static AnalyticsAgent& Current();
    virtual ~AnalyticsAgent() = default;

    struct Options {
        std::string appId, firebaseId;
        engine::Json device; ///< what kind it is
        std::string baseUrl; ///< where events go, and the addresses to try when its name isn't found
        std::vector<std::string> uploadIpAddress;
        bool enableErrorLog = false;
    };
    /// Answers on the main thread, in a later frame, once it takes events.
    virtual void Init(const Options& options, std::function<void()> answer) = 0;

    /// Who plays, and on what: "user_id", "device_id", "adjust_id" and so on.
    virtual void SetIdentity(const std::string& name, const std::string& value) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void SetScreen(const std::string& name) = 0;
    /// The parameters are a JSON text, empty for none.
    virtual void LogEvent(const std::string& name, const std::string& parameters, int priority) = 0;
    virtual void ReportEventSuccessRate() = 0; ///< how many events have arrived
    virtual void SetTch02Value(double target) = 0;
};

} // namespace Talvo
