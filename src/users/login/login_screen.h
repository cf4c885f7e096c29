#pragma once

#include "account_ui/email_login_form.h"
#include "account_ui/social_login_button.h"
#include "users/login_view.h"

namespace Vandrel::Users {

class LoginViewPresenter;
class UsersService;

class LoginScreen final : public LoginView {
public:
    static Ref<LoginView> Make();  // under the canvas of the screens
    void Provide(std::shared_ptr<LoginViewPresenter> presenter, std::shared_ptr<UsersService> users);
    Ref<LoginView> WithParameters(std::function<void()> onLogged) override;

    void ShowSpinnerLoading();
    void CloseSpinnerLoading();
    void Close();
    void LoginWithEmail(const std::string& email) { _emailLoginWidget->Login(email); }
    void ShowWaysIn(bool guest, bool facebook, bool google);

private:
    void DidAppear() override;
    void WillDisappear() override;
    void Load(const Ref<SocialLoginButton>& widget);

    Ref<EmailLoginFormWidget> _emailLoginWidget = Field("emailForm", &_emailLoginWidget);
    Ref<FacebookLoginButtonWidget> _facebookLoginWidget = Field("facebook", &_facebookLoginWidget);
    Ref<GoogleLoginButtonWidget> _googleSignInWidget = Field("google", &_googleSignInWidget);
    Ref<AppleLoginButtonWidget> _appleLoginWidget = Field("apple", &_appleLoginWidget);
    Ref<Button> _guestLoginLink = Field("guest", &_guestLoginLink);
    Ref<Button> _privacyPolicyButton = Field("privacy", &_privacyPolicyButton);
    Ref<Button> _termsButton = Field("terms", &_termsButton);
    Ref<Button> _helpButton = Field("help", &_helpButton);

    std::shared_ptr<LoginViewPresenter> _presenter;
    std::shared_ptr<UsersService> _users;
    std::function<void()> _onLogged;
    Subscription _spinner;  // until it shows
};

}  // namespace Vandrel::Users
