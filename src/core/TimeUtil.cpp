/*
 * Converts between dates and Unix seconds, compares days, reads a compact date text and writes
 * countdowns. Stamps count from the epoch in UTC, whereas days are compared by local time, so the
 * kind of a DateTime decides whether it is converted first. Stamps are clamped on their way to a
 * date, and negative countdowns are shown as zero.
 */
#include "core/TimeUtil.h"

#include "engine/app/Clock.h"
#include "engine/types/Failure.h"
#include "engine/types/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace vistoro {

using engine::Calendar;
using engine::DateTime;

namespace {

constexpr std::int64_t FirstStamp = -62'000'000'000, LastStamp = 253'000'000'000; // in the years 5 and 9987

/// The clock on the player's wall.
DateTime WallTime(const DateTime& time)
{
    return time.GetKind() == DateTime::Kind::Utc ? Calendar::ToLocal(time) : time;
}

} // namespace

std::int64_t TimeUtil::GetCurrentTimeStamp()
{
    return GetTimeStamp(Calendar::UtcNow());
}

std::int64_t TimeUtil::GetTimeStamp(const DateTime& time)
{
    // The same moment has to give the same stamp whichever kind it comes in, so a time not marked
    // as UTC is converted first.
    const DateTime utc = time.GetKind() == DateTime::Kind::Utc ? time : Calendar::ToUtc(time);
    const std::int64_t epochSeconds = DateTime::UnixEpochTicks / DateTime::TicksPerSecond;
    return utc.Ticks() / DateTime::TicksPerSecond - epochSeconds;
}

DateTime TimeUtil::ConvertTimeSpanToUTCTime(std::int64_t stamp)
{
    // A damaged file may hold any number; whole seconds of this size are exact.
    return DateTime::FromUnixSeconds(static_cast<double>(std::clamp(stamp, FirstStamp, LastStamp)));
}

DateTime TimeUtil::ConvertTimeSpanToLocalTime(std::int64_t stamp)
{
    return Calendar::ToLocal(ConvertTimeSpanToUTCTime(stamp));
}

bool TimeUtil::IsSameDay(const DateTime& one, const DateTime& other)
{
    // The day changes at the player's midnight, not at that of UTC.
    return WallTime(one).Date() == WallTime(other).Date();
}

bool TimeUtil::IsToday(const DateTime& time)
{
    return IsSameDay(time, Calendar::UtcNow());
}

bool TimeUtil::IsToday(std::int64_t stamp)
{
    return IsToday(ConvertTimeSpanToUTCTime(stamp));
}

std::optional<DateTime> TimeUtil::FromCompactText(std::string_view text)
{
    // Eight places of date, a T and six places of time; the offsets below rely on this length.
    if (text.size() != 15 || text[8] != 'T') {
        return {};
    }
    const auto number = [text](std::size_t start, std::size_t size) {
        int value = -1;
        const char* end = text.data() + start + size;
        // A part such as "1x" stops before its end and becomes -1. The minus sign is refused by
        // hand because from_chars would accept it.
        const bool isWhole = text[start] != '-' && std::from_chars(text.data() + start, end, value).ptr == end;
        return isWhole ? value : -1;
    };
    try {
        return DateTime(number(0, 4), number(4, 2), number(6, 2), number(9, 2), number(11, 2), number(13, 2),
            DateTime::Kind::Local);
    } catch (const engine::ArgumentOutOfRange&) {
        // Parts that the constructor finds out of range give no date instead of a failure.
        return {};
    }
}

std::string TimeUtil::Countdown(std::int64_t seconds)
{
    seconds = std::max<std::int64_t>(seconds, 0);
    // Hours don't roll over into days: 90061 seconds give 25:01:01.
    return engine::Format(
        "{:02}:{:02}:{:02}", seconds / HOUR_TO_SECOND, seconds / MIN_TO_SECOND % HOUR_TO_MIN, seconds % MIN_TO_SECOND);
}

std::string TimeUtil::ShortCountdown(std::int64_t seconds)
{
    seconds = std::max<std::int64_t>(seconds, 0);
    // Minutes run past 59, as there is no place for hours: 3725 seconds give 62:05.
    return engine::Format("{:02}:{:02}", seconds / MIN_TO_SECOND, seconds % MIN_TO_SECOND);
}

// Keeps two decimals, but cuts the rest off where the rounded text ends in 0 and rounds otherwise.
// So 2.299, which prints as 2.30, becomes 2.29, while 2.346 becomes 2.35.
double TimeUtil::FormatDouble(double number)
{
    if (engine::Format("{:.2f}", number).ends_with('0')) {
        return std::floor(number * 100 + 1e-6) / 100; // 2.3 * 100 is a little less than 230
    }
    return std::nearbyint(number * 100) / 100;
}

} // namespace vistoro
