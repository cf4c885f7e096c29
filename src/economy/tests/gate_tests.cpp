#include "backend/accessors.h"
#include "backend/overrideable_game_settings.h"
#include "backend/player_prefs.h"
#include "economy/lives.h"
#include "economy/power_up_events.h"
#include "foundation/analytic_event.h"
#include "power_ups/consume_power_up.h"
#include "tests/support/player.h"
#include "register_parts.h"

namespace Vandrel::Economy {
namespace {

struct GateTests : Player {
    void Spend(const char* name, std::int64_t amount) {
        ServiceProvider::UserResources()->ModifyResource({{{name, amount, Nothing}}, ResourceEventOperation::Decrement, "test", "test"});
        Settle();
        told.clear();
    }
};

TEST_F(GateTests, PowerUpsComeFromStockThenFromCoins) {
    const PowerUpGame game{[](PowerUpId) { return 120; },
                           [](PowerUpId powerUp, const std::string&, const std::string&, int coins) -> EventPtr {
                               return AnalyticEvent::With(AnalyticType::Gameplay, std::string(NameOf(powerUp)) + " for " + std::to_string(coins));
                           }};
    std::vector<int> stocks;
    EventsProvider::On<PowerUpStockChangeEvent>().Subscribe(
        life, [&](const std::shared_ptr<const PowerUpStockChangeEvent>& event) { stocks.push_back(event->Stock); });
    ConsumePowerUpWithStock consume(game, EventsProvider::NotifyEvent(), ServiceProvider::UserResources());
    consume.SetNext(std::make_shared<ConsumePowerUpWithCoins>(game, EventsProvider::NotifyEvent(), ServiceProvider::UserResources()));
    const auto use = [&] { return Get(consume.Execute(PowerUpId::Bomb, "question", "gameplay")); };

    Spend("bombPowerUp", 2);
    EXPECT_TRUE(use());
    EXPECT_EQ(stocks, std::vector<int>{0});
    EXPECT_EQ(told, (std::vector<std::string>{"gpy_Bomb for 0", "ecn_currency_spent Bomb 1 Bomb"}));
    EXPECT_TRUE(use());
    EXPECT_TRUE(use());
    EXPECT_FALSE(use()) << "60 coins are left";
    EXPECT_EQ(Ledger()["coins"], 60);
    EXPECT_EQ(Ledger()["bombPowerUp"], 0);
}

TEST_F(GateTests, WhoMayStartALevel) {
    const auto mayPlay = [&] { return Get(LivesGate()->Invoke()); };
    const auto settings = ServiceProvider::ProvideOverrideableGameSettings();
    EXPECT_TRUE(mayPlay());
    Spend("lives", 5);
    EXPECT_FALSE(mayPlay());
    settings->OverrideFeature("InfiniteLives", "true");
    EXPECT_TRUE(mayPlay());
    settings->OverrideFeature("InfiniteLives", "false");

    settings->OverrideFeature("infinitelives_by_time_enabled", "true");
    const auto startedBefore = [&](double seconds) {
        std::string start = (Clock::UtcNow() - TimeSpan::FromSeconds(seconds)).ToIso().substr(0, 19);
        start[10] = ' ';
        ServiceProvider::UserPlayerPrefs()->Set("InfiniteLivesStartTime", start);
    };
    startedBefore(7198);
    EXPECT_TRUE(mayPlay());
    startedBefore(7201);
    EXPECT_FALSE(mayPlay());
    ServiceProvider::UserPlayerPrefs()->Set("InfiniteLivesStartTime", "yesterday");
    EXPECT_FALSE(mayPlay());

    Pass(1801);
    EXPECT_TRUE(mayPlay()) << "a life came meanwhile, which the game hasn't read yet";
}

}  // namespace
}  // namespace Vandrel::Economy
