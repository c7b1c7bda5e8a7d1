#include "engine/app/Clock.h"

#include "engine/app/App.h"
#include "engine/types/Failure.h"

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <mutex>
#include <optional>

namespace engine {

namespace {

// Readable from any thread at any time, hence apart from the running program's state.
std::atomic<double> scaledTime, unscaledTime;
std::atomic<float> scaledStep, unscaledStep, timeScale;
std::atomic<std::int64_t> frame;

struct SetTime {
    std::mutex mutex;
    std::optional<DateTime> start; // in UTC
    bool runs = true;
    double setAt = 0; // unscaled time
    std::string zone;
    std::optional<std::string> systemZone; // what the environment said before a zone was set
};

void SetEnvironment(const std::string& zone)
{
    if (zone.empty()) {
        unsetenv("TZ");
    } else {
        setenv("TZ", zone.c_str(), 1);
    }
    tzset();
}

SetTime& Setting()
{
    static SetTime setting;
    return setting;
}

} // namespace

double Clock::Time()
{
    return scaledTime;
}
double Clock::UnscaledTime()
{
    return unscaledTime;
}
float Clock::Step()
{
    return scaledStep;
}
float Clock::UnscaledStep()
{
    return unscaledStep;
}
std::int64_t Clock::Frame()
{
    return frame;
}
float Clock::Scale()
{
    return timeScale;
}
void Clock::SetScale(float scale)
{
    timeScale = std::max(0.0f, scale);
}

void Clock::Reset()
{
    scaledTime = unscaledTime = 0;
    scaledStep = unscaledStep = 0;
    timeScale = 1;
    frame = 0;
    Calendar::SetZone({});
    const std::lock_guard lock(Setting().mutex);
    Setting().start.reset();
}

void Clock::Advance(double seconds)
{
    frame = frame + 1;
    unscaledStep = static_cast<float>(seconds);
    scaledStep = static_cast<float>(seconds * timeScale);
    unscaledTime = unscaledTime + seconds;
    scaledTime = scaledTime + seconds * timeScale;
}

DateTime Calendar::UtcNow()
{
    SetTime& setting = Setting();
    const std::lock_guard lock(setting.mutex);
    if (setting.start) {
        return setting.runs ? setting.start->AddSeconds(Clock::UnscaledTime() - setting.setAt) : *setting.start;
    }
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    const auto ticks =
        std::chrono::duration_cast<std::chrono::duration<std::int64_t, std::ratio<1, DateTime::TicksPerSecond>>>(
            sinceEpoch);
    return DateTime(DateTime::UnixEpochTicks + ticks.count(), DateTime::Kind::Utc);
}

void Calendar::Set(const DateTime& time, bool runsWithFrames)
{
    const DateTime utc = ToUtc(time);
    const std::lock_guard lock(Setting().mutex);
    Setting().start = utc;
    Setting().runs = runsWithFrames;
    Setting().setAt = Clock::UnscaledTime();
}

int Calendar::OffsetMinutes(const DateTime& utc)
{
    const auto seconds = static_cast<std::time_t>(utc.SecondsSinceEpoch());
    std::tm local {};
    localtime_r(&seconds, &local);
    return static_cast<int>(local.tm_gmtoff / 60);
}

DateTime Calendar::ToLocal(const DateTime& time)
{
    if (time.GetKind() == DateTime::Kind::Local || time.IsNone()) {
        return time.As(DateTime::Kind::Local);
    }
    return time.AddSeconds(OffsetMinutes(time) * 60.0).As(DateTime::Kind::Local);
}

DateTime Calendar::ToUtc(const DateTime& time)
{
    if (time.GetKind() == DateTime::Kind::Utc || time.IsNone()) {
        return time.As(DateTime::Kind::Utc);
    }
    // Two offsets can be right near a change of summer time: the one before it and
    // the one after. The earlier offset gives the first of two equal readings, and
    // moves a skipped reading on by the hour that is missing.
    const DateTime reading = time.As(DateTime::Kind::Utc);
    const int before = OffsetMinutes(reading.AddDays(-1));
    const int after = OffsetMinutes(reading.AddDays(1));
    const DateTime first = reading.AddSeconds(before * -60.0);
    return OffsetMinutes(first) == before || before == after        ? first
        : OffsetMinutes(reading.AddSeconds(after * -60.0)) == after ? reading.AddSeconds(after * -60.0)
                                                                    : first;
}

void Calendar::SetZone(const std::string& name)
{
    SetTime& setting = Setting();
    const std::lock_guard lock(setting.mutex);
    if (name == setting.zone) {
        return;
    }
    if (!setting.systemZone) {
        const char* zone = std::getenv("TZ");
        setting.systemZone = zone == nullptr ? "" : zone;
    }
    setting.zone = name;
    SetEnvironment(name.empty() ? *setting.systemZone : name);
}

std::string Calendar::Zone()
{
    const std::lock_guard lock(Setting().mutex);
    return Setting().zone;
}

} // namespace engine
