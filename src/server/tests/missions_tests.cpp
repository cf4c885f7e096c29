/*
 * Takes a player through the missions that a server gives out for named slots: asking for one,
 * making progress through reported events, claiming the reward and getting a successor. The tests
 * ask for a mission before they report events, as what happened before it began doesn't count.
 * Pass moves the server's clock to let missions wait, be replaced or stay, and Kill shows which
 * claims have been kept.
 */
#include "support/server_process.h"

#include <gtest/gtest.h>

namespace Vandrel::Server {
namespace {

struct MissionsAtServer : testing::Test {
    ServerProcess server;
    // me and own are the same player under two families of routes.
    std::string token, me, own;

    MissionsAtServer() {
        const auto login =
            server
                .Send("POST", "/platform/games/any/users/login",
                      R"({"provider":"email","providerUserId":"a@b.c","userId":"","credentials":{"email":"a@b.c","password":""},"userMetadata":{}})")
                .Json();
        const std::string id = login.At("user").String("id");
        token = login.String("accessToken"), me = "/platform/games/any/users/" + id, own = "/backend/games/any/users/" + id;
    }
    // Asks for a single slot. When the server has no mission for it, an object with the status
    // none comes back, so that callers can read id and status without checking first.
    JsonValue Mission(const std::string& slot) {
        const JsonValue missions = server.Send("POST", me + "/missions/batch", R"({"tags":[")" + slot + "\"]}", token).Json().At("missions");
        return missions.Size() == 1 ? missions.At(0) : JsonValue::Object({{"id", "0"}, {"status", "none"}});
    }
    std::string StatusOf(const std::string& slot) { return Mission(slot).String("status"); }
    void WinLevels(int count) {
        for (int i = 0; i < count; ++i)
            server.Send("PUT", me + "/missions/updates", R"({"eventId":"level_finished","parameters":{"levelType":"streak"}})", token);
    }
    ServerProcess::Answer Claim(const std::string& mission, const std::string& requestId = "") {
        return server.Send("PUT", me + "/missions/" + mission + "/claim", "{}", token, requestId);
    }
    std::int64_t Owned(const char* resource) {
        for (const JsonValue& one : server.Send("GET", me + "/resources", "", token).Json().At("user_resources").Items())
            if (one.String("name") == resource) return one.Integer("amount");
        return -1;
    }
};

TEST_F(MissionsAtServer, AMissionIsPaidOnceAndFollowedByAnotherAfterItsTime) {
    const JsonValue first = Mission("play");
    // Compares the first reward with the coins, so this relies on the mission paying coins.
    const std::int64_t coins = Owned("coins"), pays = first.At("definition").At("rewards").At(0).Integer("amount");
    // Two levels of three are too few. Two more make four, of which three are counted. 601 answers
    // an unknown id as well as a mission that was claimed before.
    WinLevels(2);
    EXPECT_EQ(Claim(first.String("id")).status, 604) << "it isn't complete";
    WinLevels(2);
    EXPECT_EQ(Mission("play").Integer("progress"), 3) << "it counts no further than it asks for";
    EXPECT_EQ(Claim("4711").status, 601);
    EXPECT_EQ(Owned("coins"), coins);

    // The request id makes the repeat recognisable: with it the first answer comes again, with
    // another one the claim is refused, and the coins rise once.
    const auto claimed = Claim(first.String("id"), "claim");
    EXPECT_EQ(claimed.Json().String("status"), "CLAIMED");
    server.Kill();
    EXPECT_EQ(Claim(first.String("id"), "claim").text, claimed.text) << "an answer that got lost comes again";
    EXPECT_EQ(Claim(first.String("id"), "another").status, 601);
    EXPECT_EQ(Owned("coins"), coins + pays);

    EXPECT_EQ(StatusOf("play"), "WAITING");
    WinLevels(1);
    // One second more than half an hour, by which the slot must be filled again. The level won in
    // between went to no mission.
    server.Pass(1801);
    const JsonValue next = Mission("play");
    EXPECT_EQ(next.String("status"), "ACTIVE");
    EXPECT_EQ(next.Integer("progress"), 0) << "what happened before it began doesn't count";
    EXPECT_NE(next.At("definition").String("name"), first.At("definition").String("name"));
}

TEST_F(MissionsAtServer, AWheelIsWonOnce) {
    const JsonValue mission = Mission("roulettes_candy");
    // Thirty right answers must be enough for the claim. is_correct travels as text and not as a
    // boolean.
    for (int i = 0; i < 30; ++i)
        server.Send("PUT", me + "/missions/updates", R"({"eventId":"question_answered","parameters":{"is_correct":"true"}})", token);
    EXPECT_EQ(Claim(mission.String("id")).status, 200);
    EXPECT_EQ(server.Send("GET", own + "/getRoulettes", "", token).text, "Candy");
    // A wheel that was won isn't offered again, so the slot is empty and Mission falls back to
    // none.
    EXPECT_EQ(StatusOf("roulettes_candy"), "none");
    EXPECT_EQ(server.Send("GET", own + "/getCompletedCustomMissions", "", token).text, "roulettes_candy");
}

// Also when the first of them has been claimed, and days later, when others have taken the place of those that nobody began.
TEST_F(MissionsAtServer, WhatIsAskedForAtOnceDiffersInKind) {
    // 25 hours make sure that a day has passed between two rounds. The step also runs after the
    // continue below.
    for (int day = 0; day < 10; ++day, server.Pass(25 * 3600)) {
        std::set<std::string> tasks;
        const JsonValue missions =
            server.Send("POST", me + "/missions/batch", R"({"tags":["roulettes_candy","tutorial_first","play","know"]})", token).Json().At("missions");
        for (const JsonValue& one : missions.Items()) {
            // The name up to its last underscore is the kind of task: chests_5 and chests_9 would
            // both become chests, and the second insert would fail.
            const std::string name = one.At("definition").String("name");
            EXPECT_TRUE(tasks.insert(name.substr(0, name.rfind('_'))).second) << name << " on day " << day;
        }
        // tutorial_first is claimed on day 0 and has no successor, so the four slots yield three
        // missions from then on.
        EXPECT_EQ(tasks.size(), day < 1 ? 4u : 3u);
        if (day > 0) continue;
        WinLevels(3);
        EXPECT_EQ(Claim(Mission("tutorial_first").String("id")).status, 200);
    }
}

TEST_F(MissionsAtServer, WhatNobodyBeginsWithinADayMakesRoomForAnother) {
    // The level counts for play and not for know. Progress is what keeps a mission from being
    // replaced after a day.
    const std::string ignored = Mission("know").String("id"), begun = Mission("play").String("id");
    WinLevels(1);
    server.Pass(25 * 3600);
    EXPECT_NE(Mission("know").String("id"), ignored);
    EXPECT_EQ(Mission("play").String("id"), begun);
}

TEST_F(MissionsAtServer, AClockThatIsPutBackTakesNothingFromWhoHasBegun) {
    // The missions are taken 20 hours ahead, so once the clock is put back they have begun in the
    // future. They must still keep their progress and gain more: 3 + 1 = 4 for classic_long.
    server.Pass(20 * 3600);
    const std::string begun = Mission("classic_long").String("id"), complete = Mission("tutorial_first").String("id");
    WinLevels(3);
    server.Pass(-20 * 3600);
    EXPECT_EQ(StatusOf("tutorial_first"), "COMPLETED");
    EXPECT_EQ(Claim(complete).status, 200);
    WinLevels(1);
    EXPECT_EQ(Mission("classic_long").String("id"), begun);
    EXPECT_EQ(Mission("classic_long").Integer("progress"), 4);
    EXPECT_EQ(StatusOf("classic_long"), "ACTIVE");
}

TEST_F(MissionsAtServer, WhoHasWonTheLastLevelIsntLeftWithChestsToOpen) {
    // The play mission changes from day to day as long as nobody begins it, so the loop waits for
    // one about chests, 200 days at most.
    const auto asksForChests = [&] { return Mission("play").At("definition").String("name").starts_with("chests"); };
    for (int day = 0; day < 200 && !asksForChests(); ++day) server.Pass(25 * 3600);
    server.Send("PUT", me + "/missions/updates", R"({"eventId":"reward_claimed","parameters":{"referral":"gameplay"}})", token);
    // Shows that the loop has found its chests and that the mission has begun, which would
    // otherwise protect it from being replaced.
    ASSERT_EQ(Mission("play").Integer("progress"), 1);
    // A slash and the player's id, the last part of own.
    const std::string user = own.substr(own.rfind('/'));
    // Wins the levels in order up to the last. The chest mission must then give way although it
    // was begun.
    for (int level = 1; level <= 108; ++level)
        server.Send("POST", "/backend/users" + user + "/winLevel/v4", R"({"currentLevel":")" + std::to_string(level) + "\"}", token);
    EXPECT_FALSE(asksForChests());

