#include "users/session_manager.h"

#include "backend/settings.h"
#include "session/user_repository.h"

namespace Vandrel::Users {

struct SessionManager::Inside {
    std::shared_ptr<IUserRepository> repository;
    std::vector<std::pair<int, BeforeLogout>> beforeLogout;
    int lastNumber = 0;

    Subject<CreateUserEvent> userCreated;
    Subject<SharedSessionEvent> createSharedUser;
    Subject<Unit> loggingIn;
    Subject<Users::User> login;
    Subject<std::exception_ptr> loginError;
    Subject<LoggedInWithErrorsEvent> loggedInWithErrors;
    Subject<Users::User> beforeLogoutEvent, logout;
    Subject<std::exception_ptr> logoutError, linkError;
    Subject<AuthenticatingEvent> authenticating;
    Subject<AuthenticationEvent> authenticated;
    Subject<AuthenticationException> authenticationError;
    Subject<ReloggingEvent> reloggingIn;
    Subject<ReLoginEvent> reLogin;
    Subject<ReLoginException> reloginError;

    Lifetime life;
};

SessionManager::SessionManager(std::shared_ptr<IUserRepository> repository) : _inside(new Inside) { _inside->repository = std::move(repository); }
SessionManager::~SessionManager() = default;

std::shared_ptr<SessionManager> SessionManager::Default() {
    const auto make = [] {
        const bool own = !QlvSettings::GetStringOrDefault("ServerInside").empty();
        return std::make_shared<PlayerPrefsUserRepository>(own ? "" : QlvSettings::GetStringOrDefault("UrlPrefix"));
    };
    static const auto session = std::make_shared<SessionManager>(make());
    return session;
}

Maybe<User> SessionManager::User() const { return _inside->repository->Get(); }
std::string SessionManager::UserId() const { return User()->Id; }
std::string SessionManager::AccessToken() const { return User()->Credentials.AccessToken; }
std::string SessionManager::RefreshToken() const { return User()->Credentials.RefreshToken; }
Maybe<User> SessionManager::PreviousUser() const { return _inside->repository->GetPreviousUser(); }
std::string SessionManager::LastGuest() const { return _inside->repository->LastGuest(); }
bool SessionManager::HasUser() const { return User().HasValue(); }
bool SessionManager::HasPreviousUser() const { return PreviousUser().HasValue(); }
bool SessionManager::IsAuthenticated() const {
    const auto user = User();
    return user && user->IsAuthenticated();
}

Observable<User> SessionManager::Resume() const {
    return Observable<Users::User>::Defer([repository = _inside->repository] {
        const auto user = repository->Get();
        return user ? Observable<Users::User>::Return(*user) : Observable<Users::User>::Empty();
    });
}

void SessionManager::SetNewUser(const Users::User& user) {
    _inside->userCreated.OnNext({user});
    _inside->repository->Put(user);
}
void SessionManager::SetExistingUser(const Users::User& user) { _inside->repository->Put(user); }
void SessionManager::ReplaceUser(const Users::User& user) { _inside->repository->Put(user); }

void SessionManager::LoggingIn(const std::string& provider, const std::string& providerId) {
    _inside->loggingIn.OnNext();
    _inside->authenticating.OnNext({User(), provider, providerId});
}
void SessionManager::Login(const Users::User& user, const std::string& provider, const std::string& providerId) {
    _inside->repository->Put(user);
    _inside->login.OnNext(user);
    _inside->authenticated.OnNext({user, provider, providerId});
}
void SessionManager::LoggedInWithErrors(const Users::User& user, const std::string& provider, const std::string& providerId,
                                        std::exception_ptr error) {
    _inside->loggedInWithErrors.OnNext({user, provider, providerId, std::move(error)});
}
void SessionManager::LoginError(std::exception_ptr error, const std::string& provider, const std::string& providerId) {
    _inside->loginError.OnNext(error);
    _inside->authenticationError.OnNext({TextOf(error), User(), provider, providerId});
}

void SessionManager::ReLoggingIn(const Users::User& user) { _inside->reloggingIn.OnNext({user}); }
void SessionManager::ReLogin(const Users::User& user) {
    _inside->repository->Put(user);
    _inside->reLogin.OnNext({user});
}
void SessionManager::ReLoginError(std::exception_ptr error) { _inside->reloginError.OnNext({TextOf(error)}); }

Observable<Unit> SessionManager::LoggingOut() {
    return Observable<Unit>::Defer([this] {
               const Users::User user = *User();
               _inside->beforeLogoutEvent.OnNext(user);
               std::vector<Observable<Unit>> steps;
               for (const auto& [number, callback] : _inside->beforeLogout)
                   steps.push_back(Observable<Unit>::Defer([callback = callback, user] { return callback(user); }));
               return Concat(steps).ContinueWith([] { return Observable<Unit>::Return(Unit()); });
           })
        .BoundTo(_inside->life);
}
void SessionManager::Logout(const Users::User& newUser) {
    if (const auto user = User()) _inside->repository->PutPreviousUser(*user);
    _inside->repository->Put(newUser);
    _inside->logout.OnNext(newUser);
}
void SessionManager::SetPreviousUser(const Users::User& user) { _inside->repository->PutPreviousUser(user); }

void SessionManager::UpdateUser(const Users::User& updatedUser) {
    if (updatedUser.Id != UserId()) throw NotSameUserException("You are trying to update a user with a different Id");
    _inside->repository->Put(updatedUser);
}
void SessionManager::UpdateCredentials(const Credentials& credentials) { _inside->repository->Put(User()->WithCredentials(credentials)); }

void SessionManager::LinkError(std::exception_ptr error) { _inside->linkError.OnNext(error); }
void SessionManager::LogoutError(std::exception_ptr error) { _inside->logoutError.OnNext(error); }

int SessionManager::AddOnBeforeLogoutCallback(BeforeLogout callback) {
    _inside->beforeLogout.emplace_back(++_inside->lastNumber, std::move(callback));
    return _inside->lastNumber;
}
void SessionManager::RemoveOnBeforeLogoutCallback(int number) {
    std::erase_if(_inside->beforeLogout, [number](const auto& one) { return one.first == number; });
}

Observable<CreateUserEvent> SessionManager::OnUserCreated() const { return _inside->userCreated; }
Observable<SharedSessionEvent> SessionManager::OnCreateSharedUser() const { return _inside->createSharedUser; }
Observable<Unit> SessionManager::OnLoggingIn() const { return _inside->loggingIn; }
Observable<User> SessionManager::OnLogin() const { return _inside->login; }
Observable<std::exception_ptr> SessionManager::OnLoginError() const { return _inside->loginError; }
Observable<LoggedInWithErrorsEvent> SessionManager::OnLoggedInWithErrors() const { return _inside->loggedInWithErrors; }
Observable<User> SessionManager::OnBeforeLogout() const { return _inside->beforeLogoutEvent; }
Observable<User> SessionManager::OnLogout() const { return _inside->logout; }
Observable<std::exception_ptr> SessionManager::OnLogoutError() const { return _inside->logoutError; }
Observable<std::exception_ptr> SessionManager::OnLinkError() const { return _inside->linkError; }
Observable<AuthenticatingEvent> SessionManager::OnAuthenticating() const { return _inside->authenticating; }
Observable<AuthenticationEvent> SessionManager::OnAuthenticated() const { return _inside->authenticated; }
Observable<AuthenticationException> SessionManager::OnAuthenticationError() const { return _inside->authenticationError; }
Observable<ReloggingEvent> SessionManager::OnReloggingIn() const { return _inside->reloggingIn; }
Observable<ReLoginEvent> SessionManager::OnReLogin() const { return _inside->reLogin; }
Observable<ReLoginException> SessionManager::OnReloginError() const { return _inside->reloginError; }

}  // namespace Vandrel::Users
