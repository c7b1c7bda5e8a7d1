#pragma once

#include "engine/types/DateTime.h"

#include <cstdint>
#include <string>

namespace engine {

/// Game time. Waits, delays and tweens run on scaled time: at scale 0 none ends.
class Clock {
public:
    static double Time(); ///< scaled seconds since start; any thread
    static double UnscaledTime();
    static float Step(); ///< scaled length of this frame
    static float UnscaledStep();
    static std::int64_t Frame(); ///< number of this frame, from 1
    static float Scale();
    static void SetScale(float scale);

    static void Advance(double seconds); ///< step 1 of a frame
    static void Reset(); ///< at the start of a program
};

/// Date and time of day, apart from game time, with the time zone's rules. Tests
/// set both.
class Calendar {
public:
    static DateTime UtcNow(); ///< any thread
    static DateTime Now() { return ToLocal(UtcNow()); }
    /// `Unspecified` counts as local in `ToUtc` and as UTC in `ToLocal`.
    static DateTime ToLocal(const DateTime& time);
    /// A time that summer time skips moves on by the skipped hour; one that comes
    /// twice is the first.
    static DateTime ToUtc(const DateTime& time);
    static int OffsetMinutes(const DateTime& utc);
    static double UnixSeconds() { return UtcNow().SecondsSinceEpoch(); }

    /// From here on time runs with the frames, or stands still, instead of with the system's clock.
    static void Set(const DateTime& time, bool runsWithFrames = true);
    static void SetZone(const std::string& name); ///< "Europe/Berlin"; empty: the system's
    static std::string Zone();
};

} // namespace engine
