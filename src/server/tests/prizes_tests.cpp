/*
 * Plays the prize stall, first through a server in this process and then on its table of prizes
 * alone. A game goes from Begin through Step: a won stage lets the player advance, a lost one
 * makes him pay to unlock it or resign, and collect takes the winnings home. Luck fixes the draws
 * and _now is the server's clock, so waiting three hours is a mere addition. The last test draws
 * many games from a seeded generator and compares the average gain with the data file.
 */
#include "features/pick_a_prize/prizes.h"
#include "server/local_server.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <filesystem>
#include <fstream>

namespace Vandrel::Server {
namespace {

// One player at a server in this process, which can start anew on the same data.
class Stall : public testing::Test {
protected:
    // Clears the folder before the server starts, so that no player of an earlier run is found in
    // it. The login fills the token and the path that later requests use.
    void SetUp() override {
        std::filesystem::remove_all(_folder);
        Restart();
        const auto login =
            Send("POST", "/users/login",
                 R"({"provider":"email","providerUserId":"a@b.c","userId":"","credentials":{"email":"a@b.c","password":""},"userMetadata":{}})");
        _token = login.String("accessToken");
        _me = "/users/" + login.At("user").String("id");
    }
    // The server goes before the folder that it works in.
    void TearDown() override {
        _server.reset();
        std::filesystem::remove_all(_folder);
    }
    // The reset must come first, as a plain assignment would build the new server while the old
    // one still had the folder. Luck is given to the server object, so tests give it again
    // afterwards.
    void Restart() {
        _server.reset();
        _server = std::make_unique<LocalServer>(LocalServerSettings{_folder, HOUSE_ASSETS, "", 0, [this] { return _now.load(); }, 7});
    }
    void Luck(const std::vector<std::string>& words) { _server->SetLuck(words); }

    // Whatever isn't GET goes out as POST. _status holds the code of the latest answer, so a test
    // must read it before it sends anything else.
    JsonValue Send(const std::string& method, const std::string& path, const std::string& body = "") {
        httplib::Client client("127.0.0.1", _server->Port());
        const httplib::Headers headers{{"Authorization", "Bearer " + _token}};
        const std::string whole = "/platform/games/any" + path;
        const auto answer = method == "GET" ? client.Get(whole, headers) : client.Post(whole, headers, body, "application/json");
        EXPECT_TRUE(answer) << path;
        _status = answer->status;
        return JsonValue::Parse(answer->body);
    }
    JsonValue Begin() { return Send("POST", _me + "/pick-prize/v1", R"({"configVersion":"v1"})"); }
    JsonValue Game() { return Send("GET", _me + "/pick-prize/v1"); }
    JsonValue Attempts() { return Send("GET", _me + "/attempts/v2/pick-prize"); }
    // What the server says to it: "" when it did so, else the refusal's code.
    std::string Step(const std::string& action) {
        return Send("POST", _me + "/pick-prize/v1/step", R"({"action":")" + action + "\"}").String("code", "");
    }
    std::string Buy() { return Send("POST", _me + "/attempts/v2/pick-prize/payment").String("code", ""); }
    std::int64_t Owns(const std::string& name) {
        for (const JsonValue& one : Send("GET", _me + "/resources").At("user_resources").Items())
            if (one.String("name") == name) return one.Integer("amount");
        return -1;
    }

