// Leagues of a week. Nothing runs by itself: which season it is, how the rivals stand and who has risen all follow from the
// clock and from when the player joined.
#include "core/text.h"
#include "features/accounts/accounts.h"
#include "features/collectibles/collection.h"
#include "features/leagues/rivals.h"

namespace Vandrel::Server {

namespace {

// One row of leagues is a player's week, with the total of trophies; league_days splits the same
// trophies by day, 0 to 6. The total ranks the player, the days steer how high the rivals aim.
const char* const Tables = R"(
    CREATE TABLE IF NOT EXISTS leagues (
        user TEXT NOT NULL, season INTEGER NOT NULL, league INTEGER NOT NULL, joined INTEGER NOT NULL, score INTEGER NOT NULL,
        collected INTEGER NOT NULL, PRIMARY KEY (user, season)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS league_days (
        user TEXT NOT NULL, season INTEGER NOT NULL, day INTEGER NOT NULL, score INTEGER NOT NULL, PRIMARY KEY (user, season, day)) WITHOUT ROWID;
)";  // joined: seconds since 1970, 0 for who has only won trophies yet

// Caps the quantity that the event route accepts for CORRECT_ANSWER; every other event counts once
// a call.
constexpr std::int64_t MostAnswersOfALevel = 20;

// A season that somebody sails in, or has.
struct Voyage {
    Season season;
    int league;
    // When the player joined, in seconds since 1970, and the trophies won in that season,
    // including those from before joining.
    std::int64_t joined, score;
};

// One player at the moment of one request. Win gathers trophies, Join enters the running season,
// and Collect pays for a finished one, after which Join is possible again. It keeps references to
// the call and the table, so it must not outlive the request.
class Sailor {
public:
    Sailor(Call& call, const LeagueTable& table) : _call(call), _table(table), _now(UnixMilliseconds(call.now) / 1000), _season(Season::At(_now)) {}

    // Works from the clock in milliseconds and not from _now, which has already been cut to whole
    // seconds.
    std::int64_t MillisecondsLeft() const { return _season.End() * 1000 - UnixMilliseconds(_call.now); }
    Season Running() const { return _season; }

    std::optional<Voyage> UnderWay() const {
        // The condition on joined leaves out the row that Win creates for somebody who has
        // trophies but hasn't joined yet.
        return Find("SELECT season, league, joined, score FROM leagues WHERE user = ? AND season = ? AND joined > 0");
    }
    // One that is over and hasn't been paid. Until it is, no other one begins.
    std::optional<Voyage> Owed() const {
        return Find(R"(SELECT season, league, joined, score FROM leagues
                       WHERE user = ? AND season < ? AND joined > 0 AND collected = 0 ORDER BY season DESC LIMIT 1)");
    }

    std::vector<Standing> RankingOf(const Voyage& voyage) const {
        // The rivals are worked out anew on each call from stored values. Time stops at the end of
        // the season, so a finished ranking reads the same whenever it is asked for, and Collect
        // pays for the place that Status has shown.
        return Ranking(RivalsOf(_table, _call.user, voyage.season, voyage.league, voyage.joined, DaysOf(voyage)), std::min(_now, voyage.season.End()),
                       voyage.score);
    }

    void Join() const {
        if (UnderWay() || Owed()) throw Refusal(409, "this player sails in a league already", "RL_301");
        // The last season joined decides, however many weeks ago it was; weeks without joining
        // neither raise nor lower the player. Whoever has never joined starts in league 1.
        const std::optional<Voyage> last = Find(R"(SELECT season, league, joined, score FROM leagues
                                                   WHERE user = ? AND season < ? AND joined > 0 ORDER BY season DESC LIMIT 1)");
        const int league = last ? _table.LeagueAfter(last->league, PlaceOfPlayer(RankingOf(*last))) : 1;
        // The row may exist already, made by Win before the player joined. Then only league and
        // joined are set and the score stays: 30 trophies won on Monday still count for who joins
        // on Wednesday.
        _call.database.Run(R"(INSERT INTO leagues (user, season, league, joined, score, collected) VALUES (?, ?, ?, ?, 0, 0)
                              ON CONFLICT (user, season) DO UPDATE SET league = excluded.league, joined = excluded.joined)",
                           _call.user, _season.id, league, _now);
    }
    void Win(std::int64_t trophies) const {
        // Works whether or not the player has joined. A new row gets league 0 and joined 0, which
        // hides it from UnderWay and Owed until Join fills both in.
        _call.database.Run(R"(INSERT INTO leagues (user, season, league, joined, score, collected) VALUES (?, ?, 0, 0, ?, 0)
                              ON CONFLICT (user, season) DO UPDATE SET score = score + excluded.score)",
                           _call.user, _season.id, trophies);
        // The same trophies again, by day. Both statements have to add the same amount, or the
        // rivals would be measured against another score than the one the player is ranked by.
        _call.database.Run(R"(INSERT INTO league_days (user, season, day, score) VALUES (?, ?, ?, ?)
                              ON CONFLICT (user, season, day) DO UPDATE SET score = score + excluded.score)",
                           _call.user, _season.id, _season.DayOf(_now), trophies);
    }
    std::vector<LeagueTable::Prize> Collect() const {
        const std::optional<Voyage> owed = Owed();
        // What is owed comes first. Only when nothing is owed do the two refusals tell a season
        // still running from no season at all.
        if (!owed && UnderWay()) throw Refusal(409, "the season isn't over", "RL_303");
        if (!owed) throw Refusal(409, "there is nothing to collect", "RL_302");
        // From ranking to place, from place to tier, from tier to prizes, all for the league the
        // player sailed in then, not the one that Join will work out next.
        const auto prizes = _table.PrizesOf(owed->league, _table.TierOf(PlaceOfPlayer(RankingOf(*owed))));
        std::vector<Change> changes;
        for (const LeagueTable::Prize& prize : prizes) changes.push_back({ResourceNamed(prize.resource), prize.amount});
        _call.Balances().Apply(changes);
        Collection(_call).Give("frame_league");
        // From here on Owed no longer finds this season, which both prevents a second payment and
        // lets the player join again.
        _call.database.Run("UPDATE leagues SET collected = 1 WHERE user = ? AND season = ?", _call.user, owed->season.id);
        return prizes;
    }

