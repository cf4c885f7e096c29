/*
 * Drives the game server over HTTP and checks that it keeps its word when it is killed, asked
 * twice, asked wrongly or asked by somebody else. A test usually logs a player in, sends requests
 * with his token and compares what the server then tells about him. Kill forces it to start again
 * from what it has stored, Pass moves its clock, and a request id lets it recognise a repeat.
 * Balances are read through three routes at once, so a disagreement between them shows in
 * whichever test looks at them.
 */
#include "tests/support/server_process.h"

#include "server/local_server.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <set>
#include <thread>

using Vandrel::JsonValue;

namespace {

// Two families of routes that lead to the same players and the same ledger.
const std::string Games = "/platform/games/any";
const std::string Backend = "/backend";

// What a login gives. token opens the player's routes, while refreshToken is good for getting a
// new token. Some tests put one in the place of the other to see it refused.
struct Player {
    std::string id, token, refreshToken;

    // Both families put the id behind /users/, so for an id of 7 the path /lives under Backend
    // becomes /backend/users/7/lives.
    std::string On(const std::string& base, const std::string& path) const { return base + "/users/" + id + path; }
};

// Built from JsonValue and not pasted together, so that quotes in an address or a password are
// escaped. guest goes out as userId.
std::string LoginBody(const std::string& email, const std::string& password, const std::string& guest = "") {
    return JsonValue::Object({{"provider", "email"},
                              {"providerUserId", email},
                              {"userId", guest},
                              {"credentials", JsonValue::Object({{"email", email}, {"password", password}})},
                              {"userMetadata", JsonValue::Object()}})
        .ToText();
}

// An address that the server hasn't seen gets a new account with the password given here, so the
// tests need no registration before it.
Player LogIn(ServerProcess& server, const std::string& email, const std::string& password = "") {
    const auto answer = server.Send("POST", Games + "/users/login", LoginBody(email, password));
    EXPECT_EQ(answer.status, 200) << answer.text;
    const JsonValue json = answer.Json();
    return {json.At("user").String("id"), json.String("accessToken"), json.String("refreshToken")};
}

// "coins lives bombs answers adfree", after checking that all three views of the ledger agree.
std::string Balances(ServerProcess& server, const Player& player) {
    std::string text;
    const JsonValue resources = server.Send("GET", player.On(Games, "/resources"), "", player.token).Json();
    const JsonValue capitals = server.Send("GET", player.On(Backend, "/economy"), "", player.token).Json();
    const JsonValue lives = server.Send("GET", player.On(Backend, "/lives"), "", player.token).Json();
    // The text follows the order of the server's list, on which the comparisons below rely. A
    // fresh account reads 300 5 3 3 0.
    for (const JsonValue& item : resources.At("user_resources").Items()) {
        // Each amount must equal the entry of the same name in the economy, and the lives a third
        // answer as well.
        EXPECT_EQ(item.Integer("amount"), capitals.At("capitals").Integer(item.String("name")));
        if (item.String("name") == "lives") {
            EXPECT_EQ(item.Integer("amount"), lives.Integer("currentQuantity"));
        }
        text += (text.empty() ? "" : " ") + std::to_string(item.Integer("amount"));
    }
    return text;
}

TEST(LocalServer, AWholeStartSurvivesAKillAfterEveryStep) {
    ServerProcess server;
    // Expects a 200 and then kills the server, so that the next request meets one that knows only
    // what was stored. Requests that are meant to be refused go through server.Send, as this would
    // report them as failures.
    const auto send = [&](const std::string& method, const std::string& path, const std::string& body, const Player& player,
                          const std::string& id = "") {
        const auto answer = server.Send(method, path, body, player.token, id);
        EXPECT_EQ(answer.status, 200) << method << " " << path << ": " << answer.text;
        server.Kill();
        return answer;
    };

    const JsonValue guest = send("POST", Games + "/accounts", "", {}).Json();
    // Logging in without the guest's id gives another account. LogIn doesn't kill, so that is done
    // by hand after it.
    Player player = LogIn(server, "ana@example.org");
    EXPECT_NE(player.id, guest.String("accountId"));
    server.Kill();

    // send passes on player.token, so the refresh token is put in that place for this one request.
    const JsonValue fresh = send("POST", player.On(Games, "/tokens"), "", {player.id, player.refreshToken, ""}).Json();
    EXPECT_EQ(server.Send("GET", player.On(Backend, "/lives"), "", fresh.String("refreshToken")).status, 401) << "a refresh token opens nothing else";
    player.token = fresh.String("token");
    EXPECT_EQ(Balances(server, player), "300 5 3 3 0");

    // Sent twice, as after a lost answer.
    const std::string spend = R"([{"name":"coins","action":"DECREMENT","amount":100},{"name":"lives","action":"DECREMENT","amount":2}])";
    // The same id twice with a kill in between: 300 - 100 = 200 coins and 5 - 2 = 3 lives. Counted
    // twice it would leave 100 and 1.
    send("PUT", player.On(Games, "/resources/updates"), spend, player, "one");
    send("PUT", player.On(Games, "/resources/updates"), spend, player, "one");
    EXPECT_EQ(Balances(server, player), "200 3 3 3 0");

    // Together these make 200 + 25 - 5 = 220 coins, 3 - 1 = 2 bombs and 60 of noAds, the fifth
    // number.
    send("POST", player.On(Backend, "/economy/currency/coins/earn/25"), "{}", player);
    send("POST", player.On(Backend, "/economy/currency/bombPowerUp/spend/1"), "{}", player);
    send("POST", player.On(Backend, "/resources/updates"),
         R"({"itemOperations":{"additions":[{"id":"noAds","quantity":60}],"subtractions":[{"id":"coins","quantity":5}]}})", player);
    EXPECT_EQ(Balances(server, player), "220 3 2 3 60");

    // Whole or not at all: the coins would suffice, the lives don't.
    const auto refused =
        server.Send("PUT", player.On(Games, "/resources/updates"),
                    R"([{"name":"coins","action":"DECREMENT","amount":10},{"name":"lives","action":"DECREMENT","amount":4}])", player.token);
    EXPECT_EQ(refused.status, 409);
    // Looks at what was stored and not at what the server remembers of the refusal.
    server.Kill();
    EXPECT_EQ(Balances(server, player), "220 3 2 3 60");

    EXPECT_EQ(send("GET", player.On(Backend, "/getUserLevel"), "", player).text, "0");
    // The request names the level just won, and getUserLevel answers with the one to play: 0
    // before the first win, 2 after level 1.
    send("POST", player.On(Backend, "/winLevel/v4"), R"({"currentLevel":"1","hasInfiniteLives":false,"starsCollected":3})", player);
    EXPECT_EQ(send("GET", player.On(Backend, "/getUserLevel"), "", player).text, "2");
    EXPECT_EQ(Balances(server, player), "220 4 2 3 60") << "a win gives its life back";
    // With infinite lives no life was spent on the level, so none comes back. The four that are
    // there stay four, which the loop further down relies on.
    send("POST", player.On(Backend, "/winLevel/v4"), R"({"currentLevel":"2","hasInfiniteLives":true,"starsCollected":3})", player);
    // Wins level 1 again with fewer stars. Both the stars and the level reached keep their higher
    // value.
    send("POST", player.On(Backend, "/winLevel/v4"), R"({"currentLevel":"1","hasInfiniteLives":true,"starsCollected":1})", player);
    EXPECT_EQ(send("GET", player.On(Backend, "/getUserLevel"), "", player).text, "3") << "a replay lowers nothing";
    EXPECT_EQ(send("GET", player.On(Backend, "/stars"), "", player).text,
              R"({"LevelStars":[{"levelId":1,"starsAmount":3,"boardId":1},{"levelId":2,"starsAmount":3,"boardId":1}]})");

    // Each of these requests takes a life. Four are left, so the fifth is refused.
    for (int i = 0; i < 4; ++i) send("POST", player.On(Backend, "/lives"), "{}", player);
    EXPECT_EQ(server.Send("POST", player.On(Backend, "/lives"), "{}", player.token).status, 409);
    // A life comes back after 1'800 seconds. 4'200 seconds bring two and leave 600 towards the
    // third, so 1'200 remain. What was left of noAds has run out meanwhile.
    server.Pass(2 * 1800 + 600);
    server.Kill();
    EXPECT_EQ(Balances(server, player), "220 2 2 3 0");
    EXPECT_EQ(send("GET", player.On(Backend, "/lives"), "", player).Json().Integer("remainingTimeInSeconds"), 1200);
    // A day has time for 48 lives, but waiting fills them up to five and no further.
    server.Pass(86400);
    EXPECT_EQ(Balances(server, player), "220 5 2 3 0");

    // A win gives back the life that the level took, also one above the full number; but not what time has brought already.
    const auto level = [&](std::int64_t seconds) {
        send("POST", player.On(Backend, "/lives"), "{}", player);
        server.Pass(seconds);
        send("POST", player.On(Backend, "/winLevel/v4"), R"({"currentLevel":"1"})", player);
        return send("GET", player.On(Backend, "/lives"), "", player).Json().Integer("currentQuantity");
    };
    // After 1'900 seconds time has brought the fifth life back already, so the win adds nothing.
    // After 100 seconds it hasn't, and the win does. With two earned on top the number goes from 7
    // to 6 and back to 7, above the point where waiting stops.
    EXPECT_EQ(level(1900), 5);
    EXPECT_EQ(level(100), 5);
    send("POST", player.On(Backend, "/economy/currency/lives/earn/2"), "{}", player);
    EXPECT_EQ(level(100), 7);

    // A game that comes back after months sends again what it was unsure of.
    server.Pass(100 * 86400);
    // The id from the beginning must still be known. A server that had forgotten it would take
    // another 100 coins and two lives.
    send("PUT", player.On(Games, "/resources/updates"), spend, player, "one");
    EXPECT_EQ(Balances(server, player), "220 7 2 3 0");
}

TEST(LocalServer, AKillInTheMiddleOfARequestLosesAndDoublesNothing) {
    ServerProcess server;
    const Player player = LogIn(server, "ana@example.org");
    // Changes two resources in one request, so that one carried out by halves would leave coins
    // and bombs apart.
    const std::string earn = R"([{"name":"coins","action":"INCREMENT","amount":1},{"name":"bombPowerUp","action":"INCREMENT","amount":1}])";
    int cut = 0;
    for (int i = 0; i < 30; ++i) {
        // The number of the round is the request id, so both calls in a round are the same request
        // to the server.
        const auto send = [&] { return server.Send("PUT", player.On(Games, "/resources/updates"), earn, player.token, std::to_string(i)).status; };
        // The kill comes 40 later in each round, from 0 up to 1'160, to hit different moments of
        // the work. A request that was cut off may have been carried out or not, and the repeat
        // must get its 200 in either case.
        server.KillAfter(i * 40, [&] { cut += send() != 200; });
        EXPECT_EQ(send(), 200);
    }
    EXPECT_GT(cut, 0) << "no request was cut off, so this has shown nothing";
    // Thirty rounds add one each, 300 + 30 coins and 3 + 30 bombs, however many were cut off.
    EXPECT_EQ(Balances(server, player), "330 5 33 3 0");
}

TEST(LocalServer, OnlyTheOwnerGetsIn) {
    ServerProcess server;
    const Player open = LogIn(server, "guest@guest-17.example.org");
    // Addresses that differ in capitals alone mean the same account.
    EXPECT_EQ(LogIn(server, "Guest@guest-17.example.org").id, open.id);
    const Player ana = LogIn(server, "ana@example.org", "first one");

    const auto login = [&](const std::string& email, const std::string& password) {
        return server.Send("POST", Games + "/users/login", LoginBody(email, password)).status;
    };
    EXPECT_EQ(login("ana@example.org", ""), 401);
    EXPECT_EQ(login("ana@example.org", "wrong"), 401);
    EXPECT_EQ(login("ana@example.org", "first one"), 200);
    // The same credentials as in the line before, so the 410 is owed to the userId alone.
    EXPECT_EQ(server.Send("POST", Games + "/users/login", LoginBody("ana@example.org", "first one", "404")).status, 410);

    const std::string change = R"({"email":"ana@example.org","password":"second one"})";
    // The token is valid but belongs to another player than the address in the body.
    EXPECT_EQ(server.Send("POST", Games + "/change-password", change, open.token).status, 403);
    // Logs in while the first password is still right, so that there is a second session of the
    // same account when it changes.
    const Player intruder = LogIn(server, "ana@example.org", "first one");
    EXPECT_EQ(server.Send("POST", Games + "/change-password", change, ana.token).status, 200);
    EXPECT_EQ(server.Send("GET", Backend + "/paywallConfig", "", "").status, 401);
    EXPECT_EQ(server.Send("GET", Backend + "/paywallConfig", "", ana.token).Json().At("paywalls").Items().size(), 3u);
    // Tries both tokens, since a refresh token that outlived the change would be a way to a new
    // access token.
    const auto isIn = [&](const Player& player) {
        return server.Send("GET", player.On(Games, "/resources"), "", player.token).status == 200 &&
               server.Send("POST", player.On(Games, "/tokens"), "", player.refreshToken).status == 200;
    };
    // The session that changed the password stays, the other one of that account ends, and other
    // accounts notice nothing.
    EXPECT_TRUE(isIn(ana));
    EXPECT_FALSE(isIn(intruder)) << "a new password keeps others out, also those who are in";
    EXPECT_TRUE(isIn(open));
    EXPECT_EQ(login("ana@example.org", "first one"), 401);
    EXPECT_EQ(login("ana@example.org", "second one"), 200);
    // A refresh token is good for its own player's route and not for that of another.
    EXPECT_EQ(server.Send("POST", ana.On(Games, "/tokens"), "", open.refreshToken).status, 401);
}

TEST(LocalServer, ALetterWithANewPasswordIsForItsReaderAloneAndForAnHour) {
    namespace fs = std::filesystem;
    ServerProcess server;
    const Player ana = LogIn(server, "ana@example.org", "forgotten");
    const std::string body = R"({"email":"ana@example.org","language":"de"})";
    std::string folder;
    // The second request has to replace the letter of the first, so that a single one lies in the
    // folder.
    for (int asked = 0; asked < 2; ++asked) folder = server.Send("POST", Games + "/reset-password", body, ana.token).Json().String("folder");
    EXPECT_EQ(std::distance(fs::directory_iterator(folder), {}), 1) << "whose password is still good?";
    const fs::path letter = fs::directory_iterator(folder)->path();
    // The letter holds a password in plain text, so folder and file must be closed to other users
    // of the machine.
    EXPECT_EQ(fs::status(folder).permissions(), fs::perms::owner_all);
    EXPECT_EQ(fs::status(letter).permissions(), fs::perms::owner_read | fs::perms::owner_write);
    std::ifstream file(letter);
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    EXPECT_NE(text.find("Betreff: Dein Passwort"), text.npos) << text;

    // Takes the ten characters after the last colon and space in the letter. A later line with
    // such a pair would make this read the wrong text.
    const std::string password = text.substr(text.rfind(": ") + 2, 10);
    const auto login = [&] { return server.Send("POST", Games + "/users/login", LoginBody("ana@example.org", password)).status; };
    EXPECT_EQ(login(), 200);
    // One second more than the hour for which the new password is good.
    server.Pass(3601);
    EXPECT_EQ(login(), 401);
    // Dates the letter back and starts the server again, which clears away letters older than an
    // hour. The request for the help page makes sure that it is up before the file is looked for.
    // 59 must come before 61, as a letter that is gone can't be dated again.
    for (const auto& [minutes, isThere] : {std::pair(59, true), {61, false}}) {
        fs::last_write_time(letter, fs::file_time_type::clock::now() - std::chrono::minutes(minutes));
        server.Kill();
        server.Send("GET", "/help");
        EXPECT_EQ(fs::exists(letter), isThere) << minutes;
    }
}

TEST(LocalServer, TheHelpPageSaysWhichFolderToDelete) {
    ServerProcess server;
    // Asks without a token, so the page is open to who isn't logged in. It must name the very
    // folder that this server works in.
    const std::string page = server.Send("GET", "/help?topic=delete_account&language=de").text;
    EXPECT_NE(page.find("Datenordner des Spiels.<br><code>" + server.Folder() + "</code>"), page.npos) << page;
}

TEST(LocalServer, QuestionsAndTopicsComeInSixLanguagesWithTheRightAnswerMarked) {
    // Filled from the question files, which hold one JSON object a line with a member for each
    // language. The first answer there is the right one. The server says by rightAnswer where it
    // has put it, so the comparison goes by text and not by place.
    std::set<std::string> right;  // language, question, its answer
    for (const auto& file : std::filesystem::recursive_directory_iterator(HOUSE_ASSETS "/questions")) {
        if (file.path().extension() != ".jsonl") continue;
        std::ifstream lines(file.path());
        for (std::string line; std::getline(lines, line);) {
            // Members that aren't objects hold no question and are passed over.
            for (const auto& [language, text] : JsonValue::Parse(line).Members())
                if (text.IsObject()) right.insert(language + text.String("q") + text.At("a").At(0).AsString());
        }
    }
    // Joins the title and the marked answer as the set above does. The language is put in front
    // where this is used.
    const auto answered = [](const JsonValue& question) {
        return question.String("title") + question.At("answers").At(question.Integer("rightAnswer")).AsString();
    };
    ServerProcess server;
    const Player player = LogIn(server, "ana@example.org");
    const std::string game = player.On(Backend + "/quendale/games/any", "");
    // Two categories and 24 topics make 26 lists of five questions, 130 in a language and 780 in
    // the six. The country stays the same throughout, so the language has to be decided by its own
    // parameter.
    for (const std::string language : {"en", "es", "fr", "pt", "de", "it"}) {
        const std::string in = "&quantity=5&type=image&country=es&language=" + language;
        const JsonValue topics = server.Send("GET", Backend + "/quendale/topics/v2?country=es&language=" + language, "", player.token).Json();
        ASSERT_EQ(topics.At("topics").Size(), 24u);
        std::vector<std::string> paths = {"/questionsV3?category=Art" + in, "/questionsQX?category=Sport" + in};
        for (const JsonValue& topic : topics.At("topics").Items()) paths.push_back("/topics/questions?topic=" + topic.String("id") + in);
        for (const std::string& path : paths) {
            const JsonValue questions = server.Send("GET", game + path, "", player.token).Json().At("questions");
            EXPECT_EQ(questions.Size(), 5u) << path;
            for (const JsonValue& question : questions.Items()) {
                EXPECT_TRUE(right.contains(language + answered(question))) << path << " " << answered(question);
            }
        }
    }
    // A language that doesn't exist falls back to English, and without a quantity there must still
    // be at least one question.
    const JsonValue other = server.Send("GET", game + "/questionsV3?category=Art&type=normal&language=xx", "", player.token).Json().At("questions");
    EXPECT_TRUE(right.contains("en" + answered(other.At(0))));
}

TEST(LocalServer, QuestionsRepeatOnlyOnceAllWereAsked) {
    ServerProcess server;
    const Player player = LogIn(server, "ana@example.org");
    const std::string game = player.On(Backend + "/quendale/games/any", "");
    // Shared by the calls of ask, so a repeat is noticed across pictures, plain questions and
    // topics.
    std::set<std::string> seen;
    std::set<std::int64_t> places;
    int repeated = 0;
    const auto ask = [&](const std::string& query) {  // how many came; all are answered
        // Notes the ids and the places of the right answers and reports each question as answered.
        // insert tells whether an id was new, so repeated counts those that came before. Two hours
        // pass after each round.
        const JsonValue questions = server.Send("GET", game + query, "", player.token).Json().At("questions");
        const std::string answer = query.starts_with("/topics") ? "/topics/answer" : "/questions/answerV3";
        for (const JsonValue& question : questions.Items()) {
            repeated += !seen.insert(question.String("id")).second;
            places.insert(question.Integer("rightAnswer"));
            const JsonValue data = JsonValue::Object({{"questionId", question.String("id")}, {"correct", true}, {"topicId", "cats_en"}});
            EXPECT_EQ(server.Send("POST", game + answer, JsonValue::Object({{"data", data}}).ToText(), player.token).status, 200);
        }
        server.Pass(7200);
        return questions.Size();
    };
    // Science has 30 questions with a picture and, as the loop shows, 300 without. While some of
    // these 330 are still new, asking for pictures brings nothing rather than an old question.
    // Once all were asked, both kinds come again.
    EXPECT_EQ(ask("/questionsV3?category=Science&quantity=50&type=image"), 30u);
    EXPECT_EQ(ask("/questionsV3?category=Science&quantity=50&type=image"), 0u) << "while there are new questions without a picture";
    for (int i = 0; i < 6; ++i) EXPECT_EQ(ask("/questionsV3?category=Science&quantity=50&type=normal"), 50u);
    EXPECT_EQ(repeated, 0);
    EXPECT_EQ(ask("/questionsV3?category=Science&quantity=5&type=image"), 5u);
    EXPECT_EQ(ask("/questionsV3?category=Science&quantity=5&type=normal"), 5u);
    // Reads the count and sets it back to zero for the topic that follows. Five and five were
    // asked for, and all ten had been seen.
    EXPECT_EQ(std::exchange(repeated, 0), 10);
    EXPECT_EQ(ask("/topics/questions?topic=cats_en&quantity=40&type=image"), 40u) << "with pictures and without";
    EXPECT_EQ(repeated, 0);
    // The right answer has stood at four different places, so its position gives nothing away.
    EXPECT_EQ(places.size(), 4u);
}

TEST(LocalServer, OlderClientsSayWhichQuestionsTheyHave) {
    ServerProcess server;
    const Player player = LogIn(server, "ana@example.org");
    const std::string game = player.On(Backend + "/quendale/games/any", "");
    // Here the questions are asked for with a POST that has the wishes under data, not with a
    // query.
    const auto post = [&](const char* path, const JsonValue& data) {
        return server.Send("POST", game + path, JsonValue::Object({{"data", data}}).ToText(), player.token);
    };
    JsonValue wish = JsonValue::Object({{"category", "Art"}, {"quantity", 50}, {"language", "es"}, {"type", "normal"}, {"isFtue", false}});
    JsonValue known = JsonValue::Array();
    // At 50 an answer this takes six requests, and the inner check drops the 300th id. An id that
    // came twice would leave more than one question over below.
    while (known.Size() < 299)
        for (const JsonValue& question : post("/questionsV2", wish).Json().At("questions").Items())
            if (known.Size() < 299) known.Append(question.String("id"));
    // 50 are still asked for, but with 299 of 300 ids excluded a single one can come.
    wish.Set("ignoreQuestionsByIds", known);
    const JsonValue left = post("/questionsV2", wish).Json().At("questions");
    ASSERT_EQ(left.Size(), 1u) << "of 300";
    const JsonValue answer = JsonValue::Object({{"questionId", left.At(0).String("id")}, {"correct", true}, {"country", "es"}});
    for (const char* path : {"/questions/answerQX", "/questions/answer"}) EXPECT_EQ(post(path, answer).status, 200);
}

TEST(LocalServer, RepeatsItselfWithItsSeed) {
    // Gathers the new player's id and the text of three answers from a server of its own. Two runs
    // must give the same, so neither ids nor the choice of questions may come from the real time
    // or from a generator without a seed.
    const auto play = [] {
        ServerProcess server;
        const Player player = LogIn(server, "ana@example.org");
        std::string told = player.id;
        for (int i = 0; i < 3; ++i) {
            told +=
                server.Send("GET", player.On(Backend + "/quendale/games/any", "/questionsV3?category=Art&quantity=3&type=normal"), "", player.token)
                    .text;
            server.Pass(1);
        }
        return told;
    };
    EXPECT_EQ(play(), play());
}

TEST(LocalServer, GoesOffAndOnAndEndsAtOnceWithClientsConnected) {
    using Clock = std::chrono::steady_clock;
    const std::string folder = testing::TempDir() + "server-off-on-" + std::to_string(getpid());
    // Runs in this process, because SetAnswering is a method and not a route. Settings that aren't
    // named keep their defaults.
    auto server = std::make_unique<Vandrel::Server::LocalServer>(Vandrel::Server::LocalServerSettings{.data = folder, .assets = HOUSE_ASSETS});
    httplib::Client client("127.0.0.1", server->Port());
    // Keeps the connection open between requests, so that the server has a silent client on its
    // hands when it ends.
    client.set_keep_alive(true);
    // Taken before the first request, so the four seconds have to cover both switches and the end
    // together.
    const auto begin = Clock::now();
    EXPECT_TRUE(client.Get("/help"));
    server->SetAnswering(false);
    EXPECT_FALSE(client.Get("/help"));
    server->SetAnswering(true);
    EXPECT_TRUE(client.Get("/help"));
    server.reset();
    EXPECT_LT(Clock::now() - begin, std::chrono::seconds(4)) << "it has waited for clients that say nothing";
    std::filesystem::remove_all(folder);
}

TEST(LocalServer, BadRequestsGetA4xxAndChangeNothing) {
    ServerProcess server;
    const Player ana = LogIn(server, "ana@example.org", "secret");
    const Player eve = LogIn(server, "eve@example.org");
    // Gives ana a level and two stars, so that there is more than the fresh balance for a bad
    // request to spoil.
    server.Send("POST", ana.On(Backend, "/winLevel/v4"), R"({"currentLevel":"1","starsCollected":2})", ana.token);
    // One text of what the requests below might touch: both balances, ana's stars and her level.
    const auto state = [&] {
        return Balances(server, ana) + Balances(server, eve) + server.Send("GET", ana.On(Backend, "/stars"), "", ana.token).text +
               server.Send("GET", ana.On(Backend, "/getUserLevel"), "", ana.token).text;
    };
    const std::string before = state();

    struct Bad {
        std::string method, path, body;
        std::string token;
    };
    std::vector<Bad> requests;
    const std::string updates = ana.On(Games, "/resources/updates");
    const std::string huge(1 << 20, 'x');
    // Bodies of the wrong shape, type, sign or size, and unknown names and actions.
    // 9223372036854775807 still fits into 64 bits, but not once it is added to 300 coins. The body
    // that adds 5 and then takes 999'999 must not leave the 5 behind.
    for (std::string body : {"",
                             "{",
                             "[",
                             "null",
                             "7",
                             "\"text\"",
                             "{}",
                             "[[]]",
                             "[null]",
                             "[{}]",
                             R"([{"name":"coins"}])",
                             R"([{"name":"coins","action":"INCREMENT"}])",
                             R"([{"name":"coins","action":"INCREMENT","amount":"5"}])",
                             R"([{"name":"coins","action":"INCREMENT","amount":1.5}])",
                             R"([{"name":"coins","action":"INCREMENT","amount":-5}])",
                             R"([{"name":"coins","action":"INCREMENT","amount":1e30}])",
                             R"([{"name":"coins","action":"INCREMENT","amount":9223372036854775807}])",
                             R"([{"name":"coins","action":"STEAL","amount":5}])",
                             R"([{"name":"gold","action":"INCREMENT","amount":5}])",
                             R"([{"name":"coins'; DROP TABLE balances;--","action":"INCREMENT","amount":5}])",
                             R"([{"name":"coins","action":"INCREMENT","amount":5},{"name":"coins","action":"DECREMENT","amount":999999}])",
                             R"([{"name":["coins"],"action":"INCREMENT","amount":5}])",
                             "\xff\xfe",
                             "[{\"name\":\"coins\xff\"}]"}) {
        requests.push_back({"PUT", updates, body, ana.token});
    }
    // One body is a megabyte long, the other 100'000 brackets deep, which a parser that calls
    // itself for each bracket has to limit.
    requests.push_back({"PUT", updates, huge, ana.token});
    requests.push_back({"PUT", updates, std::string(100000, '['), ana.token});

    // The body is a good one, so the token has to be the reason for the refusal: another player's,
    // the refresh token, none or nonsense.
    for (std::string path : {"/resources/updates", "/resources/coins/updates"}) {
        for (std::string token :
             {eve.token, ana.refreshToken, std::string("none"), std::string(), std::string("' OR 1=1 --"), std::string(5000, 'a')}) {
            requests.push_back({"PUT", ana.On(Games, path), R"([{"name":"coins","action":"INCREMENT","amount":5}])", token});
        }
    }
    // First eve's valid token on ana's routes, then ana's own token with ids that hold an encoded
    // slash or a piece of SQL.
    for (std::string path :
         {"/economy/currency/coins/earn/5", "/economy/currency/coins/spend/5", "/winLevel/v4", "/stars", "/lives", "/resources/updates"}) {
        requests.push_back({"POST", ana.On(Backend, path), R"({"currentLevel":"5","levelId":5,"starsAmount":3})", eve.token});
        requests.push_back({"POST", Backend + "/users/..%2f" + ana.id + path, "{}", ana.token});
        requests.push_back({"POST", Backend + "/users/'%20OR%20'1'='1" + path, "{}", ana.token});
    }
    // Here name and amount come from the path. 301 is one coin more than ana has, and
    // 99999999999999999999 doesn't fit into 64 bits.
    for (std::string path :
         {"/economy/currency/coins/earn/-5", "/economy/currency/coins/earn/5x", "/economy/currency/coins/earn/99999999999999999999",
          "/economy/currency/coins/earn/1e3", "/economy/currency/gold/earn/5", "/economy/currency/coins/spend/301",
          "/economy/currency/coins%00/earn/5", "/economy/currency/%zz/earn/5", "/economy/currency/../earn/5", "/economy/currency//earn/5"}) {
        requests.push_back({"POST", ana.On(Backend, path), "{}", ana.token});
    }
    // A good request has the level as text, at most three stars as a number and a boolean for the
    // lives. Each of these breaks one of the rules or leaves the level out.
    for (std::string body :
         {"{}", R"({"currentLevel":"two"})", R"({"currentLevel":""})", R"({"currentLevel":"-1"})", R"({"currentLevel":0})",
          R"({"currentLevel":"999"})", R"({"currentLevel":"2","starsCollected":4})", R"({"currentLevel":"2","starsCollected":"3"})",
          R"({"currentLevel":"2","hasInfiniteLives":"no"})", R"({"currentLevel":"2; DELETE FROM stars"})", R"({"currentLevel":null})"}) {
        requests.push_back({"POST", ana.On(Backend, "/winLevel/v4"), body, ana.token});
    }
    // Logins need no token, so the body alone must be refused. Several name ana, who has a
    // password, without giving it.
    for (std::string body : {"", "{}", R"({"provider":"email"})", R"({"provider":"email","providerUserId":"ana@example.org"})",
                             R"({"provider":"email","providerUserId":"ana@example.org","credentials":[]})",
                             R"({"provider":"email","providerUserId":"ana@example.org","credentials":{"password":{}}})",
                             R"({"provider":"email","providerUserId":"ana@example.org' --","credentials":{}})",
                             R"({"provider":"email","providerUserId":"no address","credentials":{}})",
                             R"({"provider":"email","providerUserId":"a@b@c","credentials":{}})",
                             R"({"provider":"facebook","providerUserId":"1","credentials":{"token":"x"}})"}) {
        requests.push_back({"POST", Games + "/users/login", body, ""});
    }
    // Missing and unknown categories, then quantities of zero, below zero, in words and far too
    // large.
    for (std::string query : {"", "?category=Cooking&quantity=2", "?category=Art&quantity=0", "?category=Art&quantity=-1",
                              "?category=Art&quantity=two", "?category=Art&quantity=1000000", "?category=Art'%20OR%201=1&quantity=1"}) {
        requests.push_back({"GET", ana.On(Backend + "/quendale/games/any", "/questionsV3") + query, "", ana.token});
    }
    // Some of these try to get out of the pictures folder, with the dots or the slash written
    // plainly or encoded. The others lead nowhere.
    for (std::string path : {"/", "/backend", "/nowhere", "/pictures/..%2f..%2fplayers.sqlite", "/pictures/../players.sqlite",
                             "/pictures/spo-012.png%00", "/%2e%2e/etc/passwd"}) {
        requests.push_back({"GET", path, "", ana.token});
    }
    // A topic's id is a name and a language with an underscore between them, as in cats_en. Here a
    // part is missing, cut short or unknown.
    for (std::string topic : {"", "_en", "sport_en", "dinosaurs", "dinosaurs_e"}) {
        requests.push_back({"GET", ana.On(Backend + "/quendale/games/any", "/topics/questions?topic=") + topic, "", ana.token});
    }
    for (std::string answer :
         {R"({"data":{"questionId":18001,"correct":true,"topicId":"cats_en"}})", R"({"data":{"questionId":1001,"correct":true,"topicId":"cats_en"}})",
          R"({"data":{"questionId":17041,"correct":true,"topicId":"cats_en"}})"}) {
        requests.push_back({"POST", ana.On(Backend + "/quendale/games/any", "/topics/answer"), answer, ana.token});
    }
    // A method that isn't meant for this path, an account id that looks like a path and one that
    // is taken already.
    requests.push_back({"PATCH", updates, "[]", ana.token});
    requests.push_back({"POST", Games + "/accounts", R"({"accountId":"../x"})", ""});
    requests.push_back({"POST", Games + "/accounts", R"({"accountId":")" + ana.id + R"("})", ""});
    // The lists come to 112. The bound notices when a change leaves some of the loops with little
    // to send.
    EXPECT_GE(requests.size(), 100u);

    // A 4xx puts the fault with the request, where a 5xx or a lost connection would mean that the
    // server stumbled. The body is cut to 200 characters for the message, as one of them is a
    // megabyte.
    for (const Bad& request : requests) {
        const auto answer = server.Send(request.method, request.path, request.body, request.token);
        const std::string shown = request.method + " " + request.path + " " + request.body.substr(0, 200);
        EXPECT_TRUE(answer.status >= 400 && answer.status < 500) << answer.status << " for " << shown << ": " << answer.text;
        EXPECT_FALSE(answer.text.empty()) << "no reason given for " << shown;
    }
    // No HTTP client would form these, so they go out as raw bytes. Closing the connection without
    // a word is as good an answer as a 4xx.
    for (std::string bytes :
         {"NONSENSE\r\n\r\n", "GET\r\n\r\n", "\r\n\r\n", "POST /platform/games/g/accounts HTTP/1.1\r\nContent-Length: nine\r\n\r\n{}"}) {
        const std::string answer = server.SendRaw(bytes);
        EXPECT_TRUE(answer.empty() || answer.starts_with("HTTP/1.1 4")) << answer;
    }
    // Needs several good answers to be put together, so it also shows that the server still works
    // after the bad requests.
    EXPECT_EQ(state(), before);
}

}  // namespace
