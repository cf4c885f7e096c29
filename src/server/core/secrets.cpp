/*
 * Makes and checks the secrets of players: random tokens and salted password hashes. Passwords go
 * through scrypt, which is slow on purpose, and tokens through one SHA-256. The tokens table holds
 * only hashes, so a token is looked up by hashing it again and can't be read back after Issue has
 * returned it. Its rising numbers tell which tokens are newest and which were issued one after the
 * other.
 */
#include "core/secrets.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

namespace Vandrel::Server {

namespace {

constexpr int SaltSize = 16;
constexpr int KeySize = 32;

std::string RandomBytes(int count) {
    std::string bytes(count, '\0');
    // On failure the string still holds zeros, so it must not be returned.
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), count) != 1) throw std::runtime_error("no random numbers");
    return bytes;
}

std::string Hex(std::string_view bytes) {
    static const char digits[] = "0123456789abcdef";
    std::string text;
    for (unsigned char byte : bytes) {
        // The high half comes first: 0xAF gives "af".
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

// The salt is used as its hex text, not as the bytes behind it, both for hashing and for checking.
// The cost numbers aren't stored with the hash, so changing them would make every password already
// stored fail. They need 128 * 8 * 16384 bytes, 16 MB, which must stay below the limit of 64 MB.
std::string Derive(std::string_view password, std::string_view salt) {
    std::string key(KeySize, '\0');
    // 16 MB and some 40 ms a try: enough to make guessing dear, little enough for the machine that also draws the game.
    if (EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()), salt.size(), 16384, 8, 1, 64 << 20,
                       reinterpret_cast<unsigned char*>(key.data()), key.size()) != 1) {
        throw std::runtime_error("the password could not be hashed");
    }
    return Hex(key);
}

// Tokens are random and long, so a plain hash is enough to make a stolen database useless.
std::string HashToken(std::string_view token) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    EVP_Digest(token.data(), token.size(), digest, &size, EVP_sha256(), nullptr);
    return Hex({reinterpret_cast<const char*>(digest), size});
}

}  // namespace

std::string RandomToken() {
    static const char letters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
    std::string token;
    // 256 is a multiple of the 64 letters, so each is equally likely. 43 letters of 6 bits make
    // 258 bits.
    for (unsigned char byte : RandomBytes(43)) token += letters[byte & 63];
    return token;
}

std::string HashPassword(std::string_view password) {
    std::string salt = Hex(RandomBytes(SaltSize));
    return salt + "$" + Derive(password, salt);
}

bool PasswordMatches(std::string_view password, const std::string& hash) {
    auto end = hash.find('$');
    if (end == hash.npos) return false;
    std::string expected = hash.substr(end + 1);
    std::string actual = Derive(password, std::string_view(hash).substr(0, end));
    // The sizes are compared first because CRYPTO_memcmp reads the same length from both. It takes
    // equally long wherever they differ, so the time tells nothing about the hash.
    return actual.size() == expected.size() && CRYPTO_memcmp(actual.data(), expected.data(), actual.size()) == 0;
}

const char* const Tokens::Tables = R"(
    CREATE TABLE IF NOT EXISTS tokens (
        number INTEGER PRIMARY KEY AUTOINCREMENT, hash TEXT NOT NULL UNIQUE, user TEXT NOT NULL, kind INTEGER NOT NULL);
    CREATE INDEX IF NOT EXISTS tokens_of_user ON tokens (user, kind);
)";

std::string Tokens::Issue(Database& database, const std::string& user, TokenKind kind) {
    constexpr int kept = 8;
    std::string token = RandomToken();
    database.Run("INSERT INTO tokens (hash, user, kind) VALUES (?, ?, ?)", HashToken(token), user, static_cast<int>(kind));
    // Runs after the insert, so the new token is among the 8 kept and a ninth of its kind pushes
    // out the oldest.
    database.Run(
        "DELETE FROM tokens WHERE user = ?1 AND kind = ?2 AND number NOT IN "
        "(SELECT number FROM tokens WHERE user = ?1 AND kind = ?2 ORDER BY number DESC LIMIT ?3)",
        user, static_cast<int>(kind), kept);
    return token;
}

std::string Tokens::OwnerOf(Database& database, const std::string& token, TokenKind kind) {
    if (token.empty()) return "";
    // The kind is part of the search, so a token of one kind isn't accepted as another.
    auto row = database.Row("SELECT user FROM tokens WHERE hash = ? AND kind = ?", HashToken(token), static_cast<int>(kind));
    return row ? row->Text(0) : "";
}

void Tokens::RevokeOthers(Database& database, const std::string& user, const std::string& accessToken) {
    // Keeps the given token and the one numbered right after it: for 41, 41 and 42 stay while 40
    // and 43 go. A partner token must therefore be issued directly after the access token. When
    // the hash isn't found, the difference is NULL and nothing is deleted.
    database.Run("DELETE FROM tokens WHERE user = ?1 AND number - (SELECT number FROM tokens WHERE hash = ?2) NOT IN (0, 1)", user,
                 HashToken(accessToken));
}

}  // namespace Vandrel::Server
