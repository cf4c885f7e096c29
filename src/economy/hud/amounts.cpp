#include "hud/amounts.h"

#include "localisation_audio_ui/timer.h"
#include "localisation_audio_ui/translator.h"
#include "streams/scheduler.h"

namespace Vandrel::Economy {
namespace {

std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

}  // namespace

std::string AmountText(std::int64_t amount) {
    std::string text = std::to_string(amount);
    const std::string language = Translation::TranslatorProvider::GetCurrentLanguage();
    const char separator = language == "fr" ? ' ' : language == "en" || language.empty() ? ',' : '.';
    for (int at = static_cast<int>(text.size()) - 3; at > (amount < 0 ? 1 : 0); at -= 3) text.insert(text.begin() + at, separator);
    return text;
}

std::string MinutesText(int seconds) { return TwoDigits(seconds / 60) + ":" + TwoDigits(seconds % 60); }

Observable<int> SecondsUntil(DateTime when) {
    return Observable<int>::Defer([when] {
        const double left = std::ceil((when - Clock::UtcNow()).TotalSeconds());
        if (left <= 0) return Observable<int>::Empty();
        return Timing::StartCount(TimeSpan::FromSeconds(left), true).Select([](TimeSpan now) { return static_cast<int>(now.TotalSeconds()); });
    });
}

}  // namespace Vandrel::Economy
