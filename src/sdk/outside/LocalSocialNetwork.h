#pragma once

#include "sdk/outside/Journal.h"
#include "sdk/outside/SocialNetwork.h"
#include "sdk/outside/StandIn.h"

namespace Talvo {

/// Notes down what it is told. Its settings are "/Outside/social.json" in the data folder.
class LocalSocialNetwork : public SocialNetwork {
public:
    static LocalSocialNetwork& Instance();

    StandInSettings settings = ReadOutside<StandInSettings>("social.json");
    Journal journal { "social" };

    void Start(std::function<void()> answer) override;
    bool IsInitialized() const override { return isInitialized; }
    void ActivateApp() override;
    void CollectAdvertiserId(bool isOn) override;
    void LogEventsByItself(bool isOn) override;
    void LogEvent(const std::string& name, double valueToSum, const EventData& data) override;

private:
    bool isInitialized = false;
};

} // namespace Talvo
