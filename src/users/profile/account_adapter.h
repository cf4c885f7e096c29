#pragma once

#include "backend/player_identity.h"
#include "platform/users_service.h"
#include "users/user_account.h"

namespace Vandrel::Users {

// What a logout undoes outside the accounts.
struct LogoutEffects {
    std::function<bool()> isSocial;  // the player came in with Facebook
    std::shared_ptr<IAccountStep> facebookLogout;
    std::function<void(const std::string& userId)> forgetProperties;  // what analytics keeps of the user
};

using MayBeginAnew = std::function<Observable<bool>()>;  // asks the player

class PlatformUserAccountServiceAdapter final : public IUserAccountService {
public:
    PlatformUserAccountServiceAdapter(std::shared_ptr<UsersService> users, LogoutEffects logout, MayBeginAnew mayBeginAnew);

    Maybe<User> Get() override;
    Observable<UserId> GetUserIdAsync() override;
    Observable<Unit> Logout() override;
    UserId GetUserId() override;
    // New tokens for the stored user, or a guest. A user whom the platform refuses makes way for a guest too, and can log in
    // again. One who plays without an account comes back by the made-up address; if that is refused, only the player can
    // give up the journey.
    Observable<Unit> InitUser() override;
    bool HasIdentityWithProvider(const std::string& provider) override;
    UserEmail GetUserEmail() override;
    bool IsLoggedOnlyWithFacebook() override;
    bool IsLoggedWithFacebook() override { return HasIdentityWithProvider(IdentityProviders::Facebook); }
    UserName GetUserName() override;
    std::string GetPictureUrl() override;
    Observable<Unit> ChangePassword(const EmailPassword& newPassword) override;

private:
    std::shared_ptr<UsersService> _users;
    LogoutEffects _logout;
    MayBeginAnew _mayBeginAnew;
};

class LoggedUserInfoRepository final : public ILoggedUserInfoRepository {
public:
    LoggedUserInfo Get() override { return _info; }
    void SetIsNew(bool isNew) override { _info.IsNew = isNew; }

private:
    LoggedUserInfo _info;
};

// For the backends' requests: guests have a token too, but no name and no id.
class PlayerIdentity final : public IPlayerIdentity {
public:
    PlayerIdentity(std::shared_ptr<SessionManager> session, std::shared_ptr<ILoggedUserInfoRepository> info)
        : _session(std::move(session)), _info(std::move(info)) {}
    std::string UserId() const override;
    std::string AccessToken() const override;
    bool AccountIsNew() const override { return _info->Get().IsNew; }

private:
    std::shared_ptr<SessionManager> _session;
    std::shared_ptr<ILoggedUserInfoRepository> _info;
};

}  // namespace Vandrel::Users
