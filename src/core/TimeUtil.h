#pragma once

#include "engine/types/DateTime.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace vistoro {

/// Moments as whole seconds since 1970 in UTC, and questions about days.
class TimeUtil {
public:
    static constexpr int MIN_TO_SECOND = 60;
    static constexpr int HOUR_TO_MIN = 60;
    static constexpr int HOUR_TO_SECOND = 3600;
    static constexpr int DAY_TO_SECOND = 86400;

    static std::int64_t GetCurrentTimeStamp();
    /// A time that doesn't say whether it is local counts as local.
    static std::int64_t GetTimeStamp(const engine::DateTime& time);
    static engine::DateTime ConvertTimeSpanToUTCTime(std::int64_t stamp);
    static engine::DateTime ConvertTimeSpanToLocalTime(std::int64_t stamp);

    /// Whether both fall on the same date where the player is. Rules about "today" and "another day" ask here, or
    /// `EventsDay` where the day begins at three. Only two stored records compare the number of a day.
    static bool IsSameDay(const engine::DateTime& one, const engine::DateTime& other);
    static bool IsToday(const engine::DateTime& time);
    static bool IsToday(std::int64_t stamp);

    /// Reads "yyyyMMddTHHmmss", a local time as the level lists and offers write it. None for other texts.
    static std::optional<engine::DateTime> FromCompactText(std::string_view text);

    /// What is left, for reading: "07:04:09". More than a day is more hours.
    static std::string Countdown(std::int64_t seconds);
    /// A short time, for reading: "04:09". More than an hour is more minutes.
    static std::string ShortCountdown(std::int64_t seconds);

    /// A price for reading: two decimals, and those that would end in 0 are cut, not rounded.
    static double FormatDouble(double number);
};

} // namespace vistoro