    // The process id keeps runs that go on side by side out of each other's data.
    const std::string _folder = testing::TempDir() + "stall-" + std::to_string(getpid());
    // In ticks, as the factor TicksPerSecond in the tests shows. Atomic, because the server reads
    // it on another thread than the one that moves it.
    std::atomic<std::int64_t> _now = 638'400'000'000'000'000;
    std::unique_ptr<LocalServer> _server;
    std::string _token, _me;
    int _status = 0;
};

TEST_F(Stall, AGameKeepsItsGiftsAndPaysWhatItPromised) {
    Luck({"win", "lose", "win", "win"});
    EXPECT_EQ(Begin().At("currentStage").Integer("id"), 1);
    // collect pays for the stages behind the current one, so the first, though won, gives nothing
    // yet.
    EXPECT_EQ(Step("collect"), "PAP_111") << "there is nothing to take home yet";
    EXPECT_EQ(Step("resign"), "PAP_101");
    EXPECT_EQ(Step("unlock"), "PAP_103");
    EXPECT_EQ(Step("jump"), "PAP_104");
    EXPECT_EQ(Step("advance"), "");

    const JsonValue lost = Game();
    EXPECT_FALSE(lost.At("currentStage").Bool("isWinner"));
    EXPECT_EQ(lost.At("currentStage").At("unobtainableRewards").Size(), 2u);
    EXPECT_EQ(Step("advance"), "PAP_100");
    Restart();
    // Compares the whole game, with its gifts, its haul and the price of another chance.
    EXPECT_EQ(Game(), lost) << "other gifts after a restart";
    Luck({"win", "win"});

    const std::int64_t price = lost.At("extraChancePrice").Integer("amount");
    EXPECT_EQ(Step("unlock"), "");
    EXPECT_EQ(Owns("coins"), 300 - price);
    EXPECT_EQ(Step("advance"), "");
    const JsonValue third = Game();
    EXPECT_EQ(third.At("accumulatedRewards").At(0), lost.At("accumulatedRewards").At(0));
    EXPECT_EQ(Step("collect"), "");
    EXPECT_EQ(Owns("coins"), 300 - price + 50);
    // The account starts with three of each, and the sum holds whichever of the two was drawn.
    EXPECT_EQ(Owns("bombPowerUp") + Owns("rightAnswerPowerUp"), 3 + 3 + 1);
    EXPECT_EQ(Step("collect"), "PAP_109") << "paid twice";
    EXPECT_EQ(_status, 404);
}

TEST_F(Stall, JackpotsAreWonOrLostAndTheLastOneIsPaidWithTheRest) {
    Luck(std::vector<std::string>(10, "win"));
    Begin();
    // After the fourth advance the player stands at stage 5, a jackpot, where collect is refused.
    // In the other rounds nothing is asked, since a collect that succeeds would end the game.
    for (int stage = 1; stage < 10; ++stage) {
        EXPECT_EQ(Step("advance"), "");
        EXPECT_EQ(stage == 4 ? Step("collect") : "PAP_111", "PAP_111") << "jackpots are played";
    }
    EXPECT_EQ(Step("advance"), "PAP_105");
    EXPECT_EQ(Step("collect"), "");
    // 300 coins from the start and 1'450 won make 1'750, from which the second game below goes on.
    EXPECT_EQ(Owns("coins"), 300 + 50 + 50 + 250 + 100 + 1000);
    EXPECT_EQ(Owns("lives"), 6) << "a prize goes above the full number";

    // Three hours bring the next free game.
    _now += 10800 * TicksPerSecond;
    Luck({"win", "win", "win", "win", "lose", "lose"});
    Begin();
    // Four advances lead to stage 5, which the fifth word loses. It is bought for 450, and the
    // stage after it is lost as well.
    for (int stage = 1; stage < 5; ++stage) Step("advance");
    EXPECT_EQ(Step("unlock"), "");
    EXPECT_EQ(Owns("coins"), 1750 - 450);
    EXPECT_EQ(Step("advance"), "");
    EXPECT_FALSE(Game().Has("extraChancePrice")) << "sold for more than it saves";
}

TEST_F(Stall, OneGameIsFreeAndEachFurtherOneCostsTwiceAsMuchUntilTheNext) {
    EXPECT_TRUE(Attempts().Bool("allowed"));
    EXPECT_EQ(Buy(), "ATM_100") << "paid for what is free";
    // One lost game from beginning to end, with a second Begin in the middle that must be refused
    // while the first still runs.
    const auto lose = [this] {
        Luck({"lose"});
        const JsonValue begun = Begin();
        EXPECT_EQ(Begin().String("code", ""), "PAP_106");
        EXPECT_EQ(Step("resign"), "");
        return begun;
    };
    lose();
    EXPECT_EQ(Begin().String("code", ""), "PAP_107");
    // The clock hasn't moved since the game, so the whole three hours are left.
    EXPECT_EQ(Attempts().ToText(), R"({"allowed":false,"nextFreeInSeconds":10800,"price":{"currency":"coins","amount":100}})");
    EXPECT_EQ(Buy(), "");
    Restart();
    EXPECT_EQ(Buy(), "ATM_100") << "the one that was bought still waits";
    EXPECT_EQ(Owns("coins"), 200);
    lose();
    EXPECT_EQ(Attempts().At("price").Integer("amount"), 200);
    EXPECT_EQ(Buy(), "");
    lose();
    // 100 and 200 have used up the 300 coins of the start.
    EXPECT_EQ(Buy(), "ATM_100") << "400 coins that the player lacks";
    _now += 10800 * TicksPerSecond;
    EXPECT_EQ(Attempts().ToText(), R"({"allowed":true,"nextFreeInSeconds":0})");
    lose();
    // The price went 100, 200, 400 and is back at 100 after a free game.
    EXPECT_EQ(Attempts().At("price").Integer("amount"), 100);
    // Ten days back, to a time before the last free game was played.
    _now -= 864'000 * TicksPerSecond;
    EXPECT_TRUE(Attempts().Bool("allowed")) << "a clock that was ahead for a while locks the stall for days";
    EXPECT_EQ(Send("POST", _me + "/pick-prize/v1", R"({"configVersion":"v9"})").String("code", ""), "PAP_112");
}

// Best of all that never pay: who goes home with what was won before stage n, for the best n.
TEST(PrizeTable, AHundredThousandGamesPayWhatTheFilePromises) {
    std::ifstream file(HOUSE_ASSETS "/Server/prizes.json");
    const JsonValue data = JsonValue::ParseWithComments(std::string{std::istreambuf_iterator<char>(file), {}});
    const PrizeTable table(data);
    const auto worth = [&](const PrizeTable::Prize& prize) { return double(data.At("worth").Integer(NameOf(prize.resource)) * prize.amount); };

    constexpr int games = 100'000;
    std::vector<double> taken(table.Last() + 1);  // by who goes home after so many stages
    // One entry more than there are stages, so that a stage is its own index.
    std::vector<int> played(table.Last() + 1), won(table.Last() + 1);
    std::mt19937 chance(5);
    for (int game = 0; game < games; ++game) {
        double haul = 0;
        for (int stage = 1; stage <= table.Last(); ++stage) {
            const PrizeTable::Drawn drawn = table.Draw(stage, chance);
            ASSERT_NE(drawn.others[0], drawn.others[1]);
            ++played[stage];
            if (!drawn.isWon) break;
            ++won[stage];
            // Works from the right: haul grows by the prize, then the new haul is added. Prizes
            // worth 50 and 30 would add 50 to stage 1 and 80 to stage 2.
            taken[stage] += haul += worth(drawn.prize);
        }
    }
    double best = 0;
    for (int stage = 1; stage <= table.Last(); ++stage) {
        // Whoever wants to keep the haul of this many stages collects at the next one, which a
        // jackpot there forbids. After the last stage nothing stands in the way. Dividing by all
        // games lets those that were lost earlier count as zero.
        if (stage == table.Last() || !table.At(stage + 1).IsSpecial()) best = std::max(best, taken[stage] / games);
        // Divides by the games that reached the stage, as the share of all games would shrink from
        // stage to stage.
        EXPECT_NEAR(100.0 * won[stage] / played[stage], double(data.Integer("winsOfHundred")), 2) << "stage " << stage;
    }
    EXPECT_NEAR(best, double(data.Integer("pays")), 3);
}

}  // namespace
}  // namespace Vandrel::Server
