#include "core/answering.h"
#include "core/secrets.h"
#include "features/collectibles/collection.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace Vandrel::Server {

void CollectiblesFeature(Registration&);
void LevelsFeature(Registration&);
void RoulettesFeature(Registration&);

namespace {

// Each request that it takes adds one, and the answer tells how many there were.
void CountingFeature(Registration& server) {
    server.Tables("CREATE TABLE IF NOT EXISTS counted (user TEXT)");
    const Handler count = [](Call& call) {
        call.database.Run("INSERT INTO counted (user) VALUES (?)", call.user);
        if (call.request.body == "throw") throw Refusal(409, "you are in already", "RL_301");
        if (call.request.body == "return") return Reply{409, "text/plain", "no", false};
        return Reply::Text(std::to_string(call.database.Row("SELECT count(*) FROM counted")->Integer(0)));
    };
    server.Get("/count", Access::Player, count);
    server.Post("/count", Access::Player, count);
}

// The player "ana" at a server with some features alone, in this process.
class Answers : public testing::Test {
protected:
    void SetUp() override {
        std::filesystem::remove_all(_folder);
        std::filesystem::create_directories(_folder);
    }
    void TearDown() override { std::filesystem::remove_all(_folder); }

    void Start(std::vector<Feature> features, const std::string& assets = HOUSE_ASSETS) {
        features.push_back([](Registration& server) {
            server.Post("/token", Access::Open, [](Call& call) {
                Ledger(call.database, call.economy, "ana", call.now).Open();
                return Reply::Text(Tokens::Issue(call.database, "ana", TokenKind::Access));
            });
            server.Get("/lives", Access::Player, [](Call& call) { return Reply::Text(std::to_string(call.Balances().Amount(Resource::Lives))); });
        });
        _server = std::make_unique<Answering>(
            Answering::Folders{_folder, assets, ""}, [] { return std::int64_t(638'400'000'000'000'000); }, 7, features);
        _token = Send("POST", "/token").body;
    }
    Reply Send(const std::string& method, const std::string& path, const std::string& body = "", const std::string& id = "") {
        return _server->Answer({method, path, {}, body, _token, id, ""});
    }

    const std::string _folder = testing::TempDir() + "answers-" + std::to_string(getpid());
    std::unique_ptr<Answering> _server;
    std::string _token;
};

TEST_F(Answers, ARepeatedRequestIsCountedOnceAndARefusalStaysOne) {
    Start({CountingFeature});
    for (const char* method : {"POST", "GET"}) {  // what is drawn by chance is fetched by a GET with an id
        const std::string first = Send(method, "/count", "", method).body;
        EXPECT_EQ(Send(method, "/count", "", method).body, first) << method;
        EXPECT_NE(Send(method, "/count").body, first) << method;
    }
    const std::string before = Send("POST", "/count", "", "last").body;
    for (const char* how : {"throw", "return"}) {
        EXPECT_EQ(Send("POST", "/count", how, how).status, 409) << how;
        EXPECT_EQ(Send("POST", "/count", how, how).status, 409) << how;
    }
    EXPECT_EQ(Send("POST", "/count").body, std::to_string(std::stoi(before) + 1)) << "a refusal has changed something";
    EXPECT_EQ(Send("POST", "/count", "throw").body, R"({"error":"you are in already","code":"RL_301","message":"you are in already"})");
}

TEST_F(Answers, WheelsThatWereHandedOutAreOwnedOnce) {
    Start({CollectiblesFeature, RoulettesFeature, [](Registration& server) {
               server.Post("/give/:item", Access::Player, [](Call& call) {
                   Collection(call).Give(call.Path("item"));
                   return Reply();
               });
           }});
    const std::string owned = "/backend/games/any/users/ana/getRoulettes";
    EXPECT_EQ(Send("GET", owned).body, "");
    for (const char* item : {"roulette-Candy", "pawn_gull", "roulette-Ice", "roulette-Candy"}) Send("POST", std::string("/give/") + item);
    EXPECT_EQ(Send("GET", owned).body, "Candy,Ice");
}

TEST_F(Answers, AlbumPiecesAreWornByWhoeverHasThem) {
    Start({CollectiblesFeature, LevelsFeature, [](Registration& server) {
               server.Post("/give/:item", Access::Player, [](Call& call) {
                   Collection(call).Give(call.Path("item"));
                   return Reply();
               });
           }});
    const auto equip = [&](const std::string& item, const std::string& type) {
        return Send("PUT", "/backend/collectibles/equip/users/ana/collectible/" + item + "/type/" + type).status;
    };
    EXPECT_EQ(equip("pawn_octopus", "pawn"), 409);
    EXPECT_EQ(equip("pawn_nobody", "pawn"), 404);
    Send("POST", "/give/pawn_octopus");
    EXPECT_EQ(equip("pawn_octopus", "frame"), 400);
    EXPECT_EQ(equip("pawn_octopus", "hat"), 400);
    EXPECT_EQ(equip("pawn_octopus", "pawn"), 200);
    EXPECT_EQ(Send("GET", "/backend/collectibles/equipped/users/ana/type/pawn").body, R"({"collectible":"pawn_octopus"})");
    EXPECT_EQ(Send("GET", "/backend/collectibles/equipped/users/ana/type/frame").body, R"({"collectible":"frame_default"})");
}

TEST_F(Answers, ALevelWithPrizesTakesNoLifeAndGivesNoneBack) {
    const std::string assets = _folder + "/assets";
    std::filesystem::create_directories(assets + "/Server/configuration");
    std::filesystem::create_directories(assets + "/Levels");
    std::filesystem::copy(HOUSE_ASSETS "/Server/economy.json", assets + "/Server/economy.json");
    std::ofstream(assets + "/Levels/gates.json") << R"({"paywalls": []})";
    std::ofstream(assets + "/Levels/levels.json") << R"({"maps": [{"map": 1, "levels": [
        {"level": 1, "levelType": "PickAPrize", "rescueCategory": "", "difficulty": "", "questionsQty": 1, "retries": 0},
        {"level": 2, "levelType": "Streak", "rescueCategory": "", "difficulty": "", "questionsQty": 1, "retries": 0},
        {"level": 3, "levelType": "Streak", "rescueCategory": "", "difficulty": "", "questionsQty": 1, "retries": 0}]}]})";
    const auto livesAfter = [&](const char* switched, int level) {
        std::ofstream(assets + "/Server/configuration/pick_a_prize.json") << R"({"pickaprize_feature": )" << switched << "}";
        Start({LevelsFeature}, assets);
        EXPECT_EQ(Send("POST", "/backend/users/ana/winLevel/v4", R"({"currentLevel": )" + std::to_string(level) + "}").status, 200);
        return Send("GET", "/lives").body;
    };
    EXPECT_EQ(livesAfter("true", 1), "5");
    EXPECT_EQ(livesAfter("true", 2), "6") << "the life that the level took, which the test hasn't taken";
    EXPECT_EQ(livesAfter("false", 1), "6") << "switched off, it is played for a life like the others";
}

}  // namespace
}  // namespace Vandrel::Server
