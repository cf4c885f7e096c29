#pragma once

#include "core/database.h"
#include "core/economy.h"
#include "core/message.h"

#include <deque>
#include <random>

namespace Vandrel::Server {

// One request on its way through a feature, inside a transaction of its own.
class Call {
public:
    using PathParts = std::vector<std::pair<std::string_view, std::string>>;

    Call(const Request& request, Database& database, const Economy& economy, std::int64_t now, std::string user, PathParts path, std::uint64_t seed,
         std::deque<std::string>& luck)
        : request(request), database(database), economy(economy), now(now), user(std::move(user)), _path(std::move(path)), _seed(seed), _luck(luck) {}

    const Request& request;
    Database& database;
    const Economy& economy;
    const std::int64_t now;  // ticks
    const std::string user;  // owner of the token; empty where the endpoint asks for none

    const std::string& Path(std::string_view name) const;  // the value of ":name" in the endpoint's path
    std::int64_t PathNumber(std::string_view name) const;
    std::string Query(const std::string& name, std::string_view otherwise = "") const;
    const JsonValue& Body() const;  // 400 when it is no JSON object or array

    // For whatever needn't be a secret. It repeats with the server's seed, whatever else is being answered meanwhile; `of`
    // keeps several uses within one request apart.
    std::mt19937 Chance(std::int64_t of = 0) const;
    // What a tour wants to come of the next draw ("lose", "500"); empty: leave it to chance. Ask once a draw.
    std::string Luck() const;

    Ledger Balances() const { return {database, economy, user, now}; }

    // For work that takes long and needs no data, like hashing a password: others are answered meanwhile, then this request
    // begins again and finds the result under its name. So nothing but the database may have been changed before.
    const std::string& Aside(const std::string& name, std::function<std::string()> work) const;
    struct Postponed {
        std::string name;
        std::function<std::string()> work;
    };
    std::map<std::string, std::string> done;

private:
    PathParts _path;
    std::uint64_t _seed;
    std::deque<std::string>& _luck;
    mutable std::optional<JsonValue> _body;
};

enum class Access {
    Open,    // no token needed
    Player,  // any valid token
    Owner,   // the token of the player whom ":user" names
};

using Handler = std::function<Reply(Call&)>;

// What a feature adds to the server. A part of a path that begins with ":" takes any text.
class Registration {
public:
    virtual ~Registration() = default;

    virtual const std::string& Assets() const = 0;    // the folder of the game's assets
    virtual const std::string& Data() const = 0;      // the folder of the players' data
    virtual const std::string& Pictures() const = 0;  // what the build baked for it, as PNG: the questions' pictures, below wheels/ the wheel's skins
    virtual void Tables(const char* statements) = 0;
    // What would take too long at each start: only FaultsInAssets asks for it.
    virtual void OnCheck(const std::function<void(const std::function<void(const JsonError&)>& wrong)>&) {}
    virtual void Endpoint(const char* method, const char* path, Access access, Handler handler) = 0;

    void Get(const char* path, Access access, Handler handler) { Endpoint("GET", path, access, std::move(handler)); }
    void Post(const char* path, Access access, Handler handler) { Endpoint("POST", path, access, std::move(handler)); }
    void Put(const char* path, Access access, Handler handler) { Endpoint("PUT", path, access, std::move(handler)); }
    void Delete(const char* path, Access access, Handler handler) { Endpoint("DELETE", path, access, std::move(handler)); }

    // Comments are allowed. Errors name file and line; what doesn't fit for other reasons is told with JsonValue::Wrong.
    JsonValue ReadAsset(const std::string& path) const;
};

// A feature is one function that registers it, called after its folder below features/: PickAPrizeFeature in
// pick_a_prize/feature.cpp. The build finds them by itself.
using Feature = void (*)(Registration&);
std::vector<Feature> AllFeatures();

}  // namespace Vandrel::Server
