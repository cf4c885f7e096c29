#pragma once

#include "platform/accounts_api.h"
#include "shared/shared_accounts.h"
#include "users/facebook.h"
#include "users/session_manager.h"

namespace Vandrel::Users {

struct FacebookUserMetadata {
    std::string Name, Email, PictureUrl;
};
struct GoogleLoginInfo {
    std::string ProviderUserId, IdToken, DisplayName, Email, PictureUrl, Language;
};

// Whether the next login asks the server to merge the account with the one last shared on this device.
enum class UnificationMode { None, Force };

enum class AccountSharingState { UserNotExists, UserNotAuthenticated, Sharing, Outdated, Revoked, SharingEnable };

bool IsValidEmail(const std::string& email);

// All that can be done with accounts: each operation asks the platform, then changes the session. Nothing happens
// before the subscription, and errors (platform/errors.h, backend/http_errors.h) leave the session as it was.
class UsersService {
public:
    UsersService(AccountsApi api, std::string gameId, std::shared_ptr<SessionManager> session, std::shared_ptr<SharedAccountsService> sharedAccounts);

    Observable<User> CreateNewUser(const std::string& customUserId = "", bool replace = false) const;
    Observable<bool> CheckUserExists(const std::string& userId) const { return _api.AccountExists(userId); }
    Observable<User> SetExistingToBeLoggedUser(const std::string& userId) const;

    Observable<User> LoginWithEmailCredentials(const std::string& email, const std::string& password, const std::string& language) const;
    Observable<User> LoginWithAppleCredentials(const std::string& providerUserId, const std::string& token, const std::string& displayName,
                                               const std::string& language) const;
    Observable<User> LoginWithFacebookCredentials(const std::string& providerUserId, const std::string& token, FacebookTrackingMode trackingMode,
                                                  const Maybe<FacebookUserMetadata>& metadata, const std::string& language) const;
    Observable<User> LoginWithGoogleCredentials(const GoogleLoginInfo& info) const;

    Observable<User> LogoutUser() const;  // the guest who takes over
    Observable<Unit> RefreshUserAccessToken() const;
    Observable<User> ReLoginWithPreviousUser() const;

    // The address of whoever last played here without an account, if the server still has the journey; else empty.
    Observable<std::string> KnownGuest() const;
    Observable<std::string> GetUserIdFromIdentity(const std::string& provider, const std::string& providerUserId) const;
    Observable<std::string> ResetEmailPassword(const std::string& email, const std::string& language) const {
        return _api.ResetPassword(email, language);
    }
    Observable<Unit> ChangePassword(const std::string& email, const std::string& newPassword) const {
        return _api.ChangePassword(email, newPassword);
    }
    Observable<User> LinkWithFacebook(const std::string& facebookId, const std::string& token, FacebookTrackingMode trackingMode,
                                      const Maybe<FacebookUserMetadata>& metadata) const;
    Observable<User> UnlinkFromFacebook(const std::string& facebookId) const;

    void SetUnificationMode(UnificationMode mode) const { *_unificationMode = mode; }
    std::vector<SharedAccount> GetSharedAccounts() const { return _sharedAccounts->GetSharedAccounts(); }
    void ClearSharedAccounts() const { _sharedAccounts->ClearSharedAccounts(); }
    Observable<User> LoginWithSharedAccount() const { return _session->Resume(); }                // whoever plays now
    AccountSharingState GetAccountSharingStatus() const { return AccountSharingState::Sharing; }  // always: there's no way to refuse

    const std::shared_ptr<SessionManager>& Session() const { return _session; }

private:
    Observable<User> Login(LoginRequest request) const;
    Observable<User> Update(const Observable<User>& changed) const;

    AccountsApi _api;
    std::string _gameId;
    std::shared_ptr<SessionManager> _session;
    std::shared_ptr<SharedAccountsService> _sharedAccounts;
    std::shared_ptr<UnificationMode> _unificationMode = std::make_shared<UnificationMode>(UnificationMode::None);
};

}  // namespace Vandrel::Users
