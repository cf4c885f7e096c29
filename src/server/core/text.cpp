#include "core/text.h"

#include <chrono>

namespace Vandrel::Server {

namespace {
constexpr std::int64_t TicksFrom1To1970 = 621'355'968'000'000'000;
}

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return lower;
}

std::int64_t UnixMilliseconds(std::int64_t ticks) { return (ticks - TicksFrom1To1970) / 10'000; }

std::string DateText(std::int64_t ticks) {
    using namespace std::chrono;
    const seconds total{UnixMilliseconds(ticks) / 1000};
    const sys_days day = floor<days>(sys_seconds(total));
    const year_month_day date(day);
    const hh_mm_ss time(sys_seconds(total) - day);
    char text[40];
    std::snprintf(text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02dZ", int(date.year()), unsigned(date.month()), unsigned(date.day()),
                  int(time.hours().count()), int(time.minutes().count()), int(time.seconds().count()));
    return text;
}

std::string Replaced(std::string text, std::string_view what, std::string_view with) {
    for (auto at = text.find(what); at != text.npos; at = text.find(what, at + with.size())) text.replace(at, what.size(), with);
    return text;
}

std::string InLanguage(const JsonValue& text, const std::string& language) { return text.String(text.Has(language) ? language : "en"); }

}  // namespace Vandrel::Server
