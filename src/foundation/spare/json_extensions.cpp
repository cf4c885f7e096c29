/*
 * Reads time spans, characters and addresses from JSON strings and looks for a text in an array.
 * The getters take their string through TextAt; a malformed span or character raises the same
 * exception as a value of another kind.
 */
#include "spare/json_extensions.h"

#include "foundation/numbers.h"
#include "foundation/text.h"

namespace Vandrel {
namespace {

std::string TextAt(const JsonObject& object, const std::string& key) {
    // GetString goes first so that its own errors for the key come before the check of the kind.
    const std::string text = object.GetString(key);
    if (!object.Node().At(key).IsString()) throw InvalidObjectTypeException(key);
    return text;
}

Maybe<TimeSpan> ParseTimeSpan(std::string_view text) {
    const bool negative = text.starts_with('-');
    std::vector<std::string> parts = Split(text.substr(negative), ':');
    if (parts.size() != 3) return Nothing;
    double days = 0;
    // Only the first part is searched, so the point in the seconds isn't taken for the one after
    // the days. From "1.02" it takes 1 day and leaves "02" as the hours.
    if (const std::size_t point = parts[0].find('.'); point != std::string::npos) {
        const Maybe<int> whole = ParseInt(parts[0].substr(0, point));
        if (!whole) return Nothing;
        days = *whole;
        parts[0].erase(0, point + 1);
    }
    const Maybe<int> hours = ParseInt(parts[0]), minutes = ParseInt(parts[1]);
    const Maybe<double> seconds = ParseDouble(parts[2]);
    // Longer spans need the days: "25:00:00" is refused, "1.01:00:00" is read.
    if (!hours || !minutes || !seconds || *hours < 0 || *hours > 23 || *minutes < 0 || *minutes > 59 || *seconds < 0 || *seconds >= 60)
        return Nothing;
    const TimeSpan span = TimeSpan::FromDays(days) + TimeSpan(*hours, *minutes, 0) + TimeSpan::FromSeconds(*seconds);
    // The sign covers the whole span: "-1.02:00:00" is minus 26 hours.
    return negative ? TimeSpan() - span : span;
}

}  // namespace

TimeSpan GetTimeSpan(const JsonObject& object, const std::string& key) {
    const Maybe<TimeSpan> span = ParseTimeSpan(TextAt(object, key));
    if (!span) throw InvalidObjectTypeException(key);
    return *span;
}

char32_t GetChar(const JsonObject& object, const std::string& key) {
    const std::u32string letters = ToLetters(TextAt(object, key));
    if (letters.size() != 1) throw InvalidObjectTypeException(key);
    return letters.front();
}

std::string GetUri(const JsonObject& object, const std::string& key) { return TextAt(object, key); }

bool Contains(const JsonArray& array, const std::string& text) {
    const std::vector<std::string> texts = array.Strings();
    return std::find(texts.begin(), texts.end(), text) != texts.end();
}

}  // namespace Vandrel
