#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "engine/text_input.h"
#include "engine/variants.h"
#include "platform/users_service.h"
#include "texts/localized_text.h"

namespace Vandrel::Users {

// Logs in by e-mail alone where the account allows it, and else asks for the password in a second step. Enter submits.
class EmailLoginFormWidget final : public Component {
public:
    // The language is for the letters that the platform may send.
    void Load(std::shared_ptr<UsersService> users, const std::string& language);
    void Unload() { _loaded.Clear(); }
    void Login(const std::string& email) { Login(email, "", false); }  // as if it were typed
    void SetEmail(const std::string& email) { _inpEmail->SetValue(email); }

    Observable<Unit> OnWaiting() const { return _waiting; }    // something was sent
    Observable<Unit> OnAnswered() const { return _answered; }  // and answered, whatever the answer
    Observable<User> OnLoggedIn() const { return _loggedIn; }
    Observable<std::exception_ptr> OnError() const { return _error; }

private:
    void Login(const std::string& email, const std::string& password, bool passwordStep);
    void LoginFailed(std::exception_ptr error, bool passwordStep);
    void ShowPasswordContent();
    void ShowEmailContent();
    void ShowLetter(bool shown);
    void ResetPassword();
    template <class T>
    Observable<T> Waited(const Observable<T>& answer);

    Ref<SceneObject> _goEmailContent = Field("emailContent", &_goEmailContent);
    Ref<TextInput> _inpEmail = Field("email", &_inpEmail);
    Ref<Button> _btnLoginWithoutPassword = Field("loginWithoutPassword", &_btnLoginWithoutPassword);
    Ref<Variants> _emailNote = Field("emailNote", &_emailNote);  // Calm, Invalid

    Ref<SceneObject> _goPasswordContent = Field("passwordContent", &_goPasswordContent);
    Ref<Text> _txtEmail = Field("emailLabel", &_txtEmail);
    Ref<TextInput> _inpPassword = Field("password", &_inpPassword);
    Ref<Button> _btnLoginWithPassword = Field("loginWithPassword", &_btnLoginWithPassword);
    Ref<Button> _btnCancelPassword = Field("cancelPassword", &_btnCancelPassword);
    Ref<Button> _btnResetPassword = Field("resetPassword", &_btnResetPassword);
    Ref<Variants> _passwordNote = Field("passwordNote", &_passwordNote);  // Calm, Wrong, NotReset
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _letter =
        Field("letter", &_letter);  // where the new password is, in place of the last button

    std::shared_ptr<UsersService> _users;
    std::string _language;
    bool _busy = false;
    Subject<Unit> _waiting, _answered;
    Subject<User> _loggedIn;
    Subject<std::exception_ptr> _error;
    Disposer _loaded;
};

// Keeps the system from laying its suggestions (saved addresses, passwords) over the text field that it is added to. This
// system makes none.
class TMPInputFieldDisableSuggestions final : public Component {};

}  // namespace Vandrel::Users
