/*
 * Lengths of time and moments as 64-bit counts of ticks, usable in constant expressions wherever
 * no calendar or text is involved. Numbers with fractions become a TimeSpan through Scaled, which
 * rounds and clamps them. A DateTime moves by a TimeSpan: TimeSpan::Sum adds the ticks and stops
 * at the ends of the 64-bit range, then Within holds the result between the first and the last
 * moment of the calendar. Unix times are a shift by the epoch, rounded down on the way out. Both
 * types are plain values and share no state.
 */
#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "streams/maybe.h"

namespace Vandrel {

// A length of time in ticks of 100 ns. Sums that leave the range stay at its end.
class TimeSpan {
public:
    static constexpr std::int64_t TicksPerMillisecond = 10'000;
    static constexpr std::int64_t TicksPerSecond = 10'000'000;
    static constexpr std::int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr std::int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr std::int64_t TicksPerDay = 24 * TicksPerHour;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(std::int64_t ticks) : _ticks(ticks) {}
    // The constants are 64-bit, so each product is too. The parts needn't stay below 24 or 60: 25,
    // 1, 2 makes 90,062 seconds, or 900,620,000,000 ticks.
    constexpr TimeSpan(int hours, int minutes, int seconds) : _ticks(hours * TicksPerHour + minutes * TicksPerMinute + seconds * TicksPerSecond) {}

    static constexpr TimeSpan Zero() { return TimeSpan(); }
    static constexpr TimeSpan Max() { return TimeSpan(INT64_MAX); }
    static constexpr TimeSpan FromTicks(std::int64_t ticks) { return TimeSpan(ticks); }
    static constexpr TimeSpan FromMilliseconds(double n) { return Scaled(n, TicksPerMillisecond); }
    static constexpr TimeSpan FromSeconds(double n) { return Scaled(n, TicksPerSecond); }
    static constexpr TimeSpan FromMinutes(double n) { return Scaled(n, TicksPerMinute); }
    static constexpr TimeSpan FromHours(double n) { return Scaled(n, TicksPerHour); }
    static constexpr TimeSpan FromDays(double n) { return Scaled(n, TicksPerDay); }

    constexpr std::int64_t Ticks() const { return _ticks; }
    // The whole length in one unit, with its fraction: 90 minutes are 1.5 here in hours, while
    // Hours() gives 1 and Minutes() gives 30.
    constexpr double TotalMilliseconds() const { return double(_ticks) / TicksPerMillisecond; }
    constexpr double TotalSeconds() const { return double(_ticks) / TicksPerSecond; }
    constexpr double TotalMinutes() const { return double(_ticks) / TicksPerMinute; }
    constexpr double TotalHours() const { return double(_ticks) / TicksPerHour; }
    constexpr double TotalDays() const { return double(_ticks) / TicksPerDay; }
    // The parts, as on a clock: 25:01:02 has one day, one hour, one minute, two seconds.
    constexpr int Days() const { return int(_ticks / TicksPerDay); }
    // Division cuts toward zero, so the parts of a negative length are negative as well: minus 90
    // seconds has -1 minute and -30 seconds.
    constexpr int Hours() const { return int(_ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return int(_ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return int(_ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return int(_ticks / TicksPerMillisecond % 1000); }

    constexpr auto operator<=>(const TimeSpan&) const = default;
    // Goes through the subtraction so that the least length, which has no positive counterpart,
    // becomes Max.
    constexpr TimeSpan operator-() const { return TimeSpan() - *this; }
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(Sum(a._ticks, b._ticks)); }
    // INT64_MIN can't be negated in 64 bits, so it's caught before -b is formed.
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(b._ticks == INT64_MIN ? INT64_MAX : Sum(a._ticks, -b._ticks)); }
    friend constexpr TimeSpan operator*(TimeSpan a, double n) { return Scaled(n, a._ticks); }
    // Multiplies by the reciprocal, so a division by zero ends in Scaled's limits: a positive
    // length gives Max, a negative one the least length, and zero gives Max by way of "not a
    // number".
    friend constexpr TimeSpan operator/(TimeSpan a, double n) { return Scaled(1 / n, a._ticks); }
    friend constexpr double operator/(TimeSpan a, TimeSpan b) { return double(a._ticks) / double(b._ticks); }
    constexpr TimeSpan& operator+=(TimeSpan b) { return *this = *this + b; }
    constexpr TimeSpan& operator-=(TimeSpan b) { return *this = *this - b; }

    // [-][d.]hh:mm:ss[.fffffff]
    std::string ToString() const;

    // Two numbers can only overflow when they have the same sign, so the sign of a alone tells
    // which end was passed.
    static constexpr std::int64_t Sum(std::int64_t a, std::int64_t b) {
        std::int64_t sum = 0;
        if (__builtin_add_overflow(a, b, &sum)) return a > 0 ? INT64_MAX : INT64_MIN;
        return sum;
    }

private:
    static constexpr TimeSpan Scaled(double n, std::int64_t unit) {
        const double ticks = n * double(unit);
        // 9.2e18 lies a little below 2^63, which keeps the cast below within range. The test is
        // written as a negation because each comparison with "not a number" is false.
        if (!(ticks < 9.2e18)) return Max();  // not a number included
        if (ticks < -9.2e18) return TimeSpan(INT64_MIN);
        // The cast drops the fraction, so half a tick is added away from zero first: 2.5 becomes 3
        // and -2.5 becomes -3.
        return TimeSpan(std::int64_t(ticks < 0 ? ticks - 0.5 : ticks + 0.5));
    }

    std::int64_t _ticks = 0;
};

enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A moment in UTC, in ticks of 100 ns since the first moment of year 1. The default is that moment, the "empty date".
class DateTime {
public:
    constexpr DateTime() = default;
    constexpr explicit DateTime(std::int64_t ticks) : _ticks(ticks) {}
    // Throws std::out_of_range for a day that no calendar has.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);

