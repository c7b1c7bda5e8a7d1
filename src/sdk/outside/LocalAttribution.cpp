#include "sdk/outside/LocalAttribution.h"

#include "engine/app/App.h"

namespace Talvo {

using engine::Json;

namespace {

constexpr const char* KeptFile = "attribution_kept.json";

}

void LocalAttribution::Kept::Describe(engine::Type<Kept>& type)
{
    type.Field("deviceId", &Kept::deviceId);
    type.Field("advertisingId", &Kept::advertisingId);
}

Attribution& Attribution::Current()
{
    return LocalAttribution::Instance();
}

LocalAttribution& LocalAttribution::Instance()
{
    return engine::PerRun<LocalAttribution>();
}

LocalAttribution::LocalAttribution()
    : settings(ReadOutside<StandInSettings>("attribution.json")),
      kept(ReadOutside<Kept>(KeptFile))
{
    if (kept.deviceId.empty()) {
        kept = { MakeOutsideId(), MakeOutsideId() };
        KeepOutside(KeptFile, kept);
    }
}

void LocalAttribution::Start(const Options& options)
{
    settings.AnswerLater([this] { isStarted = !settings.isRefusing; });
    journal.Add(Json::Members { { "start", ToJson(options.sessionParameters) } });
}

void LocalAttribution::GetAdvertisingId(std::function<void(const std::string&)> answer)
{
    settings.AnswerLater([this, answer = std::move(answer)] { answer(settings.isRefusing ? "" : kept.advertisingId); });
}

void LocalAttribution::TrackEvent(
    const std::string& token, double revenue, const std::string& currency, const EventData& data)
{
    journal.Add(Json::Members {
        { "event", token }, { "revenue", revenue }, { "currency", currency }, { "data", ToJson(data) } });
}

void LocalAttribution::TrackAdRevenue(const AdRevenue& revenue)
{
    journal.Add(
        Json::Members { { "adRevenue", revenue.value }, { "source", revenue.source }, { "currency", revenue.currency },
            { "network", revenue.network }, { "unit", revenue.unit }, { "placement", revenue.placement } });
}

void LocalAttribution::ShareWithPartner(const std::string& partner, const EventData& options)
{
    journal.Add(Json::Members { { "partner", partner }, { "options", ToJson(options) } });
}

} // namespace Talvo
