#include "login/login_screen.h"

#include "backend/links.h"
#include "engine/application.h"
#include "engine/template.h"
#include "login/login_presenter.h"
#include "platform/users_service.h"
#include "shell/canvases.h"
#include "shell/navigation_service.h"
#include "texts/translator.h"

namespace Vandrel::Users {
namespace {

// A quick answer needs no spinner.
constexpr TimeSpan SpinnerDelay = TimeSpan::FromSeconds(0.3);
constexpr TimeSpan LinkSilence = TimeSpan::FromSeconds(1);

void OpenLink(const std::string& key) { Application::OpenUrl(WholeLink(Translation::Translate(key))); }

}  // namespace

Ref<LoginView> LoginScreen::Make() {
    return InstantiateAs<LoginView>(Template<"Views/LoginView">, Shell::CanvasUtilities::GetOrInstantiateScreenCanvas());
}

Ref<LoginView> LoginScreen::WithParameters(std::function<void()> onLogged) {
    _onLogged = std::move(onLogged);
    return Ref<LoginView>(this);
}

void LoginScreen::Provide(std::shared_ptr<LoginViewPresenter> presenter, std::shared_ptr<UsersService> users) {
    _presenter = std::move(presenter);
    _users = std::move(users);
}

void LoginScreen::DidAppear() {
    _presenter->OnViewStarts();

    _emailLoginWidget->Load(_users, Translation::TranslatorProvider::GetCurrentLanguage());
    _emailLoginWidget->SetEmail(_presenter->LastEmail());
    _emailLoginWidget->OnWaiting().Subscribe(Appearance(), [this] { ShowSpinnerLoading(); });
    _emailLoginWidget->OnAnswered().Subscribe(Appearance(), [this] { CloseSpinnerLoading(); });
    _emailLoginWidget->OnLoggedIn().Subscribe(Appearance(),
                                              [this](const User& user) { _presenter->OnLoginSuccessful(IdentityProviders::Email, user); });
    _emailLoginWidget->OnError().Subscribe(Appearance(),
                                           [this](std::exception_ptr error) { _presenter->OnLoginError(IdentityProviders::Email, error); });
    for (const Ref<SocialLoginButton>& widget :
         {Ref<SocialLoginButton>(_facebookLoginWidget), Ref<SocialLoginButton>(_googleSignInWidget), Ref<SocialLoginButton>(_appleLoginWidget)})
        Load(widget);

    _guestLoginLink->Clicked().Subscribe(Appearance(), [this] { _presenter->OnContinueAsGuest(); });
    _privacyPolicyButton->Clicked().ThrottleFirst(LinkSilence).Subscribe(Appearance(), [] { OpenLink("privacy_link"); });
    _termsButton->Clicked().ThrottleFirst(LinkSilence).Subscribe(Appearance(), [] { OpenLink("terms_link"); });
    _helpButton->Clicked().ThrottleFirst(LinkSilence).Subscribe(Appearance(), [] { OpenLink("help_link"); });
}

void LoginScreen::Load(const Ref<SocialLoginButton>& widget) {
    const std::string service = widget->Service();
    widget->Load(_users, SignInProviderOf(service));
    widget->OnWaiting().Subscribe(Appearance(), [this] { ShowSpinnerLoading(); });
    widget->OnLoggedIn().Subscribe(Appearance(), [=, this](const User& user) { _presenter->OnLoginSuccessful(service, user); });
    widget->OnError().Subscribe(Appearance(), [=, this](std::exception_ptr error) {
        CloseSpinnerLoading();
        _presenter->OnLoginError(service, error);
    });
}

void LoginScreen::WillDisappear() {
    _spinner.Dispose();
    _emailLoginWidget->Unload();
    _facebookLoginWidget->Unload();
    _googleSignInWidget->Unload();
    _appleLoginWidget->Unload();
}

void LoginScreen::ShowWaysIn(bool guest, bool facebook, bool google) {
    _guestLoginLink->Object()->SetActive(guest);
    _facebookLoginWidget->Object()->SetActive(facebook);
    _googleSignInWidget->Object()->SetActive(google);
    _appleLoginWidget->Object()->SetActive(false);  // exists on other devices only
}

void LoginScreen::ShowSpinnerLoading() {
    _spinner.Dispose();  // one login has several waits
    _spinner = Timer(SpinnerDelay).Subscribe(Appearance(), [] { Shell::NavigationService::ShowSpinnerLoadingView(); });
}
void LoginScreen::CloseSpinnerLoading() {
    _spinner.Dispose();
    Shell::NavigationService::HideSpinnerLoadingView();
}

void LoginScreen::Close() {
    CloseSpinnerLoading();
    DismissOverlay();  // first: what follows may put a view on top
    if (const auto onLogged = std::exchange(_onLogged, nullptr)) onLogged();
}

}  // namespace Vandrel::Users
