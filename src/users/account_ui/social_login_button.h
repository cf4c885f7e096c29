#pragma once

#include "engine/button.h"
#include "engine/object.h"
#include "platform/users_service.h"
#include "signin/sign_in.h"

namespace Vandrel::Users {

// Logs in with another service's account. The host hears of everything and shows what is to be shown.
class SocialLoginButton : public Component {
public:
    explicit SocialLoginButton(const char* service) : _service(service) {}
    const std::string& Service() const { return _service; }

    void Load(std::shared_ptr<UsersService> users, std::shared_ptr<ISignInProvider> provider);
    void Unload() { _loaded.Clear(); }
    Observable<Unit> OnWaiting() const { return _waiting; }
    Observable<User> OnLoggedIn() const { return _loggedIn; }
    Observable<std::exception_ptr> OnError() const { return _error; }

private:
    Ref<Button> _btnLogin = Field("button", &_btnLogin);
    std::vector<std::string> _permissions = Field("permissions", &_permissions, std::vector<std::string>{"email", "public_profile"});

    std::string _service;
    bool _busy = false;
    Subject<Unit> _waiting;
    Subject<User> _loggedIn;
    Subject<std::exception_ptr> _error;
    Disposer _loaded;
};

class FacebookLoginButtonWidget final : public SocialLoginButton {
public:
    FacebookLoginButtonWidget() : SocialLoginButton(IdentityProviders::Facebook) {}
};
class GoogleLoginButtonWidget final : public SocialLoginButton {
public:
    GoogleLoginButtonWidget() : SocialLoginButton(IdentityProviders::Google) {}
};
class AppleLoginButtonWidget final : public SocialLoginButton {
public:
    AppleLoginButtonWidget() : SocialLoginButton(IdentityProviders::Apple) {}
};

}  // namespace Vandrel::Users