private:
    Days DaysOf(const Voyage& voyage) const {
        // Starts with zeros, so days without a row count as days without trophies. The stored days
        // come from Season::DayOf, which stays within 0 to 6, and serve directly as indexes.
        Days won{};
        for (const DatabaseRow& row :
             _call.database.Rows("SELECT day, score FROM league_days WHERE user = ? AND season = ?", _call.user, voyage.season.id))
            won[std::size_t(row.Integer(0))] = row.Integer(1);
        return won;
    }
    // Every statement given here needs two placeholders, for the user and the running season in
    // this order, and must select season, league, joined and score, since the columns are read by
    // position.
    std::optional<Voyage> Find(const char* statement) const {
        const auto row = _call.database.Row(statement, _call.user, _season.id);
        if (!row) return std::nullopt;
        return Voyage{{row->Integer(0)}, int(row->Integer(1)), row->Integer(2), row->Integer(3)};
    }

    Call& _call;
    const LeagueTable& _table;
    // Seconds since 1970. It must stay declared before _season, because members are initialised in
    // the order of their declaration and _season is computed from it.
    std::int64_t _now;
    Season _season;
};

JsonValue Told(const std::vector<LeagueTable::Prize>& prizes) {
    JsonValue list = JsonValue::Array();
    for (const LeagueTable::Prize& prize : prizes) list.Append(JsonValue::Object({{"resource", prize.resource}, {"amount", prize.amount}}));
    return list;
}

JsonValue TiersOf(const LeagueTable& table, int league) {
    JsonValue tiers = JsonValue::Array();
    for (const LeagueTable::Tier& tier : table.Tiers())
        tiers.Append(JsonValue::Object({{"tier", tier.name}, {"rewards", Told(table.PrizesOf(league, tier))}}));
    return tiers;
}

JsonValue NameAndNumber(const LeagueTable& table, int league) {
    // The number of a league goes out twice, as text for the id and as a number for the prefab.
    return JsonValue::Object({{"id", std::to_string(league)}, {"name", table.At(league).name}, {"prefab_id", league}});
}

JsonValue LeagueOf(const LeagueTable& table, int league) {
    // Describes a neighbouring league together with the place that leads there: the last one that
    // rises or the first one that falls.
    const auto next = [&](int other, int threshold) {
        JsonValue told = NameAndNumber(table, other);
        told.Set("threshold", threshold);
        return told;
    };
    JsonValue told = NameAndNumber(table, league);
    // The highest league has nothing to ascend to and league 1 nothing to descend to, so the key
    // is left out there. This matches LeagueAfter, which keeps players within the same bounds.
    if (league < table.Highest()) told.Set("ascend", next(league + 1, LeagueTable::LastToRise));
    if (league > 1) told.Set("descend", next(league - 1, LeagueTable::FirstToFall));
    return told;
}

JsonValue PositionsOf(Call& call, const LeagueTable& table, const std::vector<Standing>& ranking) {
    JsonValue positions = JsonValue::Array();
    for (std::size_t i = 0; i < ranking.size(); ++i) {
        const Standing& one = ranking[i];
        // The ranking is sorted from the best down, so the index gives the place: index 0 is place
        // 1.
        const int place = int(i) + 1;
        // A negative number marks the player, who appears under the real id and account name. A
        // rival's number is an index into the table's sailors, and the "r" keeps it from looking
        // like a bare number: sailor 12 becomes "r12".
        const JsonValue user =
            one.sailor < 0 ? JsonValue::Object({{"id", call.user}, {"name", Accounts(call).Get(call.user)->name}})
                           : JsonValue::Object({{"id", "r" + std::to_string(one.sailor)}, {"name", table.Sailors()[std::size_t(one.sailor)]}});
        positions.Append(JsonValue::Object({{"user", user}, {"score", one.score}, {"tier", table.TierOf(place).name}, {"position", place}}));
    }
    return positions;
}

