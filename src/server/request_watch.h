#pragma once

#include <chrono>
#include <map>
#include <mutex>
#include <set>
#include <thread>

namespace Vandrel::Server {

// Breaks connections that take too long to say what they want, or say too much. The library below would wait for as long
// as a byte comes now and then, on one of its few threads, and keep headers of any length.
class RequestWatch {
public:
    explicit RequestWatch(int port);  // on which the requests come
    ~RequestWatch();

    // Meanwhile it's our own time that goes; afterwards the answer is on its way. Whom it is for is the other end's port.
    class Answering {
    public:
        Answering(RequestWatch& watch, int from);
        ~Answering();

    private:
        RequestWatch& _watch;
        int _from;
    };

private:
    using Moment = std::chrono::steady_clock::time_point;
    struct Connection;
    void Look(std::set<Connection>& seen);
    Moment HeldSince(const Connection& connection);
    void SetAnswered(int from, Moment at);

    const int _port;
    std::mutex _lock;
    std::map<int, Moment> _answered;  // in the future: not yet
    std::jthread _thread;
};

}  // namespace Vandrel::Server
