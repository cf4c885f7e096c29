#pragma once

#include "streams/subject.h"
#include "users/user.h"

namespace Vandrel::Users {

class IUserRepository {
public:
    virtual ~IUserRepository() = default;
    virtual Maybe<User> Get() = 0;
    virtual Maybe<User> GetPreviousUser() = 0;
    virtual void Put(const User& user) = 0;
    virtual void PutPreviousUser(const User& user) = 0;
    virtual std::string LastGuest() = 0;
};

struct CreateUserEvent {
    Users::User User;
};
struct AuthenticatingEvent {
    Maybe<Users::User> User;  // the session's user before the login
    std::string IdentityProvider, IdentityProviderId;
};
struct AuthenticationEvent {
    Users::User User;
    std::string IdentityProvider, IdentityProviderId;
};
struct LoggedInWithErrorsEvent {
    Users::User User;
    std::string IdentityProvider, IdentityProviderId;
    std::exception_ptr Exception;
};
struct AuthenticationException {
    std::string Message;
    Maybe<Users::User> User;
    std::string IdentityProvider, IdentityProviderId;
};
struct ReloggingEvent {
    Users::User User;
};
struct ReLoginEvent {
    Users::User User;
};
struct ReLoginException {
    std::string Message;
};
struct SharedSessionEvent {
    Users::User User;
    std::string ReferralGameId;
};

// Who plays now, and who played before. Its token goes with every request.
class SessionManager {
public:
    using BeforeLogout = std::function<Observable<Unit>(const User&)>;

    explicit SessionManager(std::shared_ptr<IUserRepository> repository);
    ~SessionManager();
    static std::shared_ptr<SessionManager> Default();

    Maybe<Users::User> User() const;
    std::string UserId() const;  // these three expect a current user
    std::string AccessToken() const;
    std::string RefreshToken() const;
    Maybe<Users::User> PreviousUser() const;
    // The made-up address of whoever last played here without an account, also if others came after; empty: nobody.
    std::string LastGuest() const;
    bool HasUser() const;
    bool HasPreviousUser() const;
    bool IsAuthenticated() const;
    bool IsNotAuthenticated() const { return !IsAuthenticated(); }
    Observable<Users::User> Resume() const;

    void SetNewUser(const Users::User& user);
    void SetExistingUser(const Users::User& user);
    void ReplaceUser(const Users::User& user);
    void LoggingIn(const std::string& provider, const std::string& providerId);
    void Login(const Users::User& user, const std::string& provider, const std::string& providerId);
    void LoggedInWithErrors(const Users::User& user, const std::string& provider, const std::string& providerId, std::exception_ptr error);
    void LoginError(std::exception_ptr error, const std::string& provider, const std::string& providerId);
    void ReLoggingIn(const Users::User& user);
    void ReLogin(const Users::User& user);
    void ReLoginError(std::exception_ptr error);
    Observable<Unit> LoggingOut();
    void Logout(const Users::User& newUser);
    void SetPreviousUser(const Users::User& user);
    void UpdateUser(const Users::User& updatedUser);
    void UpdateCredentials(const Credentials& credentials);
    void LinkError(std::exception_ptr error);
    void LogoutError(std::exception_ptr error);
    int AddOnBeforeLogoutCallback(BeforeLogout callback);  // its number, to remove it
    void RemoveOnBeforeLogoutCallback(int number);

    Observable<CreateUserEvent> OnUserCreated() const;
    Observable<SharedSessionEvent> OnCreateSharedUser() const;  // for games that adopt another one's session
    Observable<Unit> OnLoggingIn() const;
    Observable<Users::User> OnLogin() const;
    Observable<std::exception_ptr> OnLoginError() const;
    Observable<LoggedInWithErrorsEvent> OnLoggedInWithErrors() const;
    Observable<Users::User> OnBeforeLogout() const;
    Observable<Users::User> OnLogout() const;
    Observable<std::exception_ptr> OnLogoutError() const;
    Observable<std::exception_ptr> OnLinkError() const;
    Observable<AuthenticatingEvent> OnAuthenticating() const;
    Observable<AuthenticationEvent> OnAuthenticated() const;
    Observable<AuthenticationException> OnAuthenticationError() const;
    Observable<ReloggingEvent> OnReloggingIn() const;
    Observable<ReLoginEvent> OnReLogin() const;
    Observable<ReLoginException> OnReloginError() const;

private:
    struct Inside;
    std::unique_ptr<Inside> _inside;
};

}  // namespace Vandrel::Users
