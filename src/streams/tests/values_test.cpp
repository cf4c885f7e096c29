/*
 * Compares dates, time spans and Maybe with fixed results. The calendar is also walked day by day
 * beside a second, simpler count, so that the arithmetic of DateTime is not measured against
 * itself.
 */
#include <gtest/gtest.h>

#include "streams/time.h"

namespace Vandrel {
namespace {

TEST(DateTimes, AreReadAndWritten) {
    const struct {
        const char* text;
        const char* expected;  // none: refused
    } cases[] = {
        {"0001-01-01", "0001-01-01T00:00:00Z"},
        {"2024-02-29T10:20:30.1234567Z", "2024-02-29T10:20:30.1234567Z"},
        {"2024-02-29T10:20:30.12345678901Z", "2024-02-29T10:20:30.1234567Z"},
        {"2024-02-29 10:20", "2024-02-29T10:20:00Z"},
        {"2023-12-31T23:30:00.5-01:00", "2024-01-01T00:30:00.5Z"},
        {"2024-03-01T00:30:00+0100", "2024-02-29T23:30:00Z"},
        {"9999-12-31T23:59:59.9999999", "9999-12-31T23:59:59.9999999Z"},
        {"2023-02-29", nullptr},
        {"1900-02-29", nullptr},
        {"2024-13-01", nullptr},
        {"2024-01-01T24:00:00", nullptr},
        {"2024-01-01T10:00:00 and more", nullptr},
        {"24-01-01", nullptr},
        {"", nullptr},
    };
    for (const auto& one : cases) {
        const auto read = DateTime::Parse(one.text);
        // Ends the test at the first text that is wrongly taken or refused. Accepted ones are
        // compared in UTC: 23:30 at -01:00 is 00:30 of the next day. Digits after the seventh are
        // cut off, not rounded.
        ASSERT_EQ(read.HasValue(), one.expected != nullptr) << one.text;
        if (read) {
            EXPECT_EQ(read->ToIso(), one.expected);
        }
    }
}

TEST(DateTimes, CountAsTheCalendarDoes) {
    // Every day of 800 years against a count of its own.
    int year = 1600, month = 1, day = 1, dayOfWeek = 6;
    DateTime date(year, month, day);
    // Twice the 146,097 days of 400 years, so the last day checked is 2399-12-31. The walk starts
    // on a Saturday, which is 6 with Sunday as 0.
    for (int i = 0; i < 292'194; ++i) {
        ASSERT_TRUE(date.Year() == year && date.Month() == month && date.Day() == day) << date.ToIso();
        ASSERT_EQ(int(date.DayOfWeek()), dayOfWeek) << date.ToIso();
        date += TimeSpan::FromDays(1);
        dayOfWeek = (dayOfWeek + 1) % 7;
        const int lengths[] = {31, year % 4 == 0 && (year % 100 != 0 || year % 400 == 0) ? 29 : 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
        if (++day > lengths[month - 1]) day = 1, ++month;
        if (month > 12) month = 1, ++year;
    }
    EXPECT_EQ(DateTime::FromUnixMilliseconds(1'709'202'030'123).ToIso(), "2024-02-29T10:20:30.123Z");
    // Half a second before 1970 is -1, since seconds are rounded down; cutting towards zero would
    // give 0.
    EXPECT_EQ(DateTime(1969, 12, 31, 23, 59, 59, 500).ToUnixSeconds(), -1);
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(1).ToIso(), "2024-02-29T00:00:00Z");
    // Results beyond the range stop at its ends and do not wrap around.
    EXPECT_EQ(DateTime::Min() - TimeSpan::Max(), DateTime::Min());
    EXPECT_EQ(DateTime::Max() + TimeSpan::Max(), DateTime::Max());
    EXPECT_EQ((TimeSpan::FromDays(1.5) + TimeSpan::FromMilliseconds(10)).ToString(), "1.12:00:00.01");
    EXPECT_EQ((-TimeSpan(1, 2, 3)).ToString(), "-01:02:03");
}

TEST(Maybes, CopyMoveAndCompare) {
    Maybe<std::string> a = "a text that is long enough to live on the heap", b = a, none;
    EXPECT_EQ(a, b);
    b = none;
    EXPECT_EQ(b, Nothing);
    EXPECT_THROW(b.Value(), AbsentError);
    b = std::move(a);
    // Assigning a value to itself must not lose it: the next line still counts its 46 characters.
    b = *&b;
    EXPECT_EQ(b.Select([](const std::string& s) { return s.size(); }).ValueOr(0), 46u);
    EXPECT_EQ(none.Select([](const std::string& s) { return s.size(); }).ValueOr(0), 0u);
    EXPECT_FALSE(b.Where([](const std::string& s) { return s.empty(); }));
}

}  // namespace
}  // namespace Vandrel
