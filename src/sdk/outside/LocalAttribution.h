#pragma once

#include "sdk/outside/Attribution.h"
#include "sdk/outside/Journal.h"
#include "sdk/outside/StandIn.h"

namespace Talvo {

/// Notes down what it is told. Its settings are "/Outside/attribution.json" in the data folder.
class LocalAttribution : public Attribution {
public:
    static LocalAttribution& Instance();
    LocalAttribution();

    StandInSettings settings;
    Journal journal { "attribution" };

    void Start(const Options& options) override;
    std::string DeviceId() const override { return isStarted ? kept.deviceId : ""; }
    void GetAdvertisingId(std::function<void(const std::string&)> answer) override;
    void TrackEvent(
        const std::string& token, double revenue, const std::string& currency, const EventData& data) override;
    void TrackAdRevenue(const AdRevenue& revenue) override;
    void ShareWithPartner(const std::string& partner, const EventData& options) override;

    struct Kept {
        static void Describe(engine::Type<Kept>& type);
        std::string deviceId, advertisingId;
    };

private:
    Kept kept;
    bool isStarted = false;
};

} // namespace Talvo
