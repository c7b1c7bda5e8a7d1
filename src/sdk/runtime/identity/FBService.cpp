#include "sdk/runtime/identity/FBService.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "sdk/outside/SocialNetwork.h"
#include "sdk/runtime/consent/Partners.h"

namespace Talvo {

namespace {

struct Started {
    bool isInitOnce = false;
};

} // namespace

void FBService::StartService(engine::Action onInitComplete)
{
    if (std::exchange(engine::PerRun<Started>().isInitOnce, true)) {
        return;
    }
    SocialNetwork::Current().Start([onInitComplete] {
        SocialNetwork& network = SocialNetwork::Current();
        network.LogEventsByItself(false);
        network.CollectAdvertiserId(false);
        Partners::Tell([&network] {
            network.ActivateApp();
            network.CollectAdvertiserId(true);
        });
        onInitComplete();
    });
}

void FBService::LogEvent(const std::string& name, double valueToSum, const EventData& parameters)
{
    if (SocialNetwork::Current().IsInitialized()) {
        Partners::Tell([=] { SocialNetwork::Current().LogEvent(name, valueToSum, parameters); });
    } else {
        engine::Log::Error("[FB] FB is not initialized, please call <FBService.StartService> first.");
    }
}

} // namespace Talvo
