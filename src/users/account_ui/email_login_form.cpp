#include "account_ui/email_login_form.h"

#include "foundation/text.h"
#include "platform/errors.h"

namespace Vandrel::Users {
namespace {

bool IsBlank(char32_t c) {
    return (c >= 9 && c <= 13) || c == 0x20 || c == 0x85 || c == 0xA0 || c == 0x1680 || (c >= 0x2000 && c <= 0x200B) || c == 0x2028 || c == 0x2029 ||
           c == 0x202F || c == 0x205F || c == 0x3000 || c == 0xFEFF;
}
std::string RemoveWhiteSpaces(const std::string& email) {
    std::u32string letters = ToLetters(email);
    std::erase_if(letters, IsBlank);
    return FromLetters(letters);
}

// As people write it.
std::string FromHome(const std::string& folder) {
    const char* home = std::getenv("HOME");
    return home && *home && folder.starts_with(home + std::string("/")) ? "~" + folder.substr(std::strlen(home)) : folder;
}

}  // namespace

void EmailLoginFormWidget::Load(std::shared_ptr<UsersService> users, const std::string& language) {
    Unload();
    _users = std::move(users);
    _language = language;
    _busy = false;
    ShowEmailContent();
    Merge(_btnLoginWithoutPassword->Clicked(), _inpEmail->Submitted().AsUnit()).Subscribe(_loaded, [this] { Login(_inpEmail->Value()); });
    Merge(_btnLoginWithPassword->Clicked(), _inpPassword->Submitted().AsUnit()).Subscribe(_loaded, [this] {
        Login(_inpEmail->Value(), _inpPassword->Value(), true);
    });
    _btnCancelPassword->Clicked().Subscribe(_loaded, [this] { ShowEmailContent(); });
    _btnResetPassword->Clicked().Subscribe(_loaded, [this] { ResetPassword(); });
}

// One request at a time: a second press while the first is under way would make a second account.
template <class T>
Observable<T> EmailLoginFormWidget::Waited(const Observable<T>& answer) {
    _busy = true;
    _waiting.OnNext();
    return answer.Finally([this] { _busy = false; }).DoOnTerminate([this] { _answered.OnNext(); });
}

void EmailLoginFormWidget::Login(const std::string& email, const std::string& password, bool passwordStep) {
    if (_busy) return;
    passwordStep ? _passwordNote->Show("Calm") : _emailNote->Show("Calm");
    Waited(_users->LoginWithEmailCredentials(RemoveWhiteSpaces(email), password, _language))
        .Subscribe(
            _loaded, [this](const User& user) { _loggedIn.OnNext(user); }, [=, this](std::exception_ptr error) { LoginFailed(error, passwordStep); });
}

void EmailLoginFormWidget::LoginFailed(std::exception_ptr error, bool passwordStep) {
    const bool refused = IsA<Errors::UnauthorizedException>(error);
    if (refused && !passwordStep) return ShowPasswordContent();
    if (refused) {
        _passwordNote->Show("Wrong");
        ShowLetter(false);  // whoever can't get in may want another one
        _inpPassword->SetValue("");
        _inpPassword->Focus();
    }
    if (IsA<Errors::InvalidEmailException>(error)) {
        if (passwordStep) ShowEmailContent();
        _emailNote->Show("Invalid");
        _inpEmail->Focus();
    }
    _error.OnNext(error);
}

void EmailLoginFormWidget::ShowPasswordContent() {
    _passwordNote->Show("Calm");
    ShowLetter(false);
    _inpPassword->SetValue("");
    _txtEmail->SetValue(RemoveWhiteSpaces(_inpEmail->Value()));
    _goEmailContent->SetActive(false);
    _goPasswordContent->SetActive(true);
    _inpPassword->Focus();
}

void EmailLoginFormWidget::ShowEmailContent() {
    _emailNote->Show("Calm");
    _goEmailContent->SetActive(true);
    _goPasswordContent->SetActive(false);
}

void EmailLoginFormWidget::ShowLetter(bool shown) {
    _letter->Object()->SetActive(shown);
    _btnResetPassword->Object()->SetActive(!shown);
}

void EmailLoginFormWidget::ResetPassword() {
    if (_busy) return;
    _passwordNote->Show("Calm");
    Waited(_users->ResetEmailPassword(RemoveWhiteSpaces(_inpEmail->Value()), _language))
        .Subscribe(
            _loaded,
            [this](const std::string& folder) {
                _letter->RefreshByPositionWithKey(folder.empty() ? "TID_login_password_mailed" : "TID_login_password_reset", {FromHome(folder)});
                ShowLetter(true);
                _inpPassword->Focus();
            },
            [this](std::exception_ptr error) {
                _passwordNote->Show("NotReset");
                _error.OnNext(error);
            });
}

}  // namespace Vandrel::Users
