#pragma once

#include "backend/web_client.h"
#include "users/user.h"

namespace Vandrel::Users {

struct LoginRequest {
    std::string UserId;  // the guest who logs in
    std::string Provider, ProviderUserId;
    JsonObject Credentials;                 // what this provider needs
    JsonObject UserMetadata;                // none: an empty object is sent
    std::string Language;                   // empty: isn't sent
    Maybe<Users::Credentials> Unification;  // of an account that the server shall merge with this one
};

// The platform's requests about accounts. They change nothing on this side.
class AccountsApi {
public:
    AccountsApi(std::string apiUrl, std::string gameId, std::shared_ptr<IWebClient> webClient)
        : _apiUrl(std::move(apiUrl)), _gameId(std::move(gameId)), _webClient(std::move(webClient)) {}

    Observable<User> CreateAccount(const std::string& customUserId = "") const;  // a guest; empty: the server chooses the id
    Observable<bool> AccountExists(const std::string& userId) const;
    Observable<User> Login(const LoginRequest& request) const;  // UnauthorizedException, InvalidUserException
    Observable<Credentials> RefreshTokens(const std::string& userId, const std::string& refreshToken) const;
    Observable<std::string> UserIdOf(const std::string& provider, const std::string& providerUserId) const;  // IdentityNotFoundException
    Observable<std::string> ResetPassword(const std::string& email, const std::string& language) const;      // the letter's folder; empty: mailed
    Observable<Unit> ChangePassword(const std::string& email, const std::string& newPassword) const;
    // CannotLinkIdentityException, IdentityAlreadyExists
    Observable<User> Link(const std::string& userId, const std::string& provider, const std::string& providerUserId, const JsonObject& credentials,
                          const JsonObject& userMetadata) const;
    Observable<User> Unlink(const std::string& userId, const std::string& provider, const std::string& providerUserId) const;

private:
    HttpWebRequest::Ptr Post(const std::string& path) const;
    HttpWebRequest::Ptr Get(const std::string& path) const;

    std::string _apiUrl, _gameId;
    std::shared_ptr<IWebClient> _webClient;
};

}  // namespace Vandrel::Users
