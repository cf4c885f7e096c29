#include "texts/timer.h"

#include "streams/scheduler.h"
#include "texts/translator.h"

namespace Vandrel::Timing {

namespace {

std::string Digits(int number, std::size_t atLeast) {
    std::string text = std::to_string(number);
    return text.size() < atLeast ? std::string(atLeast - text.size(), '0') + text : text;
}

}  // namespace

Observable<TimeSpan> StartCount(TimeSpan time, bool countdown) {
    return Observable<TimeSpan>::Defer([time, countdown] {
        const TimeSpan start = Clock::Now();
        const std::int64_t total = std::abs(time.Ticks()) / TimeSpan::TicksPerSecond;
        return Timer(TimeSpan::Zero(), TimeSpan::FromSeconds(1))
            .Select([start] { return (Clock::Now() - start).Ticks() / TimeSpan::TicksPerSecond; })
            .TakeWhile([total](std::int64_t passed) { return passed < total; })
            .Select([total, countdown](std::int64_t passed) { return TimeSpan::FromSeconds(double(countdown ? total - passed : passed)); });
    });
}

std::string StringTimeFormatter::Format(TimeSpan time, const std::string& daysTranslationKey) {
    if (time.Days() < 1) return FormatToHoursMinutesAndSeconds(time);
    return std::to_string(time.Days()) + " " + GetTranslationForDays(time.Days(), daysTranslationKey);
}
std::string StringTimeFormatter::Format(DateTime time, const std::string& daysTranslationKey) {
    return Format(TimeSpan(time.Ticks() % TimeSpan::TicksPerDay), daysTranslationKey);
}
std::string StringTimeFormatter::FormatToHoursMinutesAndSeconds(TimeSpan time, bool hideHoursIfZero) {
    return FormatWith(time.Hours() < 1 && hideHoursIfZero ? "mm:ss" : "hh:mm:ss", time);
}
std::string StringTimeFormatter::FormatWith(const std::string& pattern, TimeSpan time) {
    std::string text;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const char letter = pattern[i];
        const auto part = [&]() -> Maybe<int> {
            switch (letter) {
                case 'd': return time.Days();
                case 'h': return time.Hours();
                case 'm': return time.Minutes();
                case 's': return time.Seconds();
                default: return Nothing;
            }
        }();
        if (!part) {
            if (letter != '\\') text += letter;
            else if (++i < pattern.size()) text += pattern[i];
            continue;
        }
        const std::size_t end = std::min(pattern.find_first_not_of(letter, i), pattern.size());
        text += Digits(*part, end - i);
        i = end - 1;
    }
    return text;
}
std::string StringTimeFormatter::GetTranslationForDays(int days, const std::string& translationKey) {
    return Translation::TranslatorProvider::GetTranslator()->TranslateSingularOrPlural(translationKey, days);
}

}  // namespace Vandrel::Timing
