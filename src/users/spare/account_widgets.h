#pragma once

#include "engine/asset.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/text_input.h"
#include "platform/users_service.h"
#include "users/login_errors.h"

namespace Vandrel::Users {

// Logs out; a guest takes over.
class LogoutButtonWidget final : public Component {
public:
    void Load(std::shared_ptr<UsersService> users);
    void Unload() { _loaded.Clear(); }
    Observable<Unit> OnClicked() const { return _btnLogout->Clicked(); }
    Observable<User> OnLogout() const { return _logout; }
    Observable<std::exception_ptr> OnError() const { return _error; }

private:
    Ref<Button> _btnLogout = Field("button", &_btnLogout);
    bool _busy = false;
    Subject<User> _logout;
    Subject<std::exception_ptr> _error;
    Disposer _loaded;
};

struct PasswordsDoNotMatchException : std::runtime_error {
    PasswordsDoNotMatchException() : std::runtime_error("The passwords differ") {}
};

// Whether a password is good enough: one item, or an InvalidPasswordException.
class IPasswordValidationService {
public:
    virtual ~IPasswordValidationService() = default;
    virtual Observable<Unit> Validate(const std::string& password) = 0;
};
// A data asset, so that a form's template says which rule holds.
class ScriptablePasswordValidationService : public Asset, public IPasswordValidationService {};
class DefaultPasswordValidationService final : public ScriptablePasswordValidationService {
public:
    Observable<Unit> Validate(const std::string& password) override;

private:
    int _passwordMinLength = Field("passwordMinLength", &_passwordMinLength, 6);
};

// A new password, typed twice.
class ChangePasswordFormWidget final : public Component {
public:
    void Load(std::shared_ptr<UsersService> users, const std::string& email);
    void Unload();
    Observable<Unit> OnSaveClick() const { return _btnSave->Clicked(); }
    Observable<Unit> OnPasswordChanged() const { return _passwordChanged; }
    Observable<std::exception_ptr> OnError() const { return _error; }

private:
    void Save(const std::string& email);
    void Fail(std::exception_ptr error);
    void Show(const Ref<Text>& label, const std::string& key);

    Ref<TextInput> _inpNewPassword = Field("password", &_inpNewPassword);
    Ref<TextInput> _inpConfirmationPassword = Field("confirmation", &_inpConfirmationPassword);
    Ref<Button> _btnSave = Field("save", &_btnSave);
    Ref<Text> _txtPasswordError = Field("error", &_txtPasswordError);
    Ref<Text> _txtPasswordChanged = Field("changed", &_txtPasswordChanged);
    std::shared_ptr<ScriptablePasswordValidationService> _passwordValidationService = Field("rule", &_passwordValidationService);
    std::string _tidPasswordChanged = Field("textChanged", &_tidPasswordChanged, "success_modify_password");
    std::string _tidInvalidPasswordError = Field("textTooShort", &_tidInvalidPasswordError, "error_invalid_password_length");
    std::string _tidPasswordsDoNotMatchError = Field("textDiffer", &_tidPasswordsDoNotMatchError, "error_passwords_not_match");

    std::shared_ptr<UsersService> _users;
    Subject<Unit> _passwordChanged;
    Subject<std::exception_ptr> _error;
    Disposer _loaded, _message;
};

struct UserUnificationException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Offers to merge the next login with the account of another of the maker's games on this device.
class UserUnificationConfirmationWidget final : public Component {
public:
    // Tells one of the first three: an account to offer, which the labels name then; that there is none; or why it isn't known.
    void Load(std::shared_ptr<UsersService> users, const std::string& gameId);
    void Unload() { _loaded.Clear(); }
    Observable<SharedAccount> OnSharedAccountFound() const { return _found; }
    Observable<Unit> OnCannotUnify() const { return _cannotUnify; }
    Observable<std::exception_ptr> OnError() const { return _error; }
    Observable<SharedAccount> OnUserConfirmUnification() const { return _confirmed; }
    Observable<SharedAccount> OnUserCancelUnification() const { return _cancelled; }

private:
    Ref<Button> _btnConfirmUserUnification = Field("confirm", &_btnConfirmUserUnification);
    Ref<Button> _btnCancelUserUnification = Field("cancel", &_btnCancelUserUnification);
    Ref<Text> _txtSignInAs = Field("signInAs", &_txtSignInAs);
    Ref<Text> _txtNotUser = Field("notUser", &_txtNotUser);
    std::string _tidSignInAs = Field("textSignInAs", &_tidSignInAs);
    std::string _tidNotUser = Field("textNotUser", &_tidNotUser);
    std::vector<SharedAccount> _accounts;
    Subject<SharedAccount> _found, _confirmed, _cancelled;
    Subject<Unit> _cannotUnify;
    Subject<std::exception_ptr> _error;
    Disposer _loaded;
};

}  // namespace Vandrel::Users
