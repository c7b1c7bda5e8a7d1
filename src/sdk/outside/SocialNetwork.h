#pragma once

#include "sdk/Values.h"

#include <functional>
#include <string>

namespace Talvo {

/// What we need of a social network: it counts the players whom its advertisements brought. Nobody
/// but `Current` knows which network is in place.
class SocialNetwork {
public:
    static SocialNetwork& Current();
    virtual ~SocialNetwork() = default;

    /// Answers in a later frame, once it can be told of events. It may never do so.
    virtual void Start(std::function<void()> answer) = 0;
    virtual bool IsInitialized() const = 0;

    virtual void ActivateApp() = 0;
    virtual void CollectAdvertiserId(bool isOn) = 0;
    virtual void LogEventsByItself(bool isOn) = 0;
    virtual void LogEvent(const std::string& name, double valueToSum, const EventData& data) = 0;
};

} // namespace Talvo
