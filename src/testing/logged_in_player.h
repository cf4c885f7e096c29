#pragma once

#include <gtest/gtest.h>

#include "engine/program.h"
#include "server/local_server.h"
#include "streams/scheduler.h"
#include "users/session_manager.h"

namespace Vandrel {

// Ana, who is logged in at the game's own server, with the backend and the accounts as the program joins them. Features
// are joined on top, as in the program, too; its library is among the TEST_USES then:
//
//     struct Shopping : LoggedInPlayer {
//         Shopping() : LoggedInPlayer(Store::RegisterStore) {}
//     };
struct LoggedInPlayer : testing::Test {
    Program program;
    std::string folder;  // what the server keeps
    std::unique_ptr<Server::LocalServer> server;
    std::string error;  // of the last Get
    Lifetime life;
    int port = 0;  // the server keeps it

    explicit LoggedInPlayer(const std::function<void()>& join = nullptr);
    ~LoggedInPlayer() override;

    // Again, after server.reset(): with what it kept, and the questions' pictures from that folder, if not the game's.
    void SwitchOnServer(const std::string& pictures = "");
    void RestartGame();                           // what was only in memory is gone
    Users::User LogIn(const std::string& name);   // as somebody new
    static void Become(const Users::User& user);  // as somebody who has been here

    void Pass(double seconds) { program.Advance(TimeSpan::FromSeconds(seconds)); }
    void Settle();  // until nothing is under way; the clock stands still

    // The last item that the stream gives at once, or in that time; its error's text stands in `error`. A client that can't
    // get through to the server tries again for about ten seconds.
    template <class T>
    T Get(const Observable<T>& stream, double seconds = 0) {
        const auto last = std::make_shared<T>();  // the stream may go on
        error.clear();
        stream.Subscribe(
            life, [last](const T& item) { *last = item; }, [this](const std::exception& e) { error = e.what(); });
        Settle();
        if (seconds > 0) Pass(seconds);
        return *last;
    }

    // As the server has it now, whatever the game believes: coins 300, lives 5, ...
    std::map<std::string, std::int64_t> Ledger();
};

}  // namespace Vandrel
