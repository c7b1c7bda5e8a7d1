#pragma once

#include "sdk/Values.h"

#include <functional>
#include <string>

namespace Talvo {

/// What we need of an attribution service: it finds out which advertisement brought a player, and
/// counts what they are worth. Answers come in a later frame. Nobody but `Current` knows which
/// service is in place.
class Attribution {
public:
    struct Options {
        std::string appToken;
        EventData sessionParameters; ///< go with everything it is told
        std::string socialAppId; ///< empty: none
        bool isVerbose = false;
        double startDelay = 0; ///< seconds
        std::function<void(const std::string& link)> onDeeplink; ///< the game was installed to see this
    };
    static Attribution& Current();
    virtual ~Attribution() = default;

    virtual void Start(const Options& options) = 0;
    virtual std::string DeviceId() const = 0; ///< its own name for this device; empty until it has one
    virtual void GetAdvertisingId(std::function<void(const std::string& id)> answer) = 0; ///< empty: there is none

    /// An event by the token it was given there.
    virtual void TrackEvent(
        const std::string& token, double revenue, const std::string& currency, const EventData& data) = 0;
    struct AdRevenue {
        std::string source;
        double value = 0;
        std::string currency, network, unit, placement;
    };
    virtual void TrackAdRevenue(const AdRevenue& revenue) = 0;
    /// What the player allows partners to know. May come before the start.
    virtual void ShareWithPartner(const std::string& partner, const EventData& options) = 0;
};

} // namespace Talvo
