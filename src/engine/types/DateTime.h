#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A date and time of day, counted in steps of 100 nanoseconds from the first day
/// of year 1. It knows whether it is meant in UTC or in local time, but converts
/// nothing by itself: `Calendar` knows the time zone. The default value, the
/// first moment of all, stands for "none".
class DateTime {
public:
    enum class Kind { Unspecified, Utc, Local };
    static constexpr std::int64_t TicksPerSecond = 10'000'000;
    static constexpr std::int64_t TicksPerDay = 86400 * TicksPerSecond;
    static constexpr std::int64_t UnixEpochTicks = 719162 * TicksPerDay;

    constexpr DateTime() = default;
    constexpr explicit DateTime(std::int64_t ticks, Kind kind = Kind::Unspecified) : ticks(ticks), kind(kind) { }
    /// `ArgumentOutOfRange` for a date that does not exist.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Kind kind = Kind::Unspecified);
    static DateTime FromUnixSeconds(double seconds) ///< in UTC
    {
        return DateTime(UnixEpochTicks + static_cast<std::int64_t>(seconds * TicksPerSecond), Kind::Utc);
    }

    std::int64_t Ticks() const { return ticks; }
    Kind GetKind() const { return kind; }
    DateTime As(Kind other) const { return DateTime(ticks, other); }
    bool IsNone() const { return ticks == 0; }

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return static_cast<int>(ticks / (3600 * TicksPerSecond) % 24); }
    int Minute() const { return static_cast<int>(ticks / (60 * TicksPerSecond) % 60); }
    int Second() const { return static_cast<int>(ticks / TicksPerSecond % 60); }
    int Millisecond() const { return static_cast<int>(ticks / 10000 % 1000); }
    int DayOfWeek() const { return static_cast<int>((ticks / TicksPerDay + 1) % 7); } ///< 0 = Sunday
    int DayOfYear() const;
    DateTime Date() const { return DateTime(ticks - ticks % TicksPerDay, kind); } ///< midnight before it
    /// Seconds since 1970 of the clock reading as it stands.
    double SecondsSinceEpoch() const { return static_cast<double>(ticks - UnixEpochTicks) / TicksPerSecond; }

    DateTime AddSeconds(double seconds) const;
    DateTime AddDays(double days) const { return AddSeconds(days * 86400); }
    /// Seconds from `earlier` to this.
    double SecondsSince(const DateTime& earlier) const
    {
        return static_cast<double>(ticks - earlier.ticks) / TicksPerSecond;
    }

    /// "yyyy", "MM", "dd", "HH", "mm", "ss", "fff" are replaced, all else stays.
    std::string Format(std::string_view pattern) const;
    /// ISO 8601. The offset, in minutes, is written for local times only.
    std::string ToIso(int offsetMinutes = 0) const;
    /// Reads what `ToIso` writes. With an offset the result is the same moment in
    /// UTC and `hadOffset` becomes true. None for other texts.
    static std::optional<DateTime> FromIso(std::string_view text, bool* hadOffset = nullptr);

    bool operator==(const DateTime& other) const { return ticks == other.ticks; }
    std::strong_ordering operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }

private:
    std::int64_t ticks = 0;
    Kind kind = Kind::Unspecified;
};

} // namespace engine
