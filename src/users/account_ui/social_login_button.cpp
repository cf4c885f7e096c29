#include "account_ui/social_login_button.h"

namespace Vandrel::Users {
namespace {

Observable<User> Login(const UsersService& users, const std::string& service, const SocialIdentity& who) {
    if (service == IdentityProviders::Facebook)
        return users.LoginWithFacebookCredentials(who.Id, who.Token, who.TrackingMode, FacebookUserMetadata{who.Name, who.Email, who.PictureUrl}, "");
    if (service == IdentityProviders::Google) return users.LoginWithGoogleCredentials({who.Id, who.Token, who.Name, who.Email, who.PictureUrl, ""});
    return users.LoginWithAppleCredentials(who.Id, who.Token, who.Name, "");
}

}  // namespace

void SocialLoginButton::Load(std::shared_ptr<UsersService> users, std::shared_ptr<ISignInProvider> provider) {
    Unload();
    _busy = false;
    _btnLogin->Clicked().Where([this] { return !_busy; }).Subscribe(_loaded, [=, this] {
        _busy = true;
        _waiting.OnNext();
        provider->SignIn(_permissions)
            .SelectMany([users, service = _service](const SocialIdentity& who) { return Login(*users, service, who); })
            .Finally([this] { _busy = false; })
            .Subscribe(
                _loaded, [this](const User& user) { _loggedIn.OnNext(user); }, [this](std::exception_ptr error) { _error.OnNext(error); });
    });
}

}  // namespace Vandrel::Users
