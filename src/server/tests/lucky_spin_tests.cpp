/*
 * Checks the prize wheel from both ends: through the server, where a spin must keep its result,
 * and through PrizeWheel itself, where many draws must match the chances and the payout in the
 * data file. The first test ties a result to its request id. The second draws with a fixed seed,
 * so a run can be repeated.
 */
#include "features/lucky_spin/wheel.h"
#include "support/server_process.h"

#include <gtest/gtest.h>

#include <fstream>

namespace Vandrel::Server {
namespace {

TEST(LuckySpin, ASpinThatIsAskedForAgainStopsWhereItDidAlsoAfterAKill) {
    ServerProcess server;
    const auto login =
        server
            .Send("POST", "/platform/games/any/users/login",
                  R"({"provider":"email","providerUserId":"a@b.c","userId":"","credentials":{"email":"a@b.c","password":""},"userMetadata":{}})")
            .Json();
    const std::string token = login.String("accessToken"), me = "/platform/games/any/users/" + login.At("user").String("id");
    const JsonValue slots = server.Send("GET", me + "/lucky-spin/v1/roulette-config", "", token).Json().At("rewards");
    ASSERT_EQ(slots.Size(), 10u);

    std::set<std::int64_t> stops;
    for (int spin = 0; spin < 20; ++spin) {
        const std::string id = "spin-" + std::to_string(spin);
        const auto first = server.Send("GET", me + "/lucky-spin/v1/reward", "", token, id);
        // Falls between a spin and its repeat, so here the second answer can't come from the
        // server's memory.
        if (spin == 7) server.Kill();
        server.Pass(60);
        EXPECT_EQ(server.Send("GET", me + "/lucky-spin/v1/reward", "", token, id).text, first.text);
        const std::int64_t stop = first.Json().Integer("slotId");
        const JsonValue& won = first.Json().At("rewards").At(0);
        // Slot ids count from 1 and the list from 0.
        EXPECT_EQ(won.String("type"), slots.At(stop - 1).String("type"));
        EXPECT_EQ(won.Integer("amount"), slots.At(stop - 1).Integer("amount"));
        stops.insert(stop);
    }
    EXPECT_GT(stops.size(), 2u) << "each spin is drawn anew";
}

TEST(LuckySpin, AHundredThousandSpinsPayWhatTheFilePromises) {
    std::ifstream file(HOUSE_ASSETS "/Server/lucky_spin.json");
    const JsonValue data = JsonValue::ParseWithComments(std::string{std::istreambuf_iterator<char>(file), {}});
    const PrizeWheel wheel(data);
    constexpr int spins = 100'000;
    std::mt19937 chance(5);
    std::vector<int> stopped(wheel.Slots().size());
    double paid = 0;
    for (int spin = 0; spin < spins; ++spin) {
        const std::size_t slot = wheel.Draw(chance);
        const PrizeWheel::Slot& won = wheel.Slots()[slot];
        ++stopped[slot];
        // Prizes of different kinds are made comparable by the file's own rates before the average
        // is taken.
        paid += double(data.At("worth").Integer(NameOf(won.resource)) * won.amount);
    }
    // A slot with a chance of 20 should be hit about 20'000 times and passes between 19'300 and
    // 20'700.
    for (std::size_t slot = 0; slot < stopped.size(); ++slot) EXPECT_NEAR(100.0 * stopped[slot] / spins, double(wheel.Slots()[slot].chance), 0.7);
    EXPECT_NEAR(paid / spins, double(data.Integer("pays")), 1.5);
}

}  // namespace
}  // namespace Vandrel::Server