    // Though fewer tasks are left, no two cards side by side ask for right answers on the board.
    for (int day = 0; day < 20; ++day, server.Pass(25 * 3600)) {
        // Starts anew with each answer and remembers the card just before. Two such cards with
        // another one between them are allowed.
        bool before = false;
        const char* tags = R"({"tags":["roulettes_candy","play","know","classic_long","classic_rich"]})";
        for (const JsonValue& one : server.Send("POST", me + "/missions/batch", tags, token).Json().At("missions").Items()) {
            const JsonValue task = one.At("definition").At("task");
            const bool asks = task.String("eventId") == "question_answered" && !task.At("parameters").Has("game_mode");
            EXPECT_FALSE(asks && before) << one.At("definition").String("name") << " on day " << day;
            before = asks;
        }
    }
}

TEST_F(MissionsAtServer, BadEventsChangeNothing) {
    // Gets the mission first, so that a bad event would have something to move forward.
    Mission("play");
    // A missing and an empty eventId, then a number where text belongs and text where an object
    // belongs.
    for (const char* body : {"{}", R"({"eventId":""})", R"({"eventId":"level_finished","parameters":{"levelType":3}})",
                             R"({"eventId":"level_finished","parameters":"streak"})"})
        EXPECT_EQ(server.Send("PUT", me + "/missions/updates", body, token).status, 400) << body;
    EXPECT_EQ(Mission("play").Integer("progress"), 0);
}

}  // namespace
}  // namespace Vandrel::Server
