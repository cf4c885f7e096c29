#include "account_ui/bind_facebook.h"

#include "analytics/event_catalogue.h"
#include "backend/game_settings.h"
#include "engine/object.h"
#include "foundation/event.h"
#include "platform/errors.h"
#include "shell/messages.h"
#include "texts/translator.h"
#include "users/switches.h"

namespace Vandrel::Users {

void BindFacebookView::OnEnabled() {
    if (!_parts.Account) return;  // a preview, without a game behind it
    _busy = false;
    RefreshFacebookButtonStatus();
    _link->Clicked().Subscribe(_changes, [this] {
        Change(true, _parts.Facebook->SignIn({"email", "public_profile"}).SelectMany([users = _parts.Users](const SocialIdentity& who) {
            return users->LinkWithFacebook(who.Id, who.Token, who.TrackingMode, FacebookUserMetadata{who.Name, who.Email, who.PictureUrl});
        }));
    });
    _unlink->Clicked().Subscribe(_changes, [this] {
        const auto user = _parts.Account->Get();
        const auto identity = user ? user->GetIdentityFor(IdentityProviders::Facebook) : Nothing;
        if (identity) Change(false, _parts.Users->UnlinkFromFacebook(identity->Id));
    });
}

void BindFacebookView::RefreshFacebookButtonStatus() {
    const bool linked = _parts.Account->IsLoggedWithFacebook();
    const bool offered = !linked && Switches::SignInWith(*_parts.Settings, IdentityProviders::Facebook);
    _link->Object()->SetActive(offered);
    if (_bindFacebookText) _bindFacebookText->SetActive(offered);
    _unlink->Object()->SetActive(linked && !_parts.Account->IsLoggedOnlyWithFacebook());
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
                const auto& account = _parts.Account;
                if (_onChange) _onChange(account->GetUserName(), account->GetUserEmail(), account->IsLoggedWithFacebook());
                _parts.Profiles->Clear();
                MessageBroker::Default().Publish(Shell::AccountChanged());
            },
            [=, this](std::exception_ptr error) {
                Report(link, false);
                // Whatever else it was: the host's callback has ended the waiting, and the buttons stand as before.
                if (!_errorMessage || !IsA<Errors::IdentityAlreadyExists>(error)) return;
                _errorMessage->SetValue(Translation::Translate("facebook_error_username_exists"));
                _errorMessage->Object()->SetActive(true);
            });
}

void BindFacebookView::Report(bool link, bool success) const {
    using Events = Analytics::ConversionEventsProvider;
    EventsProvider::NotifyEvent()->Execute(link ? Events::LinkFacebook(_placement, success) : Events::UnlinkFacebook(_placement, success));
}

}  // namespace Vandrel::Users
