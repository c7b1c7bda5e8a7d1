#pragma once

#include "sdk/outside/AnalyticsAgent.h"
#include "sdk/outside/Journal.h"

namespace Talvo {

/// The publisher's analytics on this machine: it notes down what it is told, except how to open the
/// player's account.
class LocalAnalyticsAgent : public AnalyticsAgent {
public:
    static LocalAnalyticsAgent& Instance();

    Journal journal { "publisher" };

    void Init(const Options& options, std::function<void()> answer) override;
    void SetIdentity(const std::string& name, const std::string& value) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void SetScreen(const std::string& name) override;
    void LogEvent(const std::string& name, const std::string& parameters, int priority) override;
    void ReportEventSuccessRate() override { }
    void SetTch02Value(double) override { }
};

} // namespace Talvo
