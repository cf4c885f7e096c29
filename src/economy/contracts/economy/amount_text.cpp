#include "economy/amount_text.h"

#include "localisation_audio_ui/translator.h"

namespace Vandrel::Economy {

std::string AmountText(std::int64_t amount) {
    std::string text = std::to_string(amount);
    const std::string language = Translation::TranslatorProvider::GetCurrentLanguage();
    const char separator = language == "fr" ? ' ' : language == "en" || language.empty() ? ',' : '.';
    for (int at = static_cast<int>(text.size()) - 3; at > (amount < 0 ? 1 : 0); at -= 3) text.insert(text.begin() + at, separator);
    return text;
}

}  // namespace Vandrel::Economy
