#include "sdk/runtime/analytics/AdEvents.h"

#include "engine/storage/Preferences.h"
#include "sdk/runtime/analytics/Analytics.h"

namespace Talvo {

void AdEvents::Tell(const char* event, const EventData& data)
{
    Analytics::Track({ event, data });
}

void AdEvents::TrackAdBadsHide(int loadedTimes, int failTimes)
{
    Tell("bads_hide", { { "loaded_times", loadedTimes }, { "fail_times", failTimes } });
}

void AdEvents::TrackAdRadsRewarded(const EventData& data)
{
    constexpr const char* FilmsSeen = "RadsRewardCount";
    Tell("rads_rewarded", data);
    const int seen = engine::Preferences::GetInt(FilmsSeen) + 1;
    engine::Preferences::SetInt(FilmsSeen, seen);
    if (seen == 1) {
        Tell("first_rads_rewarded", data);
    }
}

} // namespace Talvo
