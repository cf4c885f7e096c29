#include "profile/account_adapter.h"

#include "backend/http_errors.h"

namespace Vandrel::Users {
namespace {

Maybe<User> NamedUser(const SessionManager& session) {
    return session.User().Where([](const User& user) { return user.Profile.Name.HasValue(); });
}

// The platform doesn't know the user or the token any more; asking again won't help.
bool IsRefusal(const HttpWebResponseError& error) {
    return error.StatusCode == 401 || error.StatusCode == 403 || error.StatusCode == 404 || error.StatusCode == 410;
}

UserEmail EmailOf(const Maybe<User>& user) {
    const auto identity = user.SelectMany([](const User& user) { return user.GetIdentityFor(IdentityProviders::Email); });
    return {identity ? identity->Id : ""};
}

// A guest takes over, who can log in.
Observable<Unit> StartAnew(const std::shared_ptr<UsersService>& users) {
    const auto session = users->Session();
    if (session->IsAuthenticated()) session->SetPreviousUser(*session->User());
    return users->CreateNewUser("", true).AsUnit();
}

}  // namespace

PlatformUserAccountServiceAdapter::PlatformUserAccountServiceAdapter(std::shared_ptr<UsersService> users, LogoutEffects logout)
    : _users(std::move(users)), _logout(std::move(logout)) {}

Maybe<User> PlatformUserAccountServiceAdapter::Get() { return NamedUser(*_users->Session()); }

UserId PlatformUserAccountServiceAdapter::GetUserId() {
    const auto user = Get();
    return {user ? user->Id : ""};
}

Observable<UserId> PlatformUserAccountServiceAdapter::GetUserIdAsync() {
    return Observable<UserId>::Start([session = _users->Session()] {
        const auto user = NamedUser(*session);
        return UserId{user ? user->Id : ""};
    });
}

Observable<Unit> PlatformUserAccountServiceAdapter::InitUser() {
    return Observable<Unit>::Defer([users = _users] {
        const auto session = users->Session();
        if (!session->HasUser()) return users->CreateNewUser().AsUnit();
        return users->RefreshUserAccessToken().Catch<HttpWebResponseError>([=](const HttpWebResponseError& error) {
            if (!IsRefusal(error)) return Observable<Unit>::Throw(error);
            const UserEmail email = EmailOf(session->User());
            if (!email.IsGuest()) return StartAnew(users);
            // Only the device knows this address: without it the journey would be lost.
            return users->LoginWithEmailCredentials(email.Value, "", "").AsUnit().Catch([users](const std::exception&) {
                const std::exception_ptr refusal = std::current_exception();
                return IsFinal(refusal) ? StartAnew(users) : Observable<Unit>::Throw(refusal);
            });
        });
    });
}

bool PlatformUserAccountServiceAdapter::HasIdentityWithProvider(const std::string& provider) {
    const auto user = Get();
    return user && user->HasIdentityWithProvider(provider);
}

UserEmail PlatformUserAccountServiceAdapter::GetUserEmail() { return EmailOf(Get()); }

bool PlatformUserAccountServiceAdapter::IsLoggedOnlyWithFacebook() {
    return IsLoggedWithFacebook() && !HasIdentityWithProvider(IdentityProviders::Email) && !HasIdentityWithProvider(IdentityProviders::Apple);
}

UserName PlatformUserAccountServiceAdapter::GetUserName() {
    const auto user = Get();
    return {user ? *user->Profile.Name : ""};
}

std::string PlatformUserAccountServiceAdapter::GetPictureUrl() {
    const auto user = Get();
    return user ? user->Profile.PictureUrl.ValueOr("") : "";
}

Observable<Unit> PlatformUserAccountServiceAdapter::ChangePassword(const EmailPassword& newPassword) {
    return _users->ChangePassword(GetUserEmail().Value, newPassword.Value);
}

Observable<Unit> PlatformUserAccountServiceAdapter::Logout() {
    return Observable<Unit>::Defer([users = _users, logout = _logout] {
        const bool social = logout.isSocial();  // asked now: afterwards it would be the guest's answer
        return users->LogoutUser().SelectMany([=] { return social ? logout.facebookLogout->Execute() : Observable<Unit>::Return(Unit()); }).Do([=] {
            logout.forgetProperties();
        });
    });
}

std::string PlayerIdentity::UserId() const {
    const auto user = NamedUser(*_session);
    return user ? user->Id : "";
}
std::string PlayerIdentity::AccessToken() const {
    const auto user = _session->User();
    return user ? user->Credentials.AccessToken : "";
}

}  // namespace Vandrel::Users
