#include "economy/amount_text.h"

#include "texts/timer.h"
#include "texts/translator.h"

namespace Vandrel::Economy {

std::string AmountText(std::int64_t amount) {
    std::string text = std::to_string(amount);
    const std::string language = Translation::TranslatorProvider::GetCurrentLanguage();
    const char separator = language == "fr" ? ' ' : language == "en" || language.empty() ? ',' : '.';
    for (int at = static_cast<int>(text.size()) - 3; at > (amount < 0 ? 1 : 0); at -= 3) text.insert(text.begin() + at, separator);
    return text;
}

std::string MoneyText(std::int64_t cents) {
    const std::string language = Translation::TranslatorProvider::GetCurrentLanguage();
    const bool isEnglish = language == "en" || language.empty();
    std::string text = AmountText(cents / 100);
    if (const std::int64_t rest = cents % 100; rest > 0) text += (isEnglish ? "." : ",") + std::string(rest < 10 ? "0" : "") + std::to_string(rest);
    // Where "$" alone is another money for many, it's called by its whole name. The blank doesn't break.
    if (isEnglish) return "$" + text;
    if (language == "pt") return "US$\u00A0" + text;
    return text + (language == "es" ? "\u00A0US$" : "\u00A0$");
}

std::string QuantityText(const std::string& resource, std::int64_t amount, const char* times) {
    if (resource != "noAds") return times + AmountText(amount);
    const TimeSpan time = TimeSpan::FromSeconds(double(amount));
    if (time.Days() > 0) return Timing::StringTimeFormatter::Format(time, "TID_Timer");
    return amount % 3600 == 0 ? std::to_string(amount / 3600) + "\u00A0h" : std::to_string(amount / 60) + "\u00A0min";
}

}  // namespace Vandrel::Economy