Reply Status(Call& call, const LeagueTable& table) {
    const Sailor sailor(call, table);
    // An unpaid season goes before the running one, so a player sees the old result, with no time
    // remaining, until it is collected. The second variable reads the first, so their order
    // matters.
    const std::optional<Voyage> owed = sailor.Owed(), voyage = owed ? owed : sailor.UnderWay();
    JsonValue told = JsonValue::Object({{"season_id", voyage ? voyage->season.id : sailor.Running().id},
                                        {"status", owed     ? "PENDING_COLLECT"
                                                   : voyage ? "IN_PROGRESS"
                                                            : "PENDING_JOIN"},
                                        {"remaining_time", owed ? 0 : sailor.MillisecondsLeft()},
                                        {"tier_rewards", voyage ? TiersOf(table, voyage->league) : JsonValue::Array()},
                                        {"positions", voyage ? PositionsOf(call, table, sailor.RankingOf(*voyage)) : JsonValue::Array()}});
    if (voyage) told.Set("league", LeagueOf(table, voyage->league));
    return Reply::Json(told);
}

Reply RunningSeason(Call& call, const LeagueTable& table) {
    // The same for all players: it depends on the clock alone. Seasons count in seconds, hence the
    // factor of 1000 on both dates.
    const Season season = Season::At(UnixMilliseconds(call.now) / 1000);
    JsonValue leagues = JsonValue::Array();
    for (int league = 1; league <= table.Highest(); ++league)
        leagues.Append(JsonValue::Object({{"league_id", std::to_string(league)},
                                          {"league_name", table.At(league).name},
                                          {"league_prefab_id", league},
                                          {"tier_rewards", TiersOf(table, league)}}));
    return Reply::Json(JsonValue::Object(
        {{"season",
          JsonValue::Object(
              {{"id", season.id}, {"start_date", season.Begin() * 1000}, {"end_date", season.End() * 1000}, {"league_rewards", leagues}})}}));
}

}  // namespace

void LeaguesFeature(Registration& server) {
    server.Tables(Tables);
    const JsonValue data = server.ReadAsset("Server/leagues.json");
    // The handlers copy this pointer, so the table lives as long as they do, well beyond the end
    // of this function.
    const auto table = std::make_shared<LeagueTable>(data);
    // A list and not a map, because the score-events route tells the events in the order of the
    // file.
    std::vector<std::pair<std::string, std::int64_t>> events;
    for (const JsonMember& event : data.At("events").Members()) {
        events.emplace_back(event.key, event.value.AsInteger());
        // The number that a finished island shows.
        if (events.size() == 1)
            events.emplace_back("MAP_COMPLETE", server.ReadAsset("Server/configuration/leagues.json").Integer("trophies_map_completed"));
    }

    server.Get("/platform/games/:game/ranking-leagues/current-season", Access::Player, [=](Call& call) { return RunningSeason(call, *table); });
    server.Get("/platform/games/:game/ranking-leagues/score-events", Access::Player, [=](Call&) {
        JsonValue told = JsonValue::Array();
        for (const auto& [name, points] : events) told.Append(JsonValue::Object({{"name", name}, {"points", points}}));
        return Reply::Json(JsonValue::Object({{"events", told}}));
    });
    server.Get("/platform/games/:game/users/:user/ranking-leagues/status", Access::Owner, [=](Call& call) { return Status(call, *table); });
    server.Post("/platform/games/:game/users/:user/ranking-leagues", Access::Owner, [=](Call& call) {
        Sailor(call, *table).Join();
        return Reply();
    });
    server.Post("/platform/games/:game/users/:user/ranking-leagues/collect", Access::Owner, [=](Call& call) {
        return Reply::Json(JsonValue::Object({{"rewards", Told(Sailor(call, *table).Collect())}}));
    });
    server.Post("/backend/rankingleagues/users/:user/join", Access::Owner, [=](Call& call) {
        const Sailor sailor(call, *table);
        // Joining twice is silently fine here, while the platform route above calls Join directly
        // and passes on its refusal with 409.
        if (!sailor.UnderWay() && !sailor.Owed()) sailor.Join();
        return Reply();
    });
    server.Post("/backend/rankingleagues/users/:user/event/:event/quantity/:quantity", Access::Owner, [=](Call& call) {
        const std::string& name = call.Path("event");
        const std::int64_t quantity = call.PathNumber("quantity");
        const auto event = std::find_if(events.begin(), events.end(), [&](const auto& one) { return one.first == name; });
        if (event == events.end()) throw BadInput("nothing is paid for such an event");
        // Between 1 and 20 for CORRECT_ANSWER, exactly 1 for the rest. This bounds what a single
        // call can add and keeps the product below small.
        if (quantity < 1 || quantity > (name == "CORRECT_ANSWER" ? MostAnswersOfALevel : 1)) throw BadInput("nobody can do that so often at once");
        // Points times quantity: 5 answers at 3 points would give 15 trophies. It isn't asked
        // whether the player has joined, since Win keeps trophies for later.
        Sailor(call, *table).Win(event->second * quantity);
        return Reply();
    });
}

}  // namespace Vandrel::Server
