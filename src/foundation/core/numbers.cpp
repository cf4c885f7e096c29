#include "foundation/numbers.h"

#include <charconv>

namespace Vandrel {
namespace {

template <class T>
Maybe<T> Parse(std::string_view text) {
    text = Trimmed(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || text.empty()) return Nothing;
    return value;
}

}  // namespace

Maybe<int> ParseInt(std::string_view text) { return Parse<int>(text); }
Maybe<std::int64_t> ParseLong(std::string_view text) { return Parse<std::int64_t>(text); }
Maybe<double> ParseDouble(std::string_view text) { return Parse<double>(text); }

Maybe<bool> ParseBool(std::string_view text) {
    const std::string lowered = Lowered(Trimmed(text));
    if (lowered == "true") return true;
    if (lowered == "false") return false;
    return Nothing;
}

std::string Lowered(std::string_view text) {
    std::string lowered(text);
    for (char& c : lowered)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    return lowered;
}

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const std::size_t from = text.find_first_not_of(blanks);
    if (from == std::string_view::npos) return {};
    return text.substr(from, text.find_last_not_of(blanks) - from + 1);
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    for (;;) {
        const std::size_t end = text.find(separator);
        pieces.emplace_back(text.substr(0, end));
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

std::string ReplacedAll(std::string text, std::string_view what, std::string_view by) {
    if (what.empty()) return text;
    for (std::size_t at = text.find(what); at != std::string::npos; at = text.find(what, at + by.size())) text.replace(at, what.size(), by);
    return text;
}

}  // namespace Vandrel
