#include "platform/users_service.h"

namespace Vandrel::Users {
namespace {

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsLetterOrDigit(char c) { return IsLetter(c) || (c >= '0' && c <= '9'); }

// Where the part before the at sign ends; npos if it is none.
std::size_t EndOfLocalPart(const std::string& email) {
    std::size_t i = 0;
    if (email.starts_with('"')) {
        for (i = 1; i < email.size() && email[i] != '"'; ++i) {
            if (email[i] == '\r') return std::string::npos;
            if (email[i] == '\\' && (++i == email.size() || !std::strchr("\"\r\\", email[i]))) return std::string::npos;
        }
        return i + 1;
    }
    for (; i < email.size() && email[i] != '@'; ++i) {
        const char c = email[i];
        if (c == '.' ? i == 0 || email[i - 1] == '.' : !IsLetterOrDigit(c) && !std::strchr("-!#$%&'*+/=?^_`{|}~", c)) return std::string::npos;
    }
    return i == 0 || email[i - 1] == '.' ? std::string::npos : i;
}

bool IsTopLevel(std::string_view text) {
    return text.size() > 1 && IsLetter(text.front()) && IsLetter(text.back()) &&
           std::all_of(text.begin(), text.end(), [](char c) { return IsLetter(c) || c == '.'; });
}
bool IsHost(std::string_view text) {
    return text.size() > 1 && IsLetterOrDigit(text.front()) && IsLetterOrDigit(text.back()) &&
           std::all_of(text.begin(), text.end(), [](char c) { return IsLetterOrDigit(c) || c == '.' || c == '-' || c == '_' || (c & 0x80); });
}

}  // namespace

bool IsValidEmail(const std::string& email) {
    const std::size_t at = EndOfLocalPart(email);
    if (at >= email.size() || email[at] != '@') return false;
    const std::string_view domain = std::string_view(email).substr(at + 1);
    for (std::size_t dot = domain.find('.'); dot != domain.npos; dot = domain.find('.', dot + 1))
        if (IsHost(domain.substr(0, dot)) && IsTopLevel(domain.substr(dot + 1))) return true;
    return false;
}

}  // namespace Vandrel::Users
