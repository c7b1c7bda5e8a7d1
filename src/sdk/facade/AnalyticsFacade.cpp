#include "sdk/facade/AnalyticsFacade.h"

#include "engine/app/Log.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/CloudBackend.h"

namespace Talvo {

void AnalyticsFacade::LogEvent(const std::string& eventName, const EventData& data, int)
{
    CloudBackend::Current().LogEvent(eventName, data);
}

void AnalyticsFacade::SetUserProperty(const std::string& key, const std::string& value)
{
    CloudBackend::Current().SetUserProperty(key, value);
}

void AnalyticsFacade::SetScreen(const std::string& screen, const std::string& extra)
{
    if (TalvoSDK::IsInitialSuccess()) {
        CloudBackend::Current().SetScreen(screen, extra);
    } else {
        engine::Log::Warning("[Talvo] :: SetScreen " + screen + " can not be set before SDK init!");
    }
}

void AnalyticsFacade::SetUserBLevel(int level)
{
    SetUserProperty("b_level", std::to_string(level));
}
void AnalyticsFacade::SetUserBPlay(int count)
{
    SetUserProperty("b_play", std::to_string(count));
}

} // namespace Talvo
