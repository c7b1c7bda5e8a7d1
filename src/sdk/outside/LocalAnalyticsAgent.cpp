#include "sdk/outside/LocalAnalyticsAgent.h"

#include "engine/app/App.h"
#include "engine/async/MainThread.h"

namespace Talvo {

using engine::Json;

namespace {

/// The device's id opens the player's account: the journal is no place for it.
std::string Shown(const std::string& name, const std::string& value)
{
    return name == "device_id" ? "(secret)" : value;
}

} // namespace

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
    journal.Add(Json::Members { { "identity", name }, { "value", Shown(name, value) } });
}

void LocalAnalyticsAgent::SetUserProperty(const std::string& name, const std::string& value)
{
    journal.Add(Json::Members { { "property", name }, { "value", Shown(name, value) } });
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
