#include "spare/native_bridge.h"

#include <charconv>

#include "json/value.h"

namespace Vandrel::Ads {
namespace {

std::vector<std::uint16_t> Utf16(const std::string& text) {
    std::vector<std::uint16_t> units;
    for (std::size_t i = 0; i < text.size();) {
        const unsigned char first = text[i++];
        const int more = first < 0xC0 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
        std::uint32_t letter = more == 0 ? first : first & (0x3F >> more);
        for (int k = 0; k < more && i < text.size(); ++k) letter = letter << 6 | (text[i++] & 0x3F);
        if (letter >= 0x10000) {
            units.push_back(static_cast<std::uint16_t>(0xD7C0 + (letter >> 10)));
            letter = 0xDC00 + (letter & 0x3FF);
        }
        units.push_back(static_cast<std::uint16_t>(letter));
    }
    return units;
}

std::string Trimmed(const std::string& text) {
    const std::size_t from = text.find_first_not_of(" \t\r\n");
    return from == std::string::npos ? "" : text.substr(from, text.find_last_not_of(" \t\r\n") - from + 1);
}

bool IsNumber(std::string text) {
    text = Trimmed(text);
    if (text.starts_with('+')) text.erase(0, 1);
    std::int64_t number = 0;
    const auto end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    return !text.empty() && read.ec == std::errc() && read.ptr == end;
}

// "{0x00112233,0x4455,0x6677,{0x88,0x99,0xaa,0xbb,0xcc,0xdd,0xee,0xff}}" as 32 digits; anything else as it is.
std::string WithoutPrefixes(const std::string& text) {
    std::string bare, digits;
    for (const char c : text)
        if (c != ' ') bare += c;
    if (!bare.starts_with("{0x") && !bare.starts_with("{0X")) return text;
    std::size_t at = 1;
    for (const std::size_t width : {8, 4, 4, 2, 2, 2, 2, 2, 2, 2, 2}) {
        if (bare[at] == '{') ++at;
        const std::size_t end = bare.find_first_of(",}", at);
        if (end == std::string::npos || end - at < 3 || end - at > width + 2 || bare[at] != '0' || (bare[at + 1] | 0x20) != 'x') return text;
        digits += std::string(width + 2 - (end - at), '0') + bare.substr(at + 2, end - at - 2);
        at = end + 1;
    }
    return bare.substr(at - 1) == "}}" ? digits : text;
}

// 32 digits, or 8-4-4-4-12, perhaps in braces or parentheses, or in groups with 0x: its two halves.
bool ReadUuid(std::string text, std::uint64_t (&halves)[2]) {
    text = WithoutPrefixes(Trimmed(text));
    if (text.size() > 2 && ((text.front() == '{' && text.back() == '}') || (text.front() == '(' && text.back() == ')')))
        text = text.substr(1, text.size() - 2);
    if (text.size() == 36) {
        for (const int at : {23, 18, 13, 8}) {
            if (text[at] != '-') return false;
            text.erase(at, 1);
        }
    }
    if (text.size() != 32) return false;
    for (int i = 0; i < 2; ++i) {
        const char* from = text.data() + 16 * i;
        const auto read = std::from_chars(from, from + 16, halves[i], 16);
        if (read.ec != std::errc() || read.ptr != from + 16) return false;
    }
    return true;
}

}  // namespace

std::int32_t TextHash(const std::string& text) {
    std::uint32_t sums[2] = {5381, 5381};
    int turn = 0;
    for (const std::uint16_t unit : Utf16(text)) {
        if (unit == 0) break;
        sums[turn] = sums[turn] * 33 ^ unit;
        turn = 1 - turn;
    }
    return static_cast<std::int32_t>(sums[0] + sums[1] * 1566083941u);
}

std::string DeviceUserId(const std::string& deviceId) {
    const std::string hash = std::to_string(TextHash(deviceId));
    return hash.starts_with('-') && hash != "-2147483648" ? hash.substr(1) : hash;
}

std::string NormalizedUserId(const std::string& userId, const std::string& deviceId) {
    if (userId.empty()) return std::to_string(TextHash(deviceId));
    if (IsNumber(userId)) return userId;
    std::uint64_t halves[2];
    if (!ReadUuid(userId, halves)) return std::to_string(TextHash(userId));
    const std::string number = std::to_string(static_cast<std::int64_t>(halves[0] ^ halves[1]));
    return number.starts_with('-') && number != "-9223372036854775808" ? number.substr(1) : number;
}

EventParameters ParseProperties(const std::string& json) try {
    EventParameters properties;
    for (const JsonMember& member : JsonValue::Parse(json).Members()) properties[member.key] = member.value;
    return properties;
} catch (const JsonError&) {
    return {};
}

std::vector<std::string> ParseToggles(const std::string& json) try {
    std::vector<std::string> toggles;
    for (const JsonValue& toggle : JsonValue::Parse(json).Items()) toggles.push_back(toggle.AsString());
    return toggles;
} catch (const JsonError&) {
    return {};
}

}  // namespace Vandrel::Ads
