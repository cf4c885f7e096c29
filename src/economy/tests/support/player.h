#pragma once

#include <gtest/gtest.h>

#include "economy/user_resources.h"
#include "foundation/event.h"
#include "server/local_server.h"
#include "streams/scheduler.h"

namespace Vandrel::Economy {

// A player who is logged in at the game's own server, with the economy as the program joins it.
struct Player : testing::Test {
    MainLoop loop;
    std::string folder;
    std::unique_ptr<Server::LocalServer> server;
    std::vector<std::string> told;  // what analytics heard: "ecn_currency_spent coins 100 extra_life"
    Lifetime life;

    Player();
    ~Player() override;
    void StartGame();                     // again: a restart, which keeps what was stored
    void LogIn(const std::string& name);  // as somebody new

    // The stream's last item, or its error's text in `error`.
    template <class T>
    T Get(const Observable<T>& stream) {
        T last{};
        error.clear();
        stream.Subscribe(
            life, [&](const T& item) { last = item; }, [&](const std::exception& e) { error = e.what(); });
        loop.Settle();
        return last;
    }
    std::string error;

    // As the server has it now, whatever the game believes: "coins 300, lives 5, ..."
    std::map<std::string, std::int64_t> Ledger();
};

}  // namespace Vandrel::Economy
