/*
 * Converts between calendar dates, ticks and text. A DateTime counts ticks of 100 nanoseconds from
 * the first of January of year 1; DaysOf and DayOf translate between whole days and year, month
 * and day, and the date functions build on this pair. TicksOf checks nothing, so the constructor
 * and Parse ask Exists first. For a date that does not exist the constructor throws, while Parse
 * returns Nothing.
 */
#include "streams/time.h"

#include <chrono>
#include <cstdio>
#include <stdexcept>

namespace Vandrel {

namespace {

struct Day {
    int year = 1, month = 1, day = 1;
};

// Days since the first of January of year 1; years begin in March here, so that the leap day comes last.
std::int64_t DaysOf(int year, int month, int day) {
    // January and February are months 10 and 11 of the year before. (153 * m + 2) / 5 gives the
    // days before month m, as the five months from March have 153 days. For 2024-03-01, era 5 and
    // its year 24 give 730485 + 8760 + 6, the month adds 0, and minus 306 leaves 738945.
    const std::int64_t y = month <= 2 ? year - 1 : year;
    const std::int64_t era = y / 400, ofEra = y % 400;
    const std::int64_t ofYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    return era * 146097 + ofEra * 365 + ofEra / 4 - ofEra / 100 + ofYear - 306;
}

Day DayOf(std::int64_t days) {
    // Undoes the shift at the end of DaysOf. The days must not be negative, because the divisions
    // below cut towards zero.
    days += 306;
    const std::int64_t era = days / 146097, ofEra = days % 146097;
    // Takes out the leap days before dividing by 365. On the last day of an era 146096 - 100 + 4 -
    // 1 = 145999 gives year 399; without the last term it would be 400.
    const std::int64_t yearOfEra = (ofEra - ofEra / 1460 + ofEra / 36524 - ofEra / 146096) / 365;
    const std::int64_t ofYear = ofEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    const std::int64_t m = (5 * ofYear + 2) / 153;
    const int month = int(m < 10 ? m + 3 : m - 9);
    return {int(era * 400 + yearOfEra) + (month <= 2 ? 1 : 0), month, int(ofYear - (153 * m + 2) / 5) + 1};
}

int LengthOf(int year, int month) {
    const bool leap = year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
    return month == 2 ? (leap ? 29 : 28) : month == 4 || month == 6 || month == 9 || month == 11 ? 30 : 31;
}

bool Exists(int year, int month, int day, int hour, int minute, int second) {
    return year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 && day <= LengthOf(year, month) && hour >= 0 && hour < 24 &&
           minute >= 0 && minute < 60 && second >= 0 && second < 60;
}

std::int64_t TicksOf(int year, int month, int day, int hour, int minute, int second) {
    return DaysOf(year, month, day) * TimeSpan::TicksPerDay + TimeSpan(hour, minute, second).Ticks();
}

// As many digits as are needed, with the point.
std::string Fraction(std::int64_t ticks) {
    // Zero has to leave here, since the loop below counts on a digit other than 0 to stop it
    // before the point.
    if (ticks == 0) return "";
    char text[16];
    // Expects less than a second: 100000 ticks become ".0100000" and then ".01".
    std::snprintf(text, sizeof text, ".%07d", int(ticks));
    std::string fraction = text;
    while (fraction.back() == '0') fraction.pop_back();
    return fraction;
}

// A cursor over text that it doesn't own. A failed Take leaves the position alone, but a failed
// Digits may have passed some digits already, so the caller has to give up. With a count of one
// nothing is passed, which lets Parse use it as the condition of a loop.
class Reader {
public:
    explicit Reader(std::string_view text) : _text(text) {}
    bool Done() const { return _at == _text.size(); }
    bool Take(std::string_view any) {
        if (Done() || any.find(_text[_at]) == std::string_view::npos) return false;
        ++_at;
        return true;
    }
    bool Digits(int count, int& number) {
        number = 0;
        for (int i = 0; i < count; ++i, ++_at) {
            if (Done() || _text[_at] < '0' || _text[_at] > '9') return false;
            number = number * 10 + (_text[_at] - '0');
        }
        return true;
    }

private:
    std::string_view _text;
    std::size_t _at = 0;
};

}  // namespace

std::string TimeSpan::ToString() const {
    const bool negative = _ticks < 0;
    // Negated as an unsigned number, because the lowest 64-bit value has no positive counterpart.
    const std::uint64_t ticks = negative ? 0 - std::uint64_t(_ticks) : std::uint64_t(_ticks);
    const auto days = ticks / TicksPerDay;
    char text[64];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", int(ticks / TicksPerHour % 24), int(ticks / TicksPerMinute % 60),
                  int(ticks / TicksPerSecond % 60));
    return (negative ? "-" : "") + (days ? std::to_string(days) + "." : "") + text + Fraction(std::int64_t(ticks % TicksPerSecond));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond) {
    if (!Exists(year, month, day, hour, minute, second) || millisecond < 0 || millisecond > 999) {
        throw std::out_of_range("there is no such date or time");
    }
    _ticks = TicksOf(year, month, day, hour, minute, second) + millisecond * TimeSpan::TicksPerMillisecond;
}

