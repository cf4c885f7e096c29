#include "account_ui/bind_facebook.h"

#include "analytics/event_catalogue.h"
#include "backend/accessors.h"
#include "backend/overrideable_game_settings.h"
#include "engine/object.h"
#include "foundation/event.h"
#include "platform/errors.h"
#include "platform/users_service.h"
#include "shell/messages.h"
#include "signin/sign_in.h"
#include "texts/translator.h"
#include "users/profiles.h"
#include "users/switches.h"

namespace Vandrel::Users {

void BindFacebookView::OnEnabled() {
    _busy = false;
    RefreshFacebookButtonStatus();
    _link->Clicked().Subscribe(_changes, [this] {
        Change(true, SignInProviderOf(IdentityProviders::Facebook)->SignIn({"email", "public_profile"}).SelectMany([](const SocialIdentity& who) {
            return ServiceProvider::UsersService()->LinkWithFacebook(who.Id, who.Token, who.TrackingMode,
                                                                     FacebookUserMetadata{who.Name, who.Email, who.PictureUrl});
        }));
    });
    _unlink->Clicked().Subscribe(_changes, [this] {
        const auto user = ServiceProvider::PlatformUserAccountServiceAdapter()->Get();
        const auto identity = user ? user->GetIdentityFor(IdentityProviders::Facebook) : Nothing;
        if (identity) Change(false, ServiceProvider::UsersService()->UnlinkFromFacebook(identity->Id));
    });
}

void BindFacebookView::RefreshFacebookButtonStatus() {
    const auto account = ServiceProvider::PlatformUserAccountServiceAdapter();
    const bool linked = account->IsLoggedWithFacebook();
    const bool offered = !linked && Switches::SignInWith(*ServiceProvider::GameSettings(), IdentityProviders::Facebook);
    _link->Object()->SetActive(offered);
    if (_bindFacebookText) _bindFacebookText->SetActive(offered);
    _unlink->Object()->SetActive(linked && !account->IsLoggedOnlyWithFacebook());
    if (_errorMessage) _errorMessage->Object()->SetActive(false);
}

void BindFacebookView::Change(bool link, const Observable<User>& changed) {
    if (std::exchange(_busy, true)) return;
    if (_onStart) _onStart();
    changed
        .Finally([this] {
            _busy = false;
            if (_onFinish) _onFinish();
        })
        .Subscribe(
            _changes,
            [=, this] {
                Report(link, true);
                RefreshFacebookButtonStatus();
                const auto account = ServiceProvider::PlatformUserAccountServiceAdapter();
                if (_onChange) _onChange(account->GetUserName(), account->GetUserEmail(), account->IsLoggedWithFacebook());
                ServiceProvider::ProfileService()->Clear();
                MessageBroker::Default().Publish(Shell::AccountChanged());
            },
            [=, this](std::exception_ptr error) {
                Report(link, false);
                try {
                    std::rethrow_exception(error);
                } catch (const Errors::IdentityAlreadyExists&) {
                    if (!_errorMessage) return;
                    _errorMessage->SetValue(Translation::Translate("facebook_error_username_exists"));
                    _errorMessage->Object()->SetActive(true);
                } catch (...) {  // the host's callback has ended the waiting; the buttons stand as before
                }
            });
}

void BindFacebookView::Report(bool link, bool success) const {
    using Events = Analytics::ConversionEventsProvider;
    EventsProvider::NotifyEvent()->Execute(link ? Events::LinkFacebook(_placement, success) : Events::UnlinkFacebook(_placement, success));
}

}  // namespace Vandrel::Users
