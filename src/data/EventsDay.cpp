#include "data/EventsDay.h"

#include "core/TimeUtil.h"
#include "engine/app/Clock.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

using engine::DateTime;

namespace {

constexpr double Start = 3 * TimeUtil::HOUR_TO_SECOND;

} // namespace

DateTime EventsDay::Of(const DateTime& moment)
{
    return Of(TimeUtil::GetTimeStamp(moment));
}

DateTime EventsDay::Of(std::int64_t stamp)
{
    return TimeUtil::ConvertTimeSpanToLocalTime(stamp).AddSeconds(-Start).Date();
}

DateTime EventsDay::Today()
{
    return Of(TimeUtil::GetCurrentTimeStamp());
}

std::int64_t EventsDay::SecondsLeft()
{
    const double left = Today().AddDays(1).AddSeconds(Start).SecondsSince(engine::Calendar::Now());
    return std::max<std::int64_t>(static_cast<std::int64_t>(std::ceil(left)), 1);
}

} // namespace vistoro
