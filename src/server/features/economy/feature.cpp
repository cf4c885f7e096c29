// Coins, lives, power-ups and ad-free time, as the two backends show them: three views of one ledger.
#include "core/feature.h"
#include "core/text.h"

namespace Vandrel::Server {

namespace {

// Resources, ResourceConfigurations and Capitals all walk this array, so a resource left out here
// disappears from the three listings, though it could still be changed by name.
constexpr Resource All[] = {Resource::Coins, Resource::Lives, Resource::BombPowerUp, Resource::RightAnswerPowerUp, Resource::NoAds};

// The direction of a change is told separately, by an action or by the list an item stands in. A
// negative amount is therefore refused: taking away -5 would otherwise add 5. Zero passes.
std::int64_t Quantity(const JsonValue& item, std::string_view key) {
    const std::int64_t amount = item.Integer(key);
    if (amount < 0) throw BadInput("amounts can't be negative");
    return amount;
}

// Turns an amount into a signed change: 5 with INCREMENT stays 5, with DECREMENT it becomes -5.
// The action is compared in lower case, so its spelling may vary in case; anything else is refused
// instead of being taken for one of the two.
std::int64_t Signed(const JsonValue& operation, std::int64_t amount) {
    const std::string action = LowerCase(operation.String("action"));
    if (action == "increment") return amount;
    if (action == "decrement") return -amount;
    throw BadInput("\"action\" must be INCREMENT or DECREMENT");
}

Reply Resources(Call& call) {
    const Ledger ledger = call.Balances();
    JsonValue list = JsonValue::Array();
    for (Resource resource : All) {
        // Only lives come back with time, so the other resources keep 0 here, which is told below
        // as an empty value and not as a wait of 0. A wait of 90 seconds is told as 90000, in
        // milliseconds.
        const std::int64_t seconds = resource == Resource::Lives ? ledger.SecondsToNextLife() : 0;
        list.Append(JsonValue::Object({
            {"name", NameOf(resource)},
            {"amount", ledger.Amount(resource)},
            {"remainingTime", seconds == 0 ? JsonValue() : JsonValue(seconds * 1000)},
        }));
    }
    return Reply::Json(JsonValue::Object({{"user_resources", list}}));
}

Reply UpdateResources(Call& call) {
    std::vector<Change> changes;
    // The body itself is the list. All operations are read before the ledger is touched, so one
    // bad name, action or amount throws while nothing has been applied yet.
    for (const JsonValue& operation : call.Body().Items()) {
        changes.push_back({ResourceNamed(operation.String("name")), Signed(operation, Quantity(operation, "amount"))});
    }
    call.Balances().Apply(changes);
    return {};
}

Reply UpdateResource(Call& call) {
    // The same change as in UpdateResources, but a single one: the resource comes from the path
    // and the amount is called "value" instead of "amount".
    call.Balances().Apply({{ResourceNamed(call.Path("resource")), Signed(call.Body(), Quantity(call.Body(), "value"))}});
    return {};
}

Reply ResourceConfigurations(Call& call) {
    JsonValue list = JsonValue::Array();
    for (Resource resource : All) {
        const bool lives = resource == Resource::Lives;
        list.Append(JsonValue::Object({
            {"name", NameOf(resource)},
            {"initialAmount", call.economy.initial[static_cast<int>(resource)]},
            {"minimumAmount", 0},
            {"maximumAmount", 2'000'000'000},
            {"autoIncrementalPeriod", lives ? JsonValue(call.economy.secondsPerLife * 1000) : JsonValue()},
            {"autoIncrementalAmount", lives ? JsonValue(1) : JsonValue()},
            {"autoIncrementalUpTo", lives ? JsonValue(call.economy.fullLives) : JsonValue()},
        }));
    }
    return Reply::Json(JsonValue::Object({{"resources", list}}));
}

Reply Capitals(Call& call) {
    const Ledger ledger = call.Balances();
    JsonValue capitals = JsonValue::Object();
    // The same amounts as in Resources, but keyed by name in one object and without any times.
    for (Resource resource : All) capitals.Set(NameOf(resource), ledger.Amount(resource));
    return Reply::Json(JsonValue::Object({{"capitals", capitals}}));
}

// The sign is 1 for earning and -1 for spending, given by the two routes below. The amount in the
// path must not bring a sign of its own, or spending -5 would earn 5.
Reply ChangeCapital(Call& call, int sign) {
    const std::int64_t amount = call.PathNumber("amount");
    if (amount < 0) throw BadInput("amounts can't be negative");
    call.Balances().Apply({{ResourceNamed(call.Path("resource")), sign * amount}});
    return {};
}

Reply UpdateItems(Call& call) {
    const JsonValue& operations = call.Body().At("itemOperations");
    std::vector<Change> changes;
    for (const JsonValue& item : operations.At("additions").Items())
        changes.push_back({ResourceNamed(item.String("id")), Quantity(item, "quantity")});
    for (const JsonValue& item : operations.At("subtractions").Items())
        changes.push_back({ResourceNamed(item.String("id")), -Quantity(item, "quantity")});
    // Additions and subtractions go to the ledger in one call, additions first, after both lists
    // have been read completely.
    call.Balances().Apply(changes);
    return {};
}

Reply Lives(Call& call) {
    const Ledger ledger = call.Balances();
    const std::int64_t seconds = ledger.SecondsToNextLife();
    // Here the wait is in seconds, unlike the milliseconds of Resources. It is empty when there is
    // nothing to wait for.
    return Reply::Json(JsonValue::Object({
        {"currentQuantity", ledger.Amount(Resource::Lives)},
        {"remainingTimeInSeconds", seconds == 0 ? JsonValue() : JsonValue(seconds)},
        {"livesSettings", JsonValue::Object({{"livesIntervalTimeInSeconds", call.economy.secondsPerLife}, {"maxQuantity", call.economy.fullLives}})},
    }));
}

}  // namespace

// Two families of routes lead to the same ledger, so a change made through one shows in the other.
// What belongs to a user asks for the owner, while the settings, which are alike for all, ask only
// for a player.
void EconomyFeature(Registration& server) {
    server.Get("/platform/games/:game/users/:user/resources", Access::Owner, Resources);
    server.Put("/platform/games/:game/users/:user/resources/updates", Access::Owner, UpdateResources);
    server.Put("/platform/games/:game/users/:user/resources/:resource/updates", Access::Owner, UpdateResource);
    server.Get("/platform/games/:game/resources-configurations", Access::Player, ResourceConfigurations);
    server.Get("/platform/games/:game/resources-rules", Access::Player, [](Call&) { return Reply::Json(JsonValue::Array()); });

    server.Get("/backend/users/:user/economy", Access::Owner, Capitals);
    server.Post("/backend/users/:user/economy/currency/:resource/earn/:amount", Access::Owner, [](Call& call) { return ChangeCapital(call, 1); });
    server.Post("/backend/users/:user/economy/currency/:resource/spend/:amount", Access::Owner, [](Call& call) { return ChangeCapital(call, -1); });
    server.Post("/backend/users/:user/resources/updates", Access::Owner, UpdateItems);

    server.Get("/backend/users/:user/lives", Access::Owner, Lives);
    // Posting here takes exactly one life; the body isn't looked at.
    server.Post("/backend/users/:user/lives", Access::Owner, [](Call& call) {
        call.Balances().Apply({{Resource::Lives, -1}});
        return Reply();
    });
}

}  // namespace Vandrel::Server
