#pragma once

#include "core/feature.h"

#include <mutex>

namespace Vandrel::Server {

// The server without its sockets: finds the endpoint, checks the token, and runs the request in one transaction. Called
// from any thread; requests are worked on one after the other, which is what keeps a ledger simple.
class Answering {
public:
    struct Folders {
        std::string data;
        std::string assets;
        std::string pictures;
    };

    Answering(Folders folders, std::function<std::int64_t()> now, std::uint64_t seed, const std::vector<Feature>& features = AllFeatures());
    ~Answering();

    Reply Answer(const Request& request);  // never throws
    void SetLuck(const std::vector<std::string>& ofTheNextDraws);
    bool GoesOnWithCopy() const { return _goesOnWithCopy; }

private:
    struct Endpoint;
    class Registrar;

    const Endpoint* Find(const Request& request, Call::PathParts& path) const;
    Reply Work(const Request& request);
    Reply WorkOnce(const Request& request, const Endpoint& endpoint, const Call::PathParts& path, const std::map<std::string, std::string>& done,
                   bool writes);
    void ForgetOldRequests();

    Folders _folders;
    std::function<std::int64_t()> _now;
    const std::uint64_t _seed;
    Economy _economy;
    const bool _goesOnWithCopy;
    Database _database;
    std::vector<Endpoint> _endpoints;
    std::deque<std::string> _luck;
    int _remembered = 0;
    std::mutex _mutex;
    std::mutex _aside;
};

}  // namespace Vandrel::Server
