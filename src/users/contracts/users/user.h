#pragma once

#include "streams/maybe.h"
#include "streams/time.h"

namespace Vandrel::Users {

struct IdentityProviders {
    static constexpr const char* Email = "email";
    static constexpr const char* Facebook = "facebook";
    static constexpr const char* Application = "application";
    static constexpr const char* RecentInteractions = "opponents";
    static constexpr const char* Apple = "apple";
    static constexpr const char* Vandrel = "vandrel";
    static constexpr const char* Google = "google";
};

struct Identity {
    std::string Id, Provider;
    bool operator==(const Identity&) const = default;
};

// The tokens of a session; neither is ever empty.
class Credentials {
public:
    Credentials(std::string accessToken, std::string refreshToken);  // throws InvalidTokenException
    std::string AccessToken, RefreshToken;
    bool operator==(const Credentials&) const = default;
};

struct Profile {
    Maybe<std::string> Name, BirthDate, PictureUrl, Gender, Country;
    bool operator==(const Profile&) const = default;
};

// The platform account of the player. Without identities it is a guest.
struct User {
    std::string Id;
    Users::Credentials Credentials;
    Users::Profile Profile;
    bool IsNew = false;
    std::vector<Identity> Identities;
    DateTime CreatedDate;
    bool IsNewVandrelId = false;
    bool operator==(const User&) const = default;

    static User NewGuest(const std::string& id, const std::string& accessToken, const std::string& refreshToken);
    static User ToBeLoggedUser(const std::string& id);
    bool IsAuthenticated() const { return !Identities.empty(); }
    bool HasIdentityWithProvider(const std::string& provider) const;
    Maybe<Identity> GetIdentityFor(const std::string& provider) const;
    User WithCredentials(const Users::Credentials& credentials) const;
};

class InvalidTokenException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
class NotSameUserException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}  // namespace Vandrel::Users
