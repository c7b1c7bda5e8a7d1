#include "sdk/outside/LocalSocialNetwork.h"

#include "engine/app/App.h"

namespace Talvo {

using engine::Json;

SocialNetwork& SocialNetwork::Current()
{
    return LocalSocialNetwork::Instance();
}

LocalSocialNetwork& LocalSocialNetwork::Instance()
{
    return engine::PerRun<LocalSocialNetwork>();
}

void LocalSocialNetwork::Start(std::function<void()> answer)
{
    settings.AnswerLater([this, answer = std::move(answer)] {
        isInitialized = !settings.isRefusing;
        if (isInitialized) {
            answer();
        }
    });
}

void LocalSocialNetwork::ActivateApp()
{
    journal.Add(Json::Members { { "active", true } });
}

void LocalSocialNetwork::CollectAdvertiserId(bool isOn)
{
    journal.Add(Json::Members { { "collectsAdvertiserId", isOn } });
}

void LocalSocialNetwork::LogEventsByItself(bool isOn)
{
    journal.Add(Json::Members { { "logsByItself", isOn } });
}

void LocalSocialNetwork::LogEvent(const std::string& name, double valueToSum, const EventData& data)
{
    journal.Add(Json::Members { { "event", name }, { "value", valueToSum }, { "data", ToJson(data) } });
}

} // namespace Talvo
