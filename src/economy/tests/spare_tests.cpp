#include "analytics/economy_events.h"
#include "backend/accessors.h"
#include "backend/platform_services.h"
#include "foundation/provider.h"
#include "spare/inventory.h"
#include "spare/platform_resources_services.h"
#include "tests/support/player.h"
#include "users/user_account.h"

namespace Vandrel::Economy {
namespace {

struct HandClock : IClock {
    DateTime now = DateTime::FromUnixMilliseconds(1'700'000'000'000);
    DateTime Now() override { return now; }
};

TEST(RegenerationTests, WhatGrowsByItselfIsWorkedOutFromTheLastRead) {
    constexpr std::int64_t period = 1'800'000;
    const struct {
        const char* what;
        std::int64_t amount, remaining;
        double minutes;
        std::int64_t then;
        Maybe<std::int64_t> left;
    } cases[] = {
        {"one more", 2, 600'000, 25, 3, 900'000},
        {"up to five and no further", 4, 60'000, 120, 5, Nothing},
        {"a clock put back", 2, 600'000, -60, 1, 2'400'000},
        {"never below none", 0, 600'000, -600, 0, 2'400'000},
    };
    for (const auto& c : cases) {
        const auto clock = std::make_shared<HandClock>();
        const auto configurations = std::make_shared<Platform::InMemoryUserResourcesConfiguration>();
        configurations->Put({{"Lives", 5, 0, 5, period, 1, 5}});
        Platform::ResourceSnapshotService snapshots(clock, configurations);
        snapshots.Put({{"Lives", c.amount, c.remaining}}, clock->now);
        clock->now = clock->now.AddSeconds(60 * c.minutes);
        EXPECT_EQ(snapshots.Get({"lives", 0, Nothing}), (Platform::UserResource{"Lives", c.then, c.left})) << c.what;
    }
}

// What other hosts use beside the game's one balance, at the same server.
struct OtherHosts : Player {
    std::string Id() { return Get(ServiceProvider::PlatformUserAccountServiceAdapter()->GetUserIdAsync()).Value; }
    std::int64_t Of(const char* name) { return Ledger()[name]; }
};

TEST_F(OtherHosts, ThePlatformsPackageChangesItsCopyAtOnceAndTheServerWhole) {
    const auto package = Platform::UserResourcesServices::Of(*ServiceProvider::PlatformServices());
    const auto known = [&](const char* name) { return Get(package->GetResource(name)).Amount; };
    Get(package->ModifyResource({{"coins", 50, Nothing}, "increment"}, Id()));
    EXPECT_EQ(error, "Resource with id: coins was not found") << "nothing is known before the first read";

    EXPECT_EQ(Get(package->SyncUserResources(Id())).size(), 5u);
    Get(package->ModifyResources({{{"coins", 50, Nothing}, "increment"}, {{"Lives", 1, Nothing}, "Decrement"}}, Id()));
    EXPECT_EQ(error, "");
    EXPECT_EQ(known("COINS"), 350);
    EXPECT_EQ(std::make_pair(Of("coins"), Of("lives")), std::make_pair(std::int64_t(350), std::int64_t(4)));

    Get(package->ModifyResources({{{"coins", 1, Nothing}, "increment"}, {{"pearls", 1, Nothing}, "increment"}}, Id()));
    EXPECT_EQ(error, "Resource with id: pearls was not found");
    EXPECT_EQ(known("coins"), 351) << "what came before it stays in the copy";
    EXPECT_EQ(Of("coins"), 350) << "and nothing was sent";

    Get(package->SyncResourcesConfigurations());
    Get(package->SyncUserResources(Id()));
    EXPECT_TRUE(Get(package->GetTimedResource("lives")).HasTime());
    Platform::Repositories::ResourcesRules()->Put({{"Gift", "increment", "coins", 7}});
    Get(package->ApplyResourceRule("gift"));
    EXPECT_EQ(known("coins"), 357);
}

TEST_F(OtherHosts, TheInventorySpendsAtOnceAndEarnsWhenTheServerHasTakenIt) {
    std::int64_t tagged = -1;
    UserInventoryService inventory({ServiceProvider::PlatformUserAccountServiceAdapter(), ServiceProvider::WebClient()},
                                   [&](const std::string&, std::int64_t value) { tagged = value; }, EventsProvider::NotifyEvent(),
                                   std::make_shared<Analytics::EconomyEventsProvider>());
    const auto coins = [&] { return inventory.GetCurrentAmount(KvrResource::coins); };
    Get(inventory.SynchronizeInventory());
    EXPECT_EQ(coins(), 300);
    inventory.Withdraw({KvrResource::coins, 301}, "test", "test");
    EXPECT_EQ(coins(), 300);
    inventory.Withdraw({KvrResource::coins, 60}, "test", "test");
    EXPECT_EQ(coins(), 240);
    Settle();
    Get(inventory.Deposit({KvrResource::coins, 10}, "test", "test"));
    Get(inventory.Update({{KvrResource::lives, 2}}, {{KvrResource::coins, 50}}));
    EXPECT_EQ(coins(), 200);
    EXPECT_EQ(tagged, 200);
    EXPECT_EQ(std::make_pair(Of("coins"), Of("lives")), std::make_pair(std::int64_t(200), std::int64_t(7)));
    EXPECT_EQ(told, (std::vector<std::string>{"err_wallet", "ecn_currency_spent coins 60 test", "ecn_currency_earned coins 10 test"}));
}

TEST(InventoryTests, BalancesAreRoundedAndMayFallBelowNone) {
    UserInventoryRepository wallet({{KvrResource::coins, 2.5}, {KvrResource::lives, 3.5}});
    EXPECT_EQ(wallet.GetAmount(KvrResource::coins), 2);
    EXPECT_EQ(wallet.GetAmount(KvrResource::lives), 4);
    wallet.Withdraw({KvrResource::noAds, 3});
    EXPECT_EQ(wallet.GetAmount(KvrResource::noAds), -3);
}

}  // namespace
}  // namespace Vandrel::Economy
