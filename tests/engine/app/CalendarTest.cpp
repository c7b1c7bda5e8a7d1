#include "support/TestApp.h"

#include "engine/app/Clock.h"
#include "engine/types/Failure.h"

namespace engine {
namespace {

using Kind = DateTime::Kind;

class CalendarTest : public test::AppTest { };

TEST_F(CalendarTest, FollowsChangesOfSummerTime)
{
    struct Case {
        const char* zone;
        DateTime local, utc, back;
    };
    const Case cases[] = {
        { "Europe/Berlin", { 2024, 1, 15, 12 }, { 2024, 1, 15, 11 }, { 2024, 1, 15, 12 } },
        { "Europe/Berlin", { 2024, 3, 31, 1, 59 }, { 2024, 3, 31, 0, 59 }, { 2024, 3, 31, 1, 59 } },
        { "Europe/Berlin", { 2024, 3, 31, 2, 30 }, { 2024, 3, 31, 1, 30 }, { 2024, 3, 31, 3, 30 } }, // skipped
        { "Europe/Berlin", { 2024, 3, 31, 3, 0 }, { 2024, 3, 31, 1, 0 }, { 2024, 3, 31, 3, 0 } },
        { "Europe/Berlin", { 2024, 10, 27, 2, 30 }, { 2024, 10, 27, 0, 30 }, { 2024, 10, 27, 2, 30 } }, // comes twice
        { "Europe/Berlin", { 2024, 10, 27, 3, 0 }, { 2024, 10, 27, 2, 0 }, { 2024, 10, 27, 3, 0 } },
        { "America/Los_Angeles", { 2024, 3, 10, 2, 0 }, { 2024, 3, 10, 10, 0 }, { 2024, 3, 10, 3, 0 } },
        { "America/Los_Angeles", { 2024, 11, 3, 1, 30 }, { 2024, 11, 3, 8, 30 }, { 2024, 11, 3, 1, 30 } },
        { "Asia/Kolkata", { 2024, 1, 1, 0, 0 }, { 2023, 12, 31, 18, 30 }, { 2024, 1, 1, 0, 0 } },
        { "Pacific/Apia", { 2011, 12, 31, 0, 0 }, { 2011, 12, 30, 10, 0 }, { 2011, 12, 31, 0, 0 } }, // skipped a day
    };
    for (const auto& [zone, local, utc, back] : cases) {
        Calendar::SetZone(zone);
        EXPECT_EQ(Calendar::ToUtc(local).ToIso(), utc.As(Kind::Utc).ToIso()) << zone << " " << local.ToIso();
        EXPECT_EQ(Calendar::ToLocal(utc.As(Kind::Utc)).ToIso(), back.As(Kind::Local).ToIso())
            << zone << " " << utc.ToIso();
    }
}

TEST_F(CalendarTest, RunsWithTheFramesOrStandsStill)
{
    Calendar::SetZone("Europe/Berlin");
    Calendar::Set(DateTime(2024, 3, 31, 1, 59, 58, Kind::Local));
    Step(3, 1);
    EXPECT_EQ(Calendar::Now().Format("yyyy-MM-dd HH:mm:ss"), "2024-03-31 03:00:01");
    Clock::SetScale(0);
    Step(1, 10);
    EXPECT_EQ(Calendar::Now().Second(), 11); // game time alone stands still
    const double before = Clock::UnscaledTime();
    Calendar::Set(DateTime(2024, 3, 30, 23, 59, 59, Kind::Local)); // set back
    Step(1, 1);
    EXPECT_EQ(Calendar::Now().Day(), 31);
    EXPECT_EQ(Clock::UnscaledTime(), before + 1);
    Calendar::Set(DateTime(2024, 1, 1, 12, 0, 0, Kind::Utc), false);
    Step(1, 100);
    EXPECT_EQ(Calendar::UnixSeconds(), 1704110400);
    Restart();
    EXPECT_GT(Calendar::UtcNow().Year(), 2024);
    EXPECT_EQ(Calendar::Zone(), "");
}

TEST(DateTimeTest, CountsDays)
{
    const DateTime leapDay(2024, 2, 29, 23, 59, 59);
    EXPECT_EQ(leapDay.AddSeconds(1).Format("yyyy/MM/dd HH:mm:ss.fff"), "2024/03/01 00:00:00.000");
    EXPECT_EQ(leapDay.AddDays(-365.5).Format("yyyy-MM-dd-HH"), "2023-03-01-11");
    EXPECT_EQ(leapDay.DayOfYear(), 60);
    EXPECT_EQ(leapDay.DayOfWeek(), 4);
    EXPECT_EQ(leapDay.Date(), DateTime(2024, 2, 29));
    EXPECT_EQ(DateTime().DayOfWeek(), 1);
    EXPECT_EQ(DateTime(1, 1, 1), DateTime());
    EXPECT_EQ(DateTime::FromUnixSeconds(1704067200), DateTime(2024, 1, 1));
    EXPECT_EQ(DateTime().AddSeconds(-1), DateTime()); // it can't leave the calendar
    EXPECT_EQ(DateTime(9999, 12, 31).AddDays(1e9).Year(), 9999);
    EXPECT_THROW(DateTime(2023, 2, 29), ArgumentOutOfRange);
    EXPECT_THROW(DateTime(2023, 1, 1, 24), ArgumentOutOfRange);
}

} // namespace
} // namespace engine
