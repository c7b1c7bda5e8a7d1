#include "sdk/runtime/analytics/Channels.h"

#include "engine/json/Json.h"
#include "sdk/outside/AnalyticsAgent.h"
#include "sdk/outside/Attribution.h"
#include "sdk/outside/CloudBackend.h"
#include "sdk/outside/SocialNetwork.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/consent/Partners.h"

namespace Talvo {

void FirebaseEventDriver::FlushTrackingEvent(const TrackingEvent& event)
{
    CloudBackend::Current().LogEvent(event.eventName, event.data);
}

void FirebaseEventDriver::SetUserProperty(const std::string& name, const std::string& value)
{
    CloudBackend::Current().SetUserProperty(name, value);
}

void FirebaseEventDriver::ReportIdentity(const std::string& name, const std::string& value)
{
    if (name == "user_id") {
        CloudBackend::Current().SetUser(value);
    }
}

void AdjustEventDriver::FlushTrackingEvent(const TrackingEvent& event)
{
    if (const std::string token = Analytics::GetAdjustEventToken(event.eventName); !token.empty()) {
        Partners::Tell([token, data = event.data] { Attribution::Current().TrackEvent(token, 0, {}, data); });
    }
}

void FBEventDriver::FlushTrackingEvent(const TrackingEvent& event)
{
    Partners::Tell([event] { SocialNetwork::Current().LogEvent(event.eventName, event.valueToSum, event.data); });
}

void TalvoEventDriver::FlushTrackingEvent(const TrackingEvent& event)
{
    std::string parameters;
    if (!event.data.empty()) {
        engine::Json data = engine::Json::Object();
        for (const auto& [name, value] : event.data) {
            data.Set(name, std::visit([](const auto& held) { return engine::Json(held); }, value));
        }
        parameters = data.Print();
    }
    AnalyticsAgent::Current().LogEvent(
        event.eventName, parameters, static_cast<int>(event.priority.value_or(EventPriority::Default)));
}

void TalvoEventDriver::SetUserProperty(const std::string& name, const std::string& value)
{
    AnalyticsAgent::Current().SetUserProperty(name, value);
}

void TalvoEventDriver::ReportIdentity(const std::string& name, const std::string& value)
{
    AnalyticsAgent::Current().SetIdentity(name, value);
}

} // namespace Talvo