    static constexpr DateTime Min() { return DateTime(); }
    static constexpr DateTime Max() { return DateTime(3'155'378'975'999'999'999); }  // the last tick of year 9999
    // From year 1 to 1970 there are 719,162 days of 864,000,000,000 ticks.
    static constexpr DateTime UnixEpoch() { return DateTime(621'355'968'000'000'000); }
    static constexpr DateTime FromUnixMilliseconds(std::int64_t n) { return SinceUnixEpoch(n, TimeSpan::TicksPerMillisecond); }
    static constexpr DateTime FromUnixSeconds(std::int64_t n) { return SinceUnixEpoch(n, TimeSpan::TicksPerSecond); }
    // ISO 8601: "2024-02-29", "2024-02-29T10:00:00", with fraction, "Z" or an offset (taken off); without one it's UTC.
    static Maybe<DateTime> Parse(std::string_view text);
    // What the machine's own calendar says. The game asks Clock::UtcNow instead.
    static DateTime OfTheMachine();

    constexpr std::int64_t Ticks() const { return _ticks; }
    // Rounds down and not toward zero, so that moments before 1970 fall into the second they
    // belong to: one tick before the epoch is second -1, not 0.
    constexpr std::int64_t ToUnixSeconds() const { return FloorDivide(SinceEpoch(), TimeSpan::TicksPerSecond); }
    constexpr std::int64_t ToUnixMilliseconds() const { return FloorDivide(SinceEpoch(), TimeSpan::TicksPerMillisecond); }
    int Year() const;
    int Month() const;  // 1 to 12
    int Day() const;    // 1 to 31
    // The method hides the enum of the same name inside the class, hence the qualified return
    // type.
    Vandrel::DayOfWeek DayOfWeek() const;
    constexpr int Hour() const { return TimeOfDay().Hours(); }
    constexpr int Minute() const { return TimeOfDay().Minutes(); }
    constexpr int Second() const { return TimeOfDay().Seconds(); }
    constexpr int Millisecond() const { return TimeOfDay().Milliseconds(); }
    constexpr TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TimeSpan::TicksPerDay); }
    constexpr DateTime Date() const { return DateTime(_ticks - _ticks % TimeSpan::TicksPerDay); }  // its midnight
    DateTime AddMonths(int n) const;                                                               // the 31st becomes the last day of a shorter month
    // May be clamped twice, first as a length by FromDays and then as a moment by the sum.
    constexpr DateTime AddDays(double n) const { return *this + TimeSpan::FromDays(n); }
    constexpr DateTime AddHours(double n) const { return *this + TimeSpan::FromHours(n); }
    constexpr DateTime AddMinutes(double n) const { return *this + TimeSpan::FromMinutes(n); }
    constexpr DateTime AddSeconds(double n) const { return *this + TimeSpan::FromSeconds(n); }

    // "2024-02-29T10:00:00Z", with as many digits of a fraction as are needed.
    std::string ToIso() const;

    constexpr auto operator<=>(const DateTime&) const = default;
    // Sums stay within years 1 to 9999.
    friend constexpr DateTime operator+(DateTime a, TimeSpan b) { return Within(TimeSpan::Sum(a._ticks, b.Ticks())); }
    friend constexpr DateTime operator-(DateTime a, TimeSpan b) { return a + -b; }
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a._ticks - b._ticks); }
    constexpr DateTime& operator+=(TimeSpan b) { return *this = *this + b; }
    constexpr DateTime& operator-=(TimeSpan b) { return *this = *this - b; }

private:
    constexpr std::int64_t SinceEpoch() const { return _ticks - UnixEpoch()._ticks; }
    // For a positive b. -15 by 10 is -1 with remainder -5, and the negative remainder takes it
    // down to -2.
    static constexpr std::int64_t FloorDivide(std::int64_t a, std::int64_t b) { return a / b - (a % b < 0 ? 1 : 0); }
    static constexpr DateTime SinceUnixEpoch(std::int64_t n, std::int64_t unit) {
        std::int64_t ticks = 0;
        // The unit is positive, so the sign of n tells on which side the product left the range. A
        // product that fits may still lie outside the calendar, and the sum below clamps that.
        if (__builtin_mul_overflow(n, unit, &ticks)) return n < 0 ? Min() : Max();
        return UnixEpoch() + TimeSpan(ticks);
    }
    static constexpr DateTime Within(std::int64_t ticks) { return DateTime(ticks < 0 ? 0 : ticks > Max()._ticks ? Max()._ticks : ticks); }

    std::int64_t _ticks = 0;
};

}  // namespace Vandrel
