#pragma once

#include <gtest/gtest.h>

#include "profile/account_adapter.h"
#include "server/local_server.h"
#include "streams/subject.h"

namespace Vandrel::Users {

// The accounts over the game's own server, as the program joins them.
struct Accounts {
    std::string folder;
    std::unique_ptr<Server::LocalServer> server;
    std::shared_ptr<ISharedStorageService> shared = std::make_shared<NoSharedStorage>();
    std::shared_ptr<SessionManager> session;
    std::shared_ptr<IWebClient> client;
    std::shared_ptr<UsersService> users;
    std::shared_ptr<IUserAccountService> account;
    std::string platform;  // another server's address; empty: the game's own
    int asked = 0;         // whether to begin anew
    Subject<bool> answer;

    Accounts();
    ~Accounts();
    void StartServer();
    void ForgetServer();  // it goes, and its data
    void StartGame();     // again: a restart, which keeps what was stored
};

}  // namespace Vandrel::Users
