/*
 * Plays league seasons twice over, first with the table and the rivals alone, then through the
 * HTTP routes of a server process. The first half asks RivalsOf for the 29 opponents of a player,
 * lets Ranking sort him in by score and turns his place into next week's league with LeagueAfter.
 * The second half logs a player in and takes him through joining, winning, waiting and collecting.
 * There the order matters, as a finished season has to be collected before another can be joined.
 * Time is an argument in the first half and is moved with Pass in the second.
 */
#include "features/leagues/rivals.h"
#include "support/server_process.h"

#include <gtest/gtest.h>

#include <fstream>
#include <numeric>

namespace Vandrel::Server {
namespace {

// In seconds, like the times that Season and ScoreAt take.
constexpr std::int64_t Hour = 3600, Day = 24 * Hour;

// Read on the first call and kept for the process, so the tests share one table, made from the
// game's own leagues.json.
const LeagueTable& Table() {
    static const LeagueTable table = [] {
        std::ifstream file(HOUSE_ASSETS "/Server/leagues.json");
        return LeagueTable(JsonValue::ParseWithComments(std::string{std::istreambuf_iterator<char>(file), {}}));
    }();
    return table;
}

TEST(Rivals, NeverFallNeverJumpAndKeepToTheirPlanOverAYear) {
    // Lies 54 hours after the beginning that the next line expects: 1'778'061'600 - 1'777'867'200
    // = 194'400 seconds, from Wednesday 10:00 back to Monday 04:00 UTC. So At has to round down to
    // the start of the week.
    const Season first = Season::At(1'778'061'600);  // a Wednesday
    EXPECT_EQ(first.Begin(), 1'777'867'200) << "seasons don't begin on Monday at four";
    for (int week = 0; week < 52; ++week) {
        const Season season{first.id + week};
        // Goes through the leagues in turn, from 1 up to the highest and round again.
        const int league = week % Table().Highest() + 1;
        // Joins three hours later each week, from the first moment of the season up to 153 hours
        // after it in week 51, which still leaves 15 hours of the seven days.
        const std::int64_t joined = season.Begin() + week * 3 * Hour;
        // An uneven week with idle days and one of 200, whose last entry changes with the loop.
        const Days won{5, 80, 0, 0, 200, 30, week};
        const auto rivals = RivalsOf(Table(), "ana", season, league, joined, won);
        ASSERT_EQ(rivals.size(), 29u);
        std::set<int> sailors;
        std::int64_t wonByAll = 0;
        for (const Rival& rival : rivals) {
            sailors.insert(rival.Sailor);
            std::int64_t before = rival.ScoreAt(joined);
            // Looks every ten minutes. As joined lies a multiple of 600 seconds after the
            // beginning, the last look falls on the end itself, and before is left holding the
            // final score.
            for (std::int64_t now = joined; now <= season.End(); now += 600) {
                const std::int64_t score = rival.ScoreAt(now);
                ASSERT_GE(score, before);
                ASSERT_LE(score - before, 60) << "sailor " << rival.Sailor << " of league " << league << " jumps";
                before = score;
            }
            wonByAll += before;
        }
        EXPECT_EQ(sailors.size(), 29u) << "a sailor stands twice in the table";
        EXPECT_GT(wonByAll, 0);

        // The same arguments must give the same rivals, or the scores in a table would change from
        // one look to the next.
        const auto again = RivalsOf(Table(), "ana", season, league, joined, won);
        for (std::size_t i = 0; i < rivals.size(); ++i) EXPECT_EQ(again[i].ScoreAt(season.End()), rivals[i].ScoreAt(season.End()));
    }
}

TEST(LeagueTable, TheFirstRiseAndTheLastFallAsTheHelpSays) {
    // League, place and the league that follows. The first element is spelled as std::array so
    // that the type of the list can be deduced, and the others get by with braces. From league 3,
    // place LastToRise still leads to 4 while the place after it stays at 3. The lowest league has
    // nothing below it and the highest nothing above.
    for (const auto& [league, place, next] : {std::array{3, 1, 4}, {3, LeagueTable::LastToRise, 4}, {3, LeagueTable::LastToRise + 1, 3},
                                              {3, LeagueTable::FirstToFall - 1, 3}, {3, LeagueTable::FirstToFall, 2}, {1, 30, 1}, {Table().Highest(), 1, Table().Highest()}})
        EXPECT_EQ(Table().LeagueAfter(league, place), next) << "from league " << league << " at place " << place;
}

TEST(Rivals, AreBeatenByAGoodWeekAndByNoSingleEvening) {
    // The trophies of the seven days and the range in which the place must lie. The fourth and
    // fifth cases win nearly the same, 58 and 60, but the one that spreads them over the week
    // comes among the first five, while the one that stops after the first day ends between 6 and
    // 20.
    const struct {
        Days won;
        int best, worst;  // place
    } cases[] = {{{35, 35, 35, 35, 35, 35, 35}, 1, 4},
                 {{35, 30, 35, 35, 35, 50, 80}, 1, 1},
                 {{200, 200, 200, 200, 200, 200, 200}, 1, 4},
                 {{10, 8, 8, 8, 8, 8, 8}, 1, 5},
                 {{60, 0, 0, 0, 0, 0, 0}, 6, 20},
                 {{0, 0, 0, 0, 0, 0, 45}, 2, 6}};  // comes for the last evening
    const Season season = Season::At(1'778'061'600);
    for (const auto& one : cases)
        for (const char* player : {"ana", "eve", "17", "x"}) {
            // Whoever wins nothing on the first day joins on the last, so the case with 45 comes
            // six days and 15 hours in, on Sunday at 19:00 with nine hours left. The others join
            // on Monday at 19:00.
            const int first = one.won.front() > 0 ? 0 : 6;
            const auto rivals = RivalsOf(Table(), player, season, 1, season.Begin() + first * Day + 15 * Hour, one.won);
            const std::int64_t score = std::accumulate(one.won.begin(), one.won.end(), std::int64_t(0));
            const int place = PlaceOfPlayer(Ranking(rivals, season.End(), score));
            EXPECT_GE(place, one.best) << player << " with " << score;
            EXPECT_LE(place, one.worst) << player << " with " << score;
        }
}

// Where somebody ends up who wins as many trophies each day, and how often he has risen or fallen in the last half of the year.
std::pair<int, int> AfterAYear(const std::string& player, std::int64_t trophiesADay) {
    int league = 1, moved = 0;
    const Season first = Season::At(1'778'061'600);
    // The weeks must run in order, since each table is made for the league that the week before
    // has led to.
    for (int week = 0; week < 52; ++week) {
        const Season season{first.id + week};
        Days won;
        won.fill(trophiesADay);
        // His score is the sum of seven equal days, so 20 a day make 140.
        const auto ranking = Ranking(RivalsOf(Table(), player, season, league, season.Begin() + 10 * Hour, won), season.End(), 7 * trophiesADay);
        const int next = Table().LeagueAfter(league, PlaceOfPlayer(ranking));
        // The first 26 weeks are the climb from league 1 and don't count as unrest. In the other
        // 26 he could move each time, of which the test below allows 16.
        if (week >= 26) moved += next != league;
        league = next;
    }
    return {league, moved};
}

TEST(Rivals, HoldNobodyBack) {
    struct Case {
        std::int64_t trophiesADay;
        int least, most;  // league
    };
    // Who wins nothing must not drift upwards, and 200 a day must have led to league 10 within the
    // year.
    for (const Case& one : {Case{0, 1, 1}, {10, 2, 3}, {20, 3, 5}, {50, 6, 8}, {80, 8, 9}, {110, 9, 10}, {200, 10, 10}})
        for (const char* player : {"ana", "eve", "17", "x"}) {
            const auto [league, moved] = AfterAYear(player, one.trophiesADay);
            EXPECT_GE(league, one.least) << player << " with " << one.trophiesADay;
            EXPECT_LE(league, one.most) << player << " with " << one.trophiesADay;
            EXPECT_LE(moved, 16) << player << " with " << one.trophiesADay << " goes up and down each week";
        }
}

TEST(Rivals, AreNoEasyPreyForWhoComesInTheLastHours) {
    const Season season = Season::At(1'778'061'600);
    // 10 * Hour / 60 is 600 seconds, so these are ten minutes, three hours and twenty hours.
    for (const std::int64_t beforeTheEnd : {10 * Hour / 60, 3 * Hour, 20 * Hour})
        for (const int league : {1, 5, 10})
            for (const char* player : {"ana", "eve", "17"}) {
                const std::int64_t joined = season.End() - beforeTheEnd;
                // The empty braces are a week without trophies. The same rivals are then measured
                // against two scores, one too low to win and one that must suffice to rise.
                const auto rivals = RivalsOf(Table(), player, season, league, joined, {});
                EXPECT_GT(PlaceOfPlayer(Ranking(rivals, season.End(), 5)), 1) << player << " wins league " << league << " with 5 trophies";
                // Half of the league's rises, but at least 45: a value of 60 would give 45, one of
                // 200 would give 100.
                const std::int64_t anEvening = std::max<std::int64_t>(45, Table().At(league).rises / 2);
                EXPECT_LE(PlaceOfPlayer(Ranking(rivals, season.End(), anEvening)), LeagueTable::LastToRise)
                    << player << " can't rise any more from league " << league;
            }
}

// A player at a server that is killed now and then.
struct Regatta : testing::Test {
    ServerProcess server;
    std::string token, me;
    Regatta() {
        const auto login =
            server
                .Send("POST", "/platform/games/any/users/login",
                      R"({"provider":"email","providerUserId":"a@b.c","userId":"","credentials":{"email":"a@b.c","password":""},"userMetadata":{}})")
                .Json();
        token = login.String("accessToken");
        me = login.At("user").String("id");
    }
    // These routes take what they need from the path, so the body is an empty object. A requestId
    // that is sent twice marks the second request as a repeat of the first.
    ServerProcess::Answer Post(const std::string& path, const std::string& requestId = "") {
        return server.Send("POST", path, "{}", token, requestId);
    }
    ServerProcess::Answer Join() { return Post("/platform/games/any/users/" + me + "/ranking-leagues"); }
    ServerProcess::Answer Collect(const std::string& id = "") { return Post("/platform/games/any/users/" + me + "/ranking-leagues/collect", id); }
    int Win(const std::string& event, const std::string& quantity, const std::string& id = "") {
        return Post("/backend/rankingleagues/users/" + me + "/event/" + event + "/quantity/" + quantity, id).status;
    }
    JsonValue Status() { return server.Send("GET", "/platform/games/any/users/" + me + "/ranking-leagues/status", "", token).Json(); }
    // Looks for the row with the player's own id and gives an empty object when he isn't in the
    // table.
    JsonValue Mine(const JsonValue& status) {
        for (const JsonValue& one : status.At("positions").Items())
            if (one.At("user").String("id") == me) return one;
        return JsonValue::Object();
    }
    // -1 means that the list has no entry for coins, which keeps that case apart from a balance of
    // zero.
    std::int64_t Coins() {
        for (const JsonValue& one :
             server.Send("GET", "/platform/games/any/users/" + me + "/resources", "", token).Json().At("user_resources").Items())
            if (one.String("name") == "coins") return one.Integer("amount");
        return -1;
    }
};

TEST_F(Regatta, ASeasonIsJoinedSailedPaidOnceAndLeadsUp) {
    EXPECT_EQ(Status().String("status"), "PENDING_JOIN");
    EXPECT_FALSE(Status().Has("league"));
    // Nothing has been joined, so there is nothing to collect. The same code comes back further
    // down for a season that has been paid already.
    EXPECT_EQ(Collect().Json().String("code"), "RL_302");
    EXPECT_EQ(Win("CORRECT_ANSWER", "3"), 200) << "trophies that come before the league count, too";
    EXPECT_EQ(Join().status, 200);
    EXPECT_EQ(Join().Json().String("code"), "RL_301");
    EXPECT_EQ(Collect().Json().String("code"), "RL_303");
    EXPECT_EQ(Mine(Status()).Integer("score"), 3);
    // 29 rivals and the player.
    EXPECT_EQ(Status().At("positions").Size(), 30u);
    EXPECT_FALSE(Status().At("league").Has("descend"));

    // The island is worth 20 and both requests carry the same id: 3 + 20 = 23, where counting it
    // twice would give 43.
    EXPECT_EQ(Win("MAP_COMPLETE", "1", "island"), 200);
    server.Kill();
    EXPECT_EQ(Win("MAP_COMPLETE", "1", "island"), 200);
    EXPECT_EQ(Mine(Status()).Integer("score"), 23) << "sent again after a kill, it counts once";
    // remaining_time comes in milliseconds. The clock moves to an hour before the end, and the max
    // keeps it from going backwards when less than that is left.
    server.Pass(std::max<std::int64_t>(0, Status().Integer("remaining_time") / 1000 - Hour));  // whom nobody can catch up with any more
    for (int level = 0; level < 10; ++level) Win("CORRECT_ANSWER", "20");

    // Eight days are longer than a whole season, so this one is over wherever the clock stood. Its
    // table stays as it was at the end until it is collected: 23 + 10 * 20 = 223.
    server.Pass(8 * Day);
    const JsonValue over = Status();
    EXPECT_EQ(over.String("status"), "PENDING_COLLECT");
    EXPECT_EQ(Mine(over).Integer("position"), 1);
    EXPECT_EQ(over.Integer("remaining_time"), 0);
    EXPECT_EQ(Win("CORRECT_ANSWER", "5"), 200);
    EXPECT_EQ(Mine(Status()).Integer("score"), 223) << "what was won after the end belongs to the next season";
    EXPECT_EQ(Join().Json().String("code"), "RL_301") << "the old season waits";

    const std::int64_t before = Coins();
    const auto paid = Collect("season");
    server.Kill();
    // The repeated id brings the first answer back even after a kill, while a request without it
    // finds nothing left to collect. The coins rise by 300 once.
    EXPECT_EQ(Collect("season").text, paid.text) << "whose answer got lost gets it again";
    EXPECT_EQ(Collect().Json().String("code"), "RL_302");
    EXPECT_EQ(Coins(), before + 300);

    EXPECT_EQ(Join().status, 200);
    // First place has led up from the lowest league, and the five trophies won after the old
    // season's end are there from the start.
    EXPECT_EQ(Status().At("league").String("name"), "APPRENTICE_II");
    EXPECT_EQ(Mine(Status()).Integer("score"), 5);
    server.Pass(30 * Day);
    EXPECT_EQ(Status().String("status"), "PENDING_COLLECT") << "who was away for weeks collects the last season";
    EXPECT_EQ(Collect().status, 200);
    EXPECT_EQ(Join().status, 200);
}

TEST_F(Regatta, WhatNobodyCanHaveWonIsRefused) {
    Join();
    // The season test above sends 20 answers at once and is heard, so 21 is the first number too
    // many. A map counts one at a time.
    const std::pair<const char*, const char*> refused[] = {{"CORRECT_ANSWER", "0"}, {"CORRECT_ANSWER", "21"}, {"CORRECT_ANSWER", "-5"},
                                                           {"CORRECT_ANSWER", "x"}, {"MAP_COMPLETE", "2"},    {"MISSION_XXL", "1"}};
    for (const auto& [event, quantity] : refused) EXPECT_EQ(Win(event, quantity), 400) << event << " " << quantity;
    EXPECT_EQ(Mine(Status()).Integer("score"), 0);
}

}  // namespace
}  // namespace Vandrel::Server
