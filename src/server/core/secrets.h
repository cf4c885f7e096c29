#pragma once

#include "core/database.h"

namespace Vandrel::Server {

std::string RandomToken();  // 256 bits, of letters, digits, "-" and "_"

// Salted, with a key-derivation function.
std::string HashPassword(std::string_view password);
bool PasswordMatches(std::string_view password, const std::string& hash);

enum class TokenKind { Access = 0, Refresh = 1 };

// Bearer tokens, issued in pairs: first the access token, then the one that refreshes it. Only their hashes are stored. A player's newest ones stay valid, so that a client whose answer got lost
// can go on with what it has.
class Tokens {
public:
    static const char* const Tables;

    static std::string Issue(Database& database, const std::string& user, TokenKind kind);
    static std::string OwnerOf(Database& database, const std::string& token, TokenKind kind);  // empty when it isn't valid
    // Ends the player's sessions but the one with this access token.
    static void RevokeOthers(Database& database, const std::string& user, const std::string& accessToken);
};

}  // namespace Vandrel::Server
