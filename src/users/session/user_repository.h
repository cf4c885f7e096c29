#pragma once

#include "users/session_manager.h"

namespace Vandrel::Users {

// Both users on the device, over restarts. Their records hold tokens, so they lie among the secrets. Each server has
// players of its own: what one doesn't know, another still does.
class PlayerPrefsUserRepository final : public IUserRepository {
public:
    explicit PlayerPrefsUserRepository(const std::string& server = "");  // its address; empty: the one inside the program
    Maybe<User> Get() override { return _user; }
    Maybe<User> GetPreviousUser() override { return _previousUser; }
    void Put(const User& user) override;
    void PutPreviousUser(const User& user) override;
    std::string LastGuest() override;

private:
    std::string _server;
    Maybe<User> _user, _previousUser;
};

}  // namespace Vandrel::Users
