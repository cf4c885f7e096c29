#pragma once

#include "json/value.h"

#include <optional>

namespace Vandrel::Server {

// A season runs for a week, from Monday 04:00 UTC. Times are seconds since 1970 here.
struct Season {
    std::int64_t id;  // the weeks since 1970
    static Season At(std::int64_t time);
    std::int64_t Begin() const;
    std::int64_t End() const { return Season{id + 1}.Begin(); }
    int DayOf(std::int64_t time) const;  // 0 to 6
};
using Days = std::array<std::int64_t, 7>;  // trophies won on each day of a season

// Server/leagues.json: the ladder, what its places pay, and who sails along.
class LeagueTable {
public:
    struct League {
        std::string name;
        std::int64_t rises;  // the score that just rises
        std::int64_t coins;  // of the first place
    };
    struct Prize {
        std::string resource;
        std::int64_t amount;
    };
    struct Tier {
        std::string name;
        int lastPlace;
        std::int64_t percent;  // of the first place's coins
        std::vector<Prize> more;
    };

    explicit LeagueTable(const JsonValue& data);

    int Highest() const { return int(_leagues.size()); }
    const League& At(int league) const { return _leagues.at(std::size_t(league - 1)); }  // from 1
    const std::vector<Tier>& Tiers() const { return _tiers; }
    const Tier& TierOf(int place) const;
    std::vector<Prize> PrizesOf(int league, const Tier& tier) const;
    const std::vector<std::string>& Sailors() const { return _sailors; }

    static constexpr int Places = 30;  // the player and 29 rivals
    static constexpr int LastToRise = 5, FirstToFall = 26;
    int LeagueAfter(int league, int place) const;

private:
    std::vector<League> _leagues;
    std::vector<Tier> _tiers;
    std::vector<std::string> _sailors;
};

// Another sailor's season.
class Rival {
public:
    struct Gain {
        std::int64_t time, trophies;
    };
    Rival(int sailor, std::vector<Gain> gains) : Sailor(sailor), _gains(std::move(gains)) {}
    std::int64_t ScoreAt(std::int64_t time) const;

    int Sailor;  // whose name and face it has: its number in the table

private:
    std::vector<Gain> _gains;
};

// They keep near whoever plays: each morning they aim anew at where the player was heading the evening before, so that a good week
// beats them, but no single evening. What happens on a day changes nothing in it, nor in those before. The same on every machine.
std::vector<Rival> RivalsOf(const LeagueTable& table, const std::string& player, Season season, int league, std::int64_t joined, const Days& won);

struct Standing {
    int sailor;  // -1: the player
    std::int64_t score;
};
// From the first place on. With equal scores the player stands first.
std::vector<Standing> Ranking(const std::vector<Rival>& rivals, std::int64_t time, std::int64_t playersScore);
int PlaceOfPlayer(const std::vector<Standing>& ranking);  // from 1

}  // namespace Vandrel::Server