Maybe<DateTime> DateTime::Parse(std::string_view text) {
    Reader read(text);
    int year, month, day, hour = 0, minute = 0, second = 0;
    std::int64_t fraction = 0, offset = 0;
    if (!read.Digits(4, year) || !read.Take("-") || !read.Digits(2, month) || !read.Take("-") || !read.Digits(2, day)) {
        return Nothing;
    }
    if (read.Take("Tt ")) {
        if (!read.Digits(2, hour) || !read.Take(":") || !read.Digits(2, minute)) return Nothing;
        if (read.Take(":") && !read.Digits(2, second)) return Nothing;
        if (read.Take(".,")) {
            int digit;
            if (!read.Digits(1, digit)) return Nothing;
            // The first digit is worth 1,000,000 ticks, so ".5" makes 5,000,000, and the seventh
            // is worth 1. After that the unit is 0: further digits are read but add nothing.
            std::int64_t unit = TimeSpan::TicksPerSecond / 10;
            do {
                fraction += digit * unit;
                unit /= 10;
            } while (read.Digits(1, digit));
        }
        const bool west = read.Take("-");
        if (west || read.Take("+")) {
            int hours, minutes = 0;
            if (!read.Digits(2, hours)) return Nothing;
            // Takes "+01:00", "+0100" and "+01"; after a colon the minutes are required.
            if ((read.Take(":") || !read.Done()) && !read.Digits(2, minutes)) return Nothing;
            if (hours > 14 || minutes > 59) return Nothing;
            offset = TimeSpan(hours, minutes, 0).Ticks() * (west ? -1 : 1);
        } else {
            // The result doesn't matter, since a time without a zone is read as UTC as well.
            read.Take("Zz");
        }
    }
    if (!read.Done() || !Exists(year, month, day, hour, minute, second)) return Nothing;
    // Local time is UTC plus the offset, so the offset is subtracted. That can lead out of the
    // years 1 to 9999, hence Within.
    return Within(TicksOf(year, month, day, hour, minute, second) + fraction - offset);
}

DateTime DateTime::OfTheMachine() {
    const auto since = std::chrono::system_clock::now().time_since_epoch();
    return UnixEpoch() + TimeSpan(std::chrono::duration_cast<std::chrono::nanoseconds>(since).count() / 100);
}

int DateTime::Year() const { return DayOf(_ticks / TimeSpan::TicksPerDay).year; }
int DateTime::Month() const { return DayOf(_ticks / TimeSpan::TicksPerDay).month; }
int DateTime::Day() const { return DayOf(_ticks / TimeSpan::TicksPerDay).day; }
Vandrel::DayOfWeek DateTime::DayOfWeek() const {
    return Vandrel::DayOfWeek((_ticks / TimeSpan::TicksPerDay + 1) % 7);  // year 1 began on a Monday
}

DateTime DateTime::AddMonths(int n) const {
    const auto [year, month, day] = DayOf(_ticks / TimeSpan::TicksPerDay);
    // January of year 1 is 12 here and December of 9999 is 119999; 64 bits keep a large n from
    // overflowing. 2024-01-31 plus one month is 24289, which is February 2024, and the day is
    // lowered to 29.
    const std::int64_t months = year * std::int64_t(12) + month - 1 + n;
    if (months < 12) return Min();
    if (months >= 120000) return Max();
    const int newYear = int(months / 12), newMonth = int(months % 12) + 1;
    return DateTime(TicksOf(newYear, newMonth, std::min(day, LengthOf(newYear, newMonth)), 0, 0, 0)) + TimeOfDay();
}

std::string DateTime::ToIso() const {
    // Converts once for all three parts; Year(), Month() and Day() would each do it again.
    const auto [year, month, day] = DayOf(_ticks / TimeSpan::TicksPerDay);
    char text[80];
    std::snprintf(text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02d", year, month, day, Hour(), Minute(), Second());
    return text + Fraction(_ticks % TimeSpan::TicksPerSecond) + "Z";
}

}  // namespace Vandrel
