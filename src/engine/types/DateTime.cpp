#include "engine/types/DateTime.h"

#include "engine/types/Failure.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>

namespace engine {

namespace {

std::chrono::year_month_day DateOf(std::int64_t ticks)
{
    const auto days = static_cast<int>(ticks / DateTime::TicksPerDay - 719162);
    return std::chrono::sys_days(std::chrono::days(days));
}

constexpr std::int64_t LastTick = 3'155'378'975'999'999'999; // the end of year 9999

/// Reads exactly `digits` digits and moves on.
std::optional<int> TakeNumber(std::string_view& text, int digits)
{
    int number = 0;
    for (int i = 0; i < digits; ++i) {
        if (text.empty() || text[0] < '0' || text[0] > '9') {
            return {};
        }
        number = number * 10 + (text[0] - '0');
        text.remove_prefix(1);
    }
    return number;
}

bool TakeSign(std::string_view& text, char sign)
{
    if (text.empty() || text[0] != sign) {
        return false;
    }
    text.remove_prefix(1);
    return true;
}

} // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Kind kind) : kind(kind)
{
    const std::chrono::year_month_day date { std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
        std::chrono::day(static_cast<unsigned>(day)) };
    const bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    if (!date.ok() || year < 1 || year > 9999 || !isTime) {
        throw ArgumentOutOfRange("There is no such date and time", "date");
    }
    const std::int64_t days = std::chrono::sys_days(date).time_since_epoch().count();
    ticks = UnixEpochTicks + days * TicksPerDay + (hour * 3600LL + minute * 60LL + second) * TicksPerSecond;
}

int DateTime::Year() const
{
    return static_cast<int>(DateOf(ticks).year());
}
int DateTime::Month() const
{
    return static_cast<int>(static_cast<unsigned>(DateOf(ticks).month()));
}
int DateTime::Day() const
{
    return static_cast<int>(static_cast<unsigned>(DateOf(ticks).day()));
}
int DateTime::DayOfYear() const
{
    return static_cast<int>((ticks - DateTime(Year(), 1, 1).ticks) / TicksPerDay) + 1;
}

DateTime DateTime::AddSeconds(double seconds) const
{
    // Whole seconds and the rest apart: a double does not hold all ticks of a date.
    constexpr double Forever = 4e11;
    const double whole = std::trunc(std::clamp(seconds, -Forever, Forever));
    const double rest = std::abs(seconds) < Forever ? seconds - whole : 0;
    const std::int64_t moved =
        ticks + static_cast<std::int64_t>(whole) * TicksPerSecond + std::llround(rest * TicksPerSecond);
    return DateTime(std::clamp(moved, std::int64_t { 0 }, LastTick), kind);
}

std::string DateTime::Format(std::string_view pattern) const
{
    const std::pair<std::string_view, std::pair<int, int>> parts[] = { { "yyyy", { Year(), 4 } },
        { "MM", { Month(), 2 } }, { "dd", { Day(), 2 } }, { "HH", { Hour(), 2 } }, { "mm", { Minute(), 2 } },
        { "ss", { Second(), 2 } }, { "fff", { Millisecond(), 3 } } };
    std::string text;
    while (!pattern.empty()) {
        bool isPart = false;
        for (const auto& [name, value] : parts) {
            if (pattern.starts_with(name)) {
                char digits[16];
                std::snprintf(digits, sizeof digits, "%0*d", value.second, value.first);
                text += digits;
                pattern.remove_prefix(name.size());
                isPart = true;
                break;
            }
        }
        if (!isPart) {
            text += pattern[0];
            pattern.remove_prefix(1);
        }
    }
    return text;
}

std::string DateTime::ToIso(int offsetMinutes) const
{
    std::string text = Format("yyyy-MM-ddTHH:mm:ss");
    if (const auto fraction = static_cast<int>(ticks % TicksPerSecond); fraction != 0) {
        char digits[16];
        std::snprintf(digits, sizeof digits, ".%07d", fraction);
        text += digits;
        text.erase(text.find_last_not_of('0') + 1);
    }
    if (kind == Kind::Utc) {
        text += 'Z';
    } else if (kind == Kind::Local) {
        char offset[24];
        const int size = std::abs(offsetMinutes);
        std::snprintf(offset, sizeof offset, "%c%02d:%02d", offsetMinutes < 0 ? '-' : '+', size / 60, size % 60);
        text += offset;
    }
    return text;
}

std::optional<DateTime> DateTime::FromIso(std::string_view text, bool* hadOffset)
{
    const auto year = TakeNumber(text, 4);
    const auto month = TakeSign(text, '-') ? TakeNumber(text, 2) : std::nullopt;
    const auto day = TakeSign(text, '-') ? TakeNumber(text, 2) : std::nullopt;
    if (!year || !month || !day) {
        return {};
    }
    int hour = 0, minute = 0, second = 0;
    std::int64_t fraction = 0;
    if (TakeSign(text, 'T') || TakeSign(text, ' ')) {
        const auto h = TakeNumber(text, 2);
        const auto m = TakeSign(text, ':') ? TakeNumber(text, 2) : std::nullopt;
        if (!h || !m) {
            return {};
        }
        hour = *h, minute = *m;
        if (TakeSign(text, ':')) {
            const auto s = TakeNumber(text, 2);
            if (!s) {
                return {};
            }
            second = *s;
        }
        if (TakeSign(text, '.')) {
            std::int64_t unit = TicksPerSecond / 10;
            while (!text.empty() && text[0] >= '0' && text[0] <= '9') {
                fraction += (text[0] - '0') * unit;
                unit /= 10;
                text.remove_prefix(1);
            }
        }
    }
    Kind kind = Kind::Unspecified;
    int offset = 0;
    if (TakeSign(text, 'Z')) {
        kind = Kind::Utc;
    } else if (!text.empty() && (text[0] == '+' || text[0] == '-')) {
        const int sign = text[0] == '-' ? -1 : 1;
        text.remove_prefix(1);
        const auto h = TakeNumber(text, 2);
        TakeSign(text, ':');
        const auto m = TakeNumber(text, 2);
        if (!h || !m) {
            return {};
        }
        offset = sign * (*h * 60 + *m);
        kind = Kind::Utc;
        if (hadOffset != nullptr) {
            *hadOffset = true;
        }
    }
    if (!text.empty()) {
        return {};
    }
    try {
        const DateTime local(*year, *month, *day, hour, minute, second, kind);
        const std::int64_t ticks = local.ticks + fraction - offset * 60LL * TicksPerSecond;
        return DateTime(ticks < 0 ? 0 : ticks, kind);
    } catch (const ArgumentOutOfRange&) {
        return {};
    }
}

} // namespace engine
