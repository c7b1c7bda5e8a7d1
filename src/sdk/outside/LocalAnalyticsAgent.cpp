#include "sdk/outside/LocalAnalyticsAgent.h"

#include "engine/app/App.h"
#include "engine/async/MainThread.h"

namespace Talvo {

using engine::Json;

AnalyticsAgent& AnalyticsAgent::Current()
{
    return LocalAnalyticsAgent::Instance();
}

LocalAnalyticsAgent& LocalAnalyticsAgent::Instance()
{
    return engine::PerRun<LocalAnalyticsAgent>();
}

void LocalAnalyticsAgent::Init(const Options& options, std::function<void()> answer)
{
    journal.Add(Json::Members { { "app", options.appId }, { "to", options.baseUrl }, { "device", options.device } });
    engine::MainThread::Post(std::move(answer));
}

void LocalAnalyticsAgent::SetIdentity(const std::string& name, const std::string& value)
{
    const bool isSecret = name == "device_id";
    journal.Add(Json::Members { { "identity", name }, { "value", isSecret ? "(secret)" : value } });
}

void LocalAnalyticsAgent::SetUserProperty(const std::string& name, const std::string& value)
{
    journal.Add(Json::Members { { "property", name }, { "value", value } });
}

void LocalAnalyticsAgent::SetScreen(const std::string& name)
{
    journal.Add(Json::Members { { "screen", name } });
}

void LocalAnalyticsAgent::LogEvent(const std::string& name, const std::string& parameters, int priority)
{
    journal.Add(Json::Members { { "event", name }, { "data", parameters.empty() ? Json() : Json::Parse(parameters) },
        { "priority", priority } });
}

} // namespace Talvo
