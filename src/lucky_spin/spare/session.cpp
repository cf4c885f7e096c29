#include "spare/session.h"

#include "backend/player_prefs.h"

namespace Vandrel::LuckySpin {

namespace {
constexpr const char* key = "session";
}

std::string UrlParser::Parse(const std::string& url) {
    std::string plain;
    for (const char c : url)
        if (c != '/' || !plain.ends_with('/')) plain += c;
    for (std::size_t at = 0; (at = plain.find(":/", at)) != std::string::npos; at += 3) plain.insert(at + 1, "/");
    return plain;
}

bool SessionStore::HasSession() const { return _kept->HasKey(key); }
std::string SessionStore::GetSession() const { return _kept->GetString(key, ""); }
void SessionStore::SaveSession(const std::string& session) { _kept->Set(key, session); }

Maybe<std::string> SessionStore::GetCookie() const {
    const std::string session = GetSession();
    const std::size_t at = session.find('=');
    if (at == std::string::npos || session.find('=', at + 1) != std::string::npos) return Nothing;
    return session.substr(at + 1);
}

LoginError LoginError::HandleError(const std::exception& error) {
    const auto* known = dynamic_cast<const LoginError*>(&error);
    return known ? *known : LoginError(LoginErrorReason::UnhandledError);
}

}  // namespace Vandrel::LuckySpin
