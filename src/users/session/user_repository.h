#pragma once

#include "users/session_manager.h"

namespace Vandrel::Users {

// Both users on the device, over restarts. Their records hold tokens, so they lie among the secrets.
class PlayerPrefsUserRepository final : public IUserRepository {
public:
    PlayerPrefsUserRepository();
    Maybe<User> Get() override { return _user; }
    Maybe<User> GetPreviousUser() override { return _previousUser; }
    void Put(const User& user) override;
    void PutPreviousUser(const User& user) override;

private:
    Maybe<User> _user, _previousUser;
};

}  // namespace Vandrel::Users
