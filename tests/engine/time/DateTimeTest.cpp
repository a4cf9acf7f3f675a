#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Fields.h"
#include "engine/time/Clock.h"

TEST(DateTimeTest, CountsTicksFromYearOne) {
    const DateTime leapDay(2024, 2, 29, 13, 5, 9);
    EXPECT_EQ(DateTime(2000, 1, 1).ticks(), 630822816000000000);
    EXPECT_EQ(leapDay.ToUnixSeconds(), 1709211909);
    EXPECT_EQ(leapDay.dayOfWeek(), DayOfWeek::Thursday);
    EXPECT_EQ(leapDay.AddYears(1), DateTime(2025, 2, 28, 13, 5, 9));
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(-2), DateTime(2023, 11, 30));
    EXPECT_EQ(DateTime::Max().ToString("yyyy-MM-dd HH:mm:ss.fffffff"), "9999-12-31 23:59:59.9999999");
    EXPECT_EQ(DateTime::Min().ToString(), "01/01/0001 00:00:00");
}

TEST(DateTimeTest, LeavingTheRangeThrows) {
    EXPECT_THROW(DateTime::Max().AddTicks(1), GameError);
    EXPECT_THROW(DateTime::Min().AddMonths(-1), GameError);
    EXPECT_THROW(DateTime::UnixEpoch().AddSeconds(1e300), GameError);
    EXPECT_THROW(DateTime::FromUnixSeconds(INT64_MAX), GameError);
    EXPECT_THROW(DateTime::FromBinary(-1), GameError);
    EXPECT_THROW(DateTime(2023, 2, 29), GameError);
}

TEST(DateTimeTest, TheBinaryFormKeepsTheKindAndStoresLocalTimeAsUtc) {
    const DateTime utc(2024, 6, 1, 23, 0, 0, DateTimeKind::Utc);
    Clock::Fix(utc, TimeSpan::FromHours(2));
    EXPECT_EQ(Clock::LocalNow().ToString(), "06/02/2024 01:00:00");
    EXPECT_EQ(utc.ToBinary(), utc.ticks() + (int64_t{1} << 62));
    EXPECT_EQ(Clock::LocalNow().ToBinary(), utc.ticks() + INT64_MIN);
    for (const DateTime time : {utc, Clock::LocalNow(), DateTime::Max()}) {
        EXPECT_EQ(DateTime::FromBinary(time.ToBinary()), time);
        EXPECT_EQ(DateTime::FromBinary(time.ToBinary()).kind(), time.kind());
    }
    Clock::Advance(TimeSpan::FromDays(3));
    EXPECT_EQ(Clock::UtcNow(), utc.AddHours(72));
    Clock::FollowSystem();
}

TEST(DateTimeTest, ReadsAndWritesText) {
    const std::pair<const char*, const char*> cases[] = {{"2024-03-05T07:08:09Z", "2024-03-05T07:08:09Z"},
                                                         {"2024-03-05T07:08:09.120456Z", "2024-03-05T07:08:09.12Z"},
                                                         {"2024-03-05 07:08.09.5", "2024-03-05T07:08:09.5Z"},
                                                         {"2024-03-05T01:00:00+02:30", "2024-03-04T22:30:00Z"},
                                                         {"2024-03-05", "2024-03-05T00:00:00Z"},
                                                         {"03/05/2024 19:08:09", "2024-03-05T19:08:09Z"},
                                                         {"3/5/2024 12:08:09 AM", "2024-03-05T00:08:09Z"},
                                                         {"", "0001-01-01T00:00:00Z"}};
    for (const auto& [text, expected] : cases) EXPECT_EQ(ToText(ParseAs<DateTime>(text)), expected);
    for (const char* bad : {"soon", "2024-13-01", "2024-02-30", "2024-03-05T25:00:00", "2024-03-05T07:08:09Zulu"}) {
        EXPECT_FALSE(DateTime::TryParse(bad)) << bad;
    }
    EXPECT_EQ(DateTime::Parse("2024-03-05T07:08:09Z").kind(), DateTimeKind::Utc);
    EXPECT_EQ(DateTime(2024, 3, 5, 19, 8).ToString("ddd d MMMM yy 'at' h:mm tt"), "Tue 5 March 24 at 7:08 PM");
}

TEST(TimeSpanTest, SplitsSaturatesAndParses) {
    EXPECT_EQ(TimeSpan::FromSeconds(-93784.5).ToString(), "-1.02:03:04.5000000");
    EXPECT_EQ(TimeSpan::Max() + TimeSpan(1), TimeSpan::Max());
    EXPECT_EQ(-TimeSpan::Min(), TimeSpan::Max());
    EXPECT_EQ(ParseAs<TimeSpan>("1.5h"), ParseAs<TimeSpan>("5400"));
    EXPECT_EQ(ParseAs<TimeSpan>("250ms"), TimeSpan::FromSeconds(0.25));
    EXPECT_THROW(ParseAs<TimeSpan>("3 weeks"), GameError);
}
