/*
 * Turns presses in the settings popup into calls on the services and reports them as events.
 * Password changes and logout finish later: a spinner covers the wait, and the result arrives in
 * subscriptions tied to _life. Two flags keep actions from overlapping, _saving for the password
 * and _leaving for logout and closing alike. Logout goes from ExitPopup to a question and then to
 * OnLogoutPressed; a failure offers a retry that leads back to the question.
 */
#include "settings/settings_presenter.h"

#include "analytics/event_catalogue.h"
#include "audio/audio.h"
#include "device/support.h"
#include "foundation/text.h"
#include "settings/settings_popup.h"
#include "shell/error_popup.h"
#include "shell/events.h"
#include "shell/session.h"
#include "ui/default_popup.h"
#include "ui/loading_spinner.h"
#include "users/user_account.h"

namespace Vandrel::Ui {
namespace {
constexpr std::size_t minPasswordLength = 6;
}

SettingsProfilePopupViewPresenter::SettingsProfilePopupViewPresenter(SettingsProfilePopupView& view, Services services)
    : _view(view), _services(std::move(services)) {
    _logoutAgain.AsObservable().Subscribe(_life, [this] { AskWhetherToLeave(); });
}

void SettingsProfilePopupViewPresenter::OnStart() {
    _view.InitializeSoundSettings(_services.audio->MusicVolume() > 0, _services.audio->FXVolume() > 0);
    _services.notifyEvent->Execute(Analytics::NavigationEventsProvider::NavigateToScreen("view_settings"));
}

void SettingsProfilePopupViewPresenter::OnSwitch(const char* button, bool on) {
    _services.notifyEvent->Execute(Analytics::NavigationEventsProvider::TogglePressedEvent(button, on));
}
// Knows just 0 and 1, so a level in between is not kept: 0.4 turned off and on again becomes 1.
void SettingsProfilePopupViewPresenter::OnToggleMusicVolume(bool on) {
    _services.audio->ChooseMusicVolume(on ? 1 : 0);
    OnSwitch("music_button", on);
}
void SettingsProfilePopupViewPresenter::OnToggleFxVolume(bool on) {
    _services.audio->ChooseFXVolume(on ? 1 : 0);
    OnSwitch("sound_button", on);
}

void SettingsProfilePopupViewPresenter::OnSupportButton() {
    _services.notifyEvent->Execute(Analytics::NavigationEventsProvider::SupportButtonPressed());
    _services.openSupport->Execute();
}

void SettingsProfilePopupViewPresenter::ChangePassword(const std::string& password, const std::string& confirmation) {
    if (_saving) return;
    // Counts what ToLetters returns, not the string's own size, and exactly six passes. Checked
    // first, so a short password that also differs from its confirmation gets the length hint.
    if (ToLetters(password).size() < minPasswordLength) return _view.ShowPasswordHint("password_error_invalid", true);
    if (password != confirmation) return _view.ShowPasswordHint("password_error_mismatch", true);
    const auto tell = [events = _services.notifyEvent](bool success) {
        events->Execute(Analytics::ConversionEventsProvider::ChangePassword(success));
    };
    // Set before the request starts, so that a second press returns at once. Finally clears it
    // after a failure too, or one failure would block later tries.
    _saving = true;
    _services.spinner->Show();
    _services.account->ChangePassword({password})
        .Finally([this] {
            _saving = false;
            _services.spinner->Hide();
        })
        .Subscribe(
            _life,
            [=, this] {
                tell(true);
                _view.ShowPasswordChangeSuccess();
            },
            [=, this](std::exception_ptr error) {
                tell(false);
                _services.errorPopups->OpenGenericInAppErrorPopUp(error, "PasswordChangeError");
            });
}

// Ignored while a message is up or the popup is leaving, so that questions don't pile up.
void SettingsProfilePopupViewPresenter::ExitPopup() {
    if (!_leaving && !_services.messages->IsActive()) AskWhetherToLeave();
}

// Also before another try: without a connection it would fail for ever, and whoever declines plays on.
void SettingsProfilePopupViewPresenter::AskWhetherToLeave() {
    // The answer comes when the message has left.
    const auto accepted = std::make_shared<bool>(false);
    // Both callbacks share accepted: onClose writes it and the subscription reads it later. The
    // positive button cancels, so true means staying and accepted becomes false. It starts as
    // false, so without an answer no logout follows.
    _services.messages
        ->Show({.title = "TID_settings_logout",
                .message = _services.account->GetUserEmail().IsGuest() ? "logout_popup_guest" : "logout_popup",
                .positiveLabel = "TID_cancel",  // the green button is the one that loses nothing
                .neutralLabel = "TID_accept",
                .onClose = [accepted](bool stays) { *accepted = !stays; },
                .backAnswers = true})
        .Subscribe(_life, [=, this] {
            _services.notifyEvent->Execute(Analytics::ConversionEventsProvider::OnUserLogout(*accepted));
            if (*accepted) OnLogoutPressed();
        });
}

void SettingsProfilePopupViewPresenter::OnLogoutPressed() {
    // Tests and sets in one step. After a success the flag stays true, so no further close or
    // logout begins on the way to the login.
    if (std::exchange(_leaving, true)) return;
    _services.spinner->Show();
    _services.logout->Execute().Take(1).Subscribe(
        _life,
        [this] {
            _services.spinner->Hide();
            _services.navigateToLogin->Execute();
        },
        [this](std::exception_ptr error) {
            _leaving = false;
            _services.spinner->Hide();
            // The button's callback holds a copy of the subject and no pointer to this presenter,
            // which may be gone when it is pressed.
            _services.errorPopups->OpenInAppErrorPopUp(error, "Logout", "TID_error", "TID_exception_fallback", "TID_retry",
                                                       [again = _logoutAgain] { again.OnNext(); });
        });
}

void SettingsProfilePopupViewPresenter::OnClosePressed() {
    // Takes the same flag as logout: a close is ignored during a logout, and ExitPopup does
    // nothing after a close.
    if (_services.messages->IsActive() || std::exchange(_leaving, true)) return;
    _services.notifyEvent->Execute(std::make_shared<Shell::SettingsClosedEvent>());
    _view.Close();
}

}  // namespace Vandrel::Ui
