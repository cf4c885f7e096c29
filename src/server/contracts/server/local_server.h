#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

namespace Vandrel::Server {

struct LocalServerSettings {
    std::string data;      // folder of the database; made when missing
    std::string assets;    // the game's assets folder
    std::string pictures;  // folder of the questions' pictures, which the build bakes from assets/questions
    int port = 0;          // 0: any free one
    // Universal time in 100 ns ticks since year 1. Called from the server's threads. Absent: the machine's clock.
    std::function<std::int64_t()> now;
    // Of questions, answers' places and players' numbers: with the same one, the same requests at the same times get the
    // same answers. 0: another one each time.
    std::uint64_t seed = 0;
    // Starts also when nothing can be written, and answers 507 until it can. For players who see no log.
    bool waitsForRoom = false;
};

// The player data can't be written: the disk is full or write-protected, or the folder belongs to somebody else.
class CannotKeepData : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Answers for both backends over HTTP on the loopback interface, on threads of its own, from construction until
// destruction. Throws std::runtime_error with a readable message when it can't start, for want of room CannotKeepData.
class LocalServer {
public:
    explicit LocalServer(LocalServerSettings settings);
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;
    LocalServer& operator=(const LocalServer&) = delete;

    int Port() const;
    std::string BackendUrl() const;  // for the setting of the same name, http://127.0.0.1:PORT/backend
    std::string UrlPrefix() const;   // likewise, http://127.0.0.1:PORT/platform/games/

    // Off: connections break, as if the machine behind them were gone. What was being worked on is still applied.
    void SetAnswering(bool answering);

    // What comes of the next draws, one word each, in place of chance: "win" or "lose" where gifts are picked, an amount on
    // the lucky spin's wheel.
    void SetLuck(const std::vector<std::string>& ofTheNextDraws);

    // It was damaged, and what the last good start had found took its place.
    bool PlayerDataWasRestored() const;

private:
    struct Inside;
    std::unique_ptr<Inside> _inside;
};

}  // namespace Vandrel::Server
