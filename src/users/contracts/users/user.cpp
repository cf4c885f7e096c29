#include "users/user.h"

#include "engine/application.h"

namespace Vandrel::Users {

Credentials::Credentials(std::string accessToken, std::string refreshToken)
    : AccessToken(std::move(accessToken)), RefreshToken(std::move(refreshToken)) {
    if (AccessToken.empty() || RefreshToken.empty()) throw InvalidTokenException("Token values cannot be null or empty");
}

User User::NewGuest(const std::string& id, const std::string& accessToken, const std::string& refreshToken) {
    return {id, Users::Credentials(accessToken, refreshToken)};
}

User User::ToBeLoggedUser(const std::string& id) { return NewGuest(id, Random::Guid(), Random::Guid()); }

bool User::HasIdentityWithProvider(const std::string& provider) const { return GetIdentityFor(provider).HasValue(); }

Maybe<Identity> User::GetIdentityFor(const std::string& provider) const {
    for (const Identity& identity : Identities)
        if (identity.Provider == provider) return identity;
    return Nothing;
}

User User::WithCredentials(const Users::Credentials& credentials) const { return {Id, credentials, Profile, IsNew, Identities}; }

}  // namespace Vandrel::Users
