#pragma once

#include "core/database.h"

#include <array>

namespace Vandrel {
class JsonValue;
}

namespace Vandrel::Server {

constexpr std::int64_t TicksPerSecond = 10'000'000;

enum class Resource { Coins, Lives, BombPowerUp, RightAnswerPowerUp, NoAds };
constexpr int ResourceCount = 5;
const char* NameOf(Resource resource);
Resource ResourceNamed(std::string_view name);  // in any letter case; 400 when there is none

// What a new player starts with, and how lives refill.
struct Economy {
    std::array<std::int64_t, ResourceCount> initial{};
    std::int64_t fullLives = 5;
    std::int64_t secondsPerLife = 1800;

    static Economy From(const JsonValue& data);
};

struct Change {
    Resource resource;
    std::int64_t amount;  // negative: spent
};
std::vector<Change> ThingsIn(const JsonValue& data);  // of an asset: {"coins": 40, "lives": 1}, each at least once

// What one player owns. Every path that reads, earns or spends goes through here, so there is one balance of each thing.
// Ad-free time is counted in seconds and runs out by itself; lives refill one by one up to the full number, while bought
// ones may stand above it.
class Ledger {
public:
    Ledger(Database& database, const Economy& economy, std::string user, std::int64_t now);

    static void MakeTables(Database& database);

    void Open();  // gives a new player the initial amounts

    std::int64_t Amount(Resource resource) const;
    std::int64_t Room(Resource resource) const;  // how much more of it fits
    std::int64_t SecondsToNextLife() const;      // 0 while none is coming

    // All changes or none: 409 when one asks for more than there is at its turn.
    void Apply(const std::vector<Change>& changes);
    void GiveLifeBack();  // of a won level, unless time has already replaced it

private:
    void Refill();
    void Save() const;

    Database& _database;
    const Economy& _economy;
    std::string _user;
    std::int64_t _now;
    std::array<std::int64_t, ResourceCount> _amounts{};  // of NoAds: the tick at which the time is over
    std::int64_t _nextLife = 0;                          // tick; 0 or less while lives are full
};

}  // namespace Vandrel::Server
