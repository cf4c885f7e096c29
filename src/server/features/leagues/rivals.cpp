/*
 * Invents the rivals of a league week and ranks the player among them, without storing anything
 * about them. RivalsOf picks the sailors, gives each a rank and an aim, and lets Play spread that
 * aim over timed gains; Ranking then adds up the gains until a moment and sorts. All chance comes
 * from Dice, seeded by player, season and purpose, so equal input gives equal rivals. Adding,
 * removing or reordering draws therefore changes the rivals of seasons already under way. The
 * league table supplies goals, names and prizes.
 */
#include "features/leagues/rivals.h"

#include "core/economy.h"

#include <algorithm>
#include <numeric>

namespace Vandrel::Server {

namespace {

constexpr std::int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Week = 7 * Day;
// The first of January 1970 was a Thursday, so four days later is a Monday. Seasons thus change on
// Mondays at 04:00 UTC.
constexpr std::int64_t FirstMonday = 4 * Day + 4 * Hour;

// What each rival aims at, the best first, in percent of the score that just rises.
constexpr std::array<std::int64_t, LeagueTable::Places - 1> Aims = {161, 137, 121, 105, 100, 95, 90, 86, 81, 77, 72, 67, 63, 59, 54,
                                                                    50,  45,  41,  37,  33,  29, 25, 21, 18, 15, 11, 8,  5,  2};
constexpr std::int64_t ShortestRace = Day;  // else whoever joins in the last hours wins by a handful
// The score that just rises, as long as nobody knows the player: trophies a day. Later: percent of where the player is heading.
constexpr std::int64_t AnEvening = 20, Near = 68;
constexpr int FirstWithMoods = 5;  // who may give up or sleep late, from the best but so many

// Plain arithmetic: the standard library's distributions differ between machines, and its hashes between runs.
class Dice {
public:
    // The last argument separates the purposes, so that names, ranks and each rival draw from
    // different sequences for the same player and season. Unsigned arithmetic wraps around by
    // definition, which keeps the result equal on all machines.
    Dice(const std::string& player, std::int64_t season, std::uint64_t of) : _state(0xCBF29CE484222325u ^ of * 0x9E3779B97F4A7C15u) {
        // Whether a plain char is signed depends on the platform; without the cast, characters
        // beyond ASCII could give different seeds.
        for (const char c : player) _state = (_state ^ static_cast<unsigned char>(c)) * 0x100000001B3u;
        _state += static_cast<std::uint64_t>(season) * 0xC2B2AE3D27D4EB4Fu;
    }
    // Both ends are included: Between(2, 4) gives 2, 3 or 4. The upper end must not lie below the
    // lower one. Each call moves the state on, so the order of calls is part of the result.
    std::int64_t Between(std::int64_t least, std::int64_t most) {
        _state += 0x9E3779B97F4A7C15u;
        std::uint64_t mixed = (_state ^ _state >> 30) * 0xBF58476D1CE4E5B9u;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EBu;
        return least + std::int64_t((mixed ^ mixed >> 31) % std::uint64_t(most - least + 1));
    }
    std::vector<int> Shuffled(int count) {
        std::vector<int> numbers(static_cast<std::size_t>(count));
        std::iota(numbers.begin(), numbers.end(), 0);
        // Swaps each position, from the last down, with one at or before it, so every number stays
        // in the list exactly once.
        for (std::int64_t i = count - 1; i > 0; --i) std::swap(numbers[std::size_t(i)], numbers[std::size_t(Between(0, i))]);
        return numbers;
    }

private:
    std::uint64_t _state;
};

// FirstRival has to stay last: the sailor's number is added to it, and a purpose placed after it
// would share a sequence with a rival.
enum Use : std::uint64_t { Names, Ranks, FirstRival };

// Three of them were there the week before.
std::vector<int> SailorsOf(const LeagueTable& table, const std::string& player, std::int64_t season) {
    const int all = int(table.Sailors().size());
    // Last week's list was filled from the front of this same shuffle, so its first three were
    // certainly among last week's rivals.
    std::vector<int> chosen = Dice(player, season - 1, Names).Shuffled(all);
    chosen.resize(3);
    for (const int sailor : Dice(player, season, Names).Shuffled(all)) {
        if (chosen.size() == Aims.size()) break;
        if (std::find(chosen.begin(), chosen.end(), sailor) == chosen.end()) chosen.push_back(sailor);
    }
    return chosen;
}

// The score that just rises, as it looks on each day: the league's own, or one near the player.
Days GoalsOf(const LeagueTable::League& league, Season season, std::int64_t begun, const Days& won) {
    // The league's goal shrinks with the time left: joining halfway through the week leaves half
    // of it.
    const std::int64_t own = league.rises * (season.End() - begun) / Week;
    const int first = season.DayOf(begun), days = int(won.size()) - first;
    Days goals;
    std::int64_t score = 0;
    for (int day = 0; day < int(goals.size()); ++day) {
        // Projects the player's pace over the days from joining and takes 68 percent. With joining
        // on day 2, five days count; 60 trophies before day 4 give 60 * 5 / 2 = 150, and of that
        // 102. Up to the day of joining there is no pace yet, so an assumed 20 a day is used, here
        // 100.
        const std::int64_t near =
            day > first ? score * days / (day - first) * Near / 100 : AnEvening * std::max(days, 2);  // or one evening would win the last day
        goals[std::size_t(day)] = std::max(own, near);
        // Added only after the day's goal is set, so today's trophies change the rivals from
        // tomorrow on and not while the player is winning them.
        score += won[std::size_t(day)];
    }
    return goals;
}

// He comes one to three times a day, always at about the same hours of his own day, and wins one level after the other.
std::vector<Rival::Gain> Play(Dice& dice, Season season, const Days& aims, std::int64_t from, std::int64_t end) {
    const std::int64_t days = std::max<std::int64_t>(1, (end - from) / Day);
    const std::int64_t aim = aims[std::size_t(season.DayOf(from))];
    // Higher aims need more visits: 840 over 7 days makes 120 a day, so 120 / 60 + 1 = 3. The
    // drawn number is a lower bound, which lets rivals with small aims come often too.
    const std::int64_t aDay = std::clamp<std::int64_t>(aim / days / 60 + 1, dice.Between(1, 3), 3);
    const std::int64_t morning = dice.Between(0, Day - 1);
    std::vector<std::int64_t> hours;
    for (std::int64_t i = 0; i < aDay; ++i) hours.push_back(morning + 5 * Hour * i + dice.Between(0, 2 * Hour));

    std::vector<std::int64_t> visits, shares;
    // Starts before the first day, because a visit can slide past midnight: with a morning at
    // 22:00, the third visit of the day falls at 8:00 or later on the next.
    for (std::int64_t day = from / Day - 2; day * Day < end; ++day)
        for (const std::int64_t hour : hours) {
            const std::int64_t visit = day * Day + hour + dice.Between(0, 40 * Minute);
            // Nothing begins in the last two hours, which leaves time for the levels that follow
            // one another within a visit.
            if (visit < from || visit > end - 2 * Hour) continue;
            visits.push_back(visit);
            shares.push_back(dice.Between(2, 4));
        }
    std::vector<Rival::Gain> gains;
    std::int64_t score = 0, sharesLeft = std::accumulate(shares.begin(), shares.end(), std::int64_t(0));
    for (std::size_t i = 0; i < visits.size(); ++i) {
        // Each visit takes its part of what is still missing. An aim of 100 with shares 2, 4 and 4
        // gives 20, then 80 * 4 / 8 = 40, then the last 40. If a later day's aim is below the
        // score, nothing is won, but nothing is lost either.
        std::int64_t now = visits[i], toWin = std::max<std::int64_t>(0, aims[std::size_t(season.DayOf(now))] - score) * shares[i] / sharesLeft;
        score += toWin;
        sharesLeft -= shares[i];
        bool mission = dice.Between(1, 3) == 1;
        while (toWin > 0) {
            // The exchange clears the mission at the first look, so at most the first gain of a
            // visit is a large one, and only if 20 or more are to be won. The minimum keeps the
            // gains from exceeding the visit's part.
            const std::int64_t trophies = std::min(toWin, std::exchange(mission, false) && toWin >= 20 ? dice.Between(10, 20) : dice.Between(2, 5));
            gains.push_back({now, trophies});
            toWin -= trophies;
            now += dice.Between(90, 180);
        }
    }
    return gains;
}

}  // namespace

Season Season::At(std::int64_t time) { return {(time - FirstMonday) / Week}; }
std::int64_t Season::Begin() const { return FirstMonday + id * Week; }
// Clamped, so the result can be used as an index even for a rival who began before the season or
// for its very end.
int Season::DayOf(std::int64_t time) const { return int(std::clamp<std::int64_t>((time - Begin()) / Day, 0, 6)); }

LeagueTable::LeagueTable(const JsonValue& data) {
    for (const JsonValue& row : data.At("leagues").Items()) _leagues.push_back({row.String("name"), row.Integer("rises"), row.Integer("coins")});
    for (const JsonValue& row : data.At("places").Items()) {
        Tier tier{row.String("tier"), int(row.Integer("last")), row.Integer("percent"), {}};
        for (const Change& prize : ThingsIn(row.At("more"))) tier.more.push_back({NameOf(prize.resource), prize.amount});
        _tiers.push_back(std::move(tier));
    }
    for (const JsonValue& name : data.At("sailors").Items()) _sailors.push_back(name.AsString());
    // The last tier must end at the last place; TierOf relies on it.
    if (_leagues.empty() || _tiers.empty() || _tiers.back().lastPlace != Places) throw data.Wrong("there is no league, or a place without a prize");
    // With so many names, SailorsOf can fill its list even after skipping the three it already
    // has.
    if (_sailors.size() < 2 * Places) throw data.At("sailors").Wrong("too few sailors to meet new ones each week");
}

const LeagueTable::Tier& LeagueTable::TierOf(int place) const {
    // Takes the first tier that reaches the place, so the tiers must be listed with rising last
    // places. The search stops before the last one, which is then the answer if no other fits.
    return *std::find_if(_tiers.begin(), _tiers.end() - 1, [place](const Tier& tier) { return place <= tier.lastPlace; });
}

std::vector<LeagueTable::Prize> LeagueTable::PrizesOf(int league, const Tier& tier) const {
    // Coins are rounded to the nearest ten: 250 at 150 percent are 375, and (37500 + 500) / 1000 *
    // 10 gives 380.
    std::vector<Prize> prizes{{"coins", (At(league).coins * tier.percent + 500) / 1000 * 10}};
    prizes.insert(prizes.end(), tier.more.begin(), tier.more.end());
    return prizes;
}

int LeagueTable::LeagueAfter(int league, int place) const {
    // The comparisons count as 1 or 0, so a player moves by one league at most, and not beyond the
    // first or the highest.
    return std::clamp(league + (place <= LastToRise) - (place >= FirstToFall), 1, Highest());
}

std::int64_t Rival::ScoreAt(std::int64_t time) const {
    std::int64_t score = 0;
    for (const Gain& gain : _gains)
        if (gain.time <= time) score += gain.trophies;
    return score;
}

std::vector<Rival> RivalsOf(const LeagueTable& table, const std::string& player, Season season, int league, std::int64_t joined, const Days& won) {
    // Joining three hours before the end is treated like joining a day before it, so the rivals
    // still have a race to sail.
    const std::int64_t end = season.End(), begun = std::min(joined, end - ShortestRace);
    const Days goals = GoalsOf(table.At(league), season, begun, won);
    const std::vector<int> sailors = SailorsOf(table, player, season.id);
    Dice dice(player, season.id, Ranks);
    const std::vector<int> ranks = dice.Shuffled(int(Aims.size()));
    // Drawn from the same dice after the ranks, so these two lines can't change places. The
    // numbers are ranks less 5; the best five and the last five ranks are never among them.
    std::vector<int> moods = dice.Shuffled(int(Aims.size()) - 2 * FirstWithMoods);
    std::vector<Rival> rivals;
    for (std::size_t i = 0; i < sailors.size(); ++i) {
        const int rank = ranks[i];
        Dice own(player, season.id, FirstRival + std::uint64_t(sailors[i]));
        // Varies the aim of the rank by up to 12 percent either way: 100 * 112 = 11200 of 10,000
        // turns a goal of 500 into 560.
        const std::int64_t percent = Aims[std::size_t(rank)] * own.Between(88, 112);  // of a hundredth
        Days aims = goals;
        for (std::int64_t& aim : aims) aim = aim * percent / 10'000;
        // Each began up to a day before the player, who so finds small numbers to overtake.
        const std::int64_t from = begun - own.Between(0, Day);
        // The first two numbers drawn give up and the next three wake late. A rank that isn't in
        // the list gets the list's length, which is too high for either.
        const auto mood = std::find(moods.begin(), moods.end(), rank - FirstWithMoods) - moods.begin();
        const bool givesUp = mood < 2, wakesLate = !givesUp && mood < 5 && end - from > 3 * Day;
        // Who wakes late plays only in the last two days, but with the whole aim, and so climbs
        // fast. Who gives up plays normally, then loses all gains after the middle.
        std::vector<Rival::Gain> gains = Play(own, season, aims, wakesLate ? end - 2 * Day : from, end);
        if (givesUp) std::erase_if(gains, [middle = (from + end) / 2](const Rival::Gain& gain) { return gain.time > middle; });
        rivals.emplace_back(sailors[i], std::move(gains));
    }
    return rivals;
}

std::vector<Standing> Ranking(const std::vector<Rival>& rivals, std::int64_t time, std::int64_t playersScore) {
    // The player enters as sailor -1. As equal scores are ordered by number, the player stands
    // before any rival with the same score.
    std::vector<Standing> all{{-1, playersScore}};
    for (const Rival& rival : rivals) all.push_back({rival.Sailor, rival.ScoreAt(time)});
    std::sort(all.begin(), all.end(),
              [](const Standing& a, const Standing& b) { return a.score != b.score ? a.score > b.score : a.sailor < b.sailor; });
    return all;
}

int PlaceOfPlayer(const std::vector<Standing>& ranking) {
    // Ranking puts the player in every list it makes, so the search finds an entry; places count
    // from 1.
    return 1 + int(std::find_if(ranking.begin(), ranking.end(), [](const Standing& one) { return one.sailor < 0; }) - ranking.begin());
}

}  // namespace Vandrel::Server
