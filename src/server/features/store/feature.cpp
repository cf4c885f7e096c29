// The shop: products for play money or for coins, and an offer whose stops are taken one after the other. Whatever is sold is
// credited here, in the transaction that books the sale; the game only reads its balances again.
#include "features/store/catalogue.h"

#include "core/feature.h"
#include "features/collectibles/collection.h"

#include <algorithm>

namespace Vandrel::Server {
namespace {

// Dividing a time by these gives the number of the day or week: a time eight and a half days after
// the first tick is in day 8 and week 1.
constexpr std::int64_t Day = 24 * 3600 * TicksPerSecond, Week = 7 * Day;  // the first tick was a Monday's

// What clients tell apart.
enum Refused { NoSuchMethod = 601, NoSuchProduct = 602, BadReceipt = 603, KnownReceipt = 604, TooFewCoins = 605 };

// The keys carry the rules: a transaction is booked once per user, a trade keeps just the last day
// it was made, and an offer has one row per user and week. "claimed" counts the stops taken so
// far.
const char* const Tables = R"(
    CREATE TABLE IF NOT EXISTS purchases (
        user TEXT NOT NULL, bought TEXT NOT NULL, product TEXT NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (user, bought)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS trades (
        user TEXT NOT NULL, product TEXT NOT NULL, day INTEGER NOT NULL, PRIMARY KEY (user, product)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS offers (
        user TEXT NOT NULL, week INTEGER NOT NULL, claimed INTEGER NOT NULL, untold INTEGER NOT NULL, PRIMARY KEY (user, week)) WITHOUT ROWID;
)";

// The keys are parameters because the replies differ: products use "id" and "quantity", offer
// stops "imageId" or "item" with "amount".
JsonValue Items(const std::vector<Change>& things, const char* name, const char* amount) {
    JsonValue items = JsonValue::Array();
    for (const Change& one : things) items.Append(JsonValue::Object({{name, NameOf(one.resource)}, {amount, one.amount}}));
    return items;
}

// Holds the catalogue, which is the same for all players; what a player has done is in the
// database alone. Purchase and Claim meet in the offers table: a purchase credits the stop it pays
// for and marks it as untold, and the next claim only reports it.
class Store {
public:
    explicit Store(const Registration& server) : _catalogue(server) {}

    Reply Products(Call& call) const {
        JsonValue all = JsonValue::Array();
        for (const Catalogue::Product& product : _catalogue.Products()) {
            if (product.Has("noAds") && !_catalogue.SellsQuiet()) continue;
            JsonValue methods = JsonValue::Array(), tags = JsonValue::Array();
            if (product.cents) {
                // The catalogue counts in whole cents, the client in units: 499 becomes 4.99.
                methods.Append(JsonValue::Object(
                    {{"type", "IN_APP_ANDROID"}, {"id", "money"}, {"storeProductId", product.id}, {"price", double(*product.cents) / 100}}));
            }
            // A gift is a trade with an empty list of items. It loses this method for the rest of
            // the day once taken.
            if (product.coins && !TakenToday(call, product)) {
                methods.Append(JsonValue::Object({{"type", "TRADE"}, {"id", "coins"}, {"items", Items(PriceOf(product), "id", "quantity")}}));
            }
            // This happens to a daily gift that was taken today and has no price in money; it is
            // back in the list tomorrow.
            if (methods.Size() == 0) continue;
            for (const std::string& tag : product.tags) tags.Append(tag);
            // The weight is the number of products listed before this one, so it runs 0, 1, 2
            // without gaps even when some are left out.
            all.Append(JsonValue::Object({{"id", product.id},
                                          {"name", product.name},
                                          {"description", ""},
                                          {"tags", tags},
                                          {"items", Items(product.gives, "id", "quantity")},
                                          {"weight", std::int64_t(all.Size())},
                                          {"paymentMethods", methods}}));
        }
        return Reply::Json(all);
    }

    // A good receipt is never refused, whatever the player owns already and however late it comes.
    Reply Purchase(Call& call) const {
        const Catalogue::Product& product = Named(call);
        if (!product.cents) throw Refusal(NoSuchMethod, "this isn't sold for money");
        // Refused before anything is booked, so the same receipt can still be used later.
        if (call.Luck() == "declined") throw Refusal(BadReceipt, "declined");
        const std::string transaction = TransactionIn(call.Body().String("receipt"), product.id);
        if (call.database.Row("SELECT 1 FROM purchases WHERE user = ? AND bought = ?", call.user, transaction))
            throw Refusal(KnownReceipt, "this receipt has been used");
        // The receipt is booked along with what it pays for; from here on the lookup above refuses
        // it.
        call.database.Run("INSERT INTO purchases (user, bought, product, time) VALUES (?, ?, ?, ?)", call.user, transaction, product.id, call.now);
        Credit(call, product.gives);
        // StopFor searches all offers, not just this week's, so a late receipt still brings the
        // stop's things on top of the product's own. Whether the offer advances is up to MoveOn.
        if (const auto [offer, stop] = _catalogue.StopFor(product.id); stop) {
            Credit(call, *stop);
            MoveOn(call, *offer, *stop);
        }
        const double price = double(*product.cents) / 100;
        return Reply::Json(JsonValue::Object({{"price", price}, {"localizedPrice", price}, {"conversionRate", 1}}));
    }

    Reply Trade(Call& call) const {
        const Catalogue::Product& product = Named(call);
        if (!product.coins || call.Body().String("paymentMethodId") != "coins") throw Refusal(NoSuchMethod, "this isn't sold for coins");
        // This must come before the balance check, which a price of 0 always passes.
        if (TakenToday(call, product)) throw Refusal(TooFewCoins, "today's gift has been taken");
        if (call.Balances().Amount(Resource::Coins) < *product.coins) throw Refusal(TooFewCoins, "not enough coins");
        // A gift books no change of coins at all.
        if (*product.coins > 0) call.Balances().Apply({{Resource::Coins, -*product.coins}});
        // Replacing the row keeps one per product with the latest day. It is written for each
        // trade, but TakenToday looks at it only for gifts.
        call.database.Run("INSERT OR REPLACE INTO trades (user, product, day) VALUES (?, ?, ?)", call.user, product.id, call.now / Day);
        Credit(call, product.gives);
        return Reply::Json(JsonValue::Object());
    }

    static Reply History(Call& call) {
        JsonValue purchases = JsonValue::Array();
        for (const DatabaseRow& row : call.database.Rows("SELECT product FROM purchases WHERE user = ? ORDER BY time", call.user)) {
            // One id is told under another name; the table keeps the one it was sold as.
            const std::string product = row.Text(0) == "StarterPackID" ? "starter_pack" : row.Text(0);
            purchases.Append(JsonValue::Object({{"productId", product}, {"expirationDate", JsonValue()}}));
        }
        return Reply::Json(JsonValue::Object({{"userId", call.user}, {"purchases", purchases}}));
    }

    Reply Progress(Call& call) const {
        // The count of stops taken is also the index of the next one: after two claims it is 2,
        // and stops 0 and 1 are done.
        const std::int64_t week = call.now / Week, claimed = StateOf(call, week).claimed;
        const Catalogue::Offer& offer = _catalogue.OfferOf(week);
        JsonValue stages = JsonValue::Array();
        for (const Catalogue::Stop& stop : offer.stops) {
            // Taken before the append, so it is the stop's index from 0; the target is one more.
            const auto number = std::int64_t(stages.Size());
            stages.Append(JsonValue::Object({{"stageNumber", number},
                                             {"target", number + 1},
                                             {"imageId", ""},
                                             {"discount", stop.discount},
                                             {"titleKey", ""},
                                             {"productId", stop.product},
                                             {"isRewardedVideo", stop.video},
                                             {"items", ThingsOf(stop, "imageId")}}));
        }
        // The time left runs to the start of the next week, in whole seconds rounded down.
        return Reply::Json(JsonValue::Object({{"next", claimed},
                                              {"advance", claimed},
                                              {"secondsLeft", ((week + 1) * Week - call.now) / TicksPerSecond},
                                              {"skin", offer.skin},
                                              {"titleKey", offer.titleKey},
                                              {"stages", stages}}));
    }

    Reply Claim(Call& call) const {
        const std::int64_t week = call.now / Week;
        const Catalogue::Offer& offer = _catalogue.OfferOf(week);
        State state = StateOf(call, week);
        state.claimed = std::min(state.claimed, std::int64_t(offer.stops.size()));  // an update may have shortened it
        // This has to come before the check for the end: when the last stop was the one paid for,
        // claimed already equals the number of stops, and the player would get a 409 and never
        // hear what was in it.
        if (state.untold) {                                                         // its receipt has credited it
            // Only the mark is cleared. The count was moved on by the purchase, and crediting here
            // would pay twice.
            Keep(call, week, {state.claimed, false});
            // The paid stop is the one before the next: with claimed at 3 it is stops[2]. MoveOn
            // stores at least 1 along with the mark.
            return Told(offer.stops[std::size_t(state.claimed) - 1]);
        }
        if (state.claimed >= std::int64_t(offer.stops.size())) throw Refusal(409, "all stops have been taken");
        const Catalogue::Stop& stop = offer.stops[std::size_t(state.claimed)];
        // A stop with a product moves on through Purchase alone; claiming it would give it away
        // for nothing.
        if (!stop.product.empty()) throw Refusal(409, "this stop isn't paid for");
        Credit(call, stop);
        Keep(call, week, {state.claimed + 1, false});
        return Told(stop);
    }

private:
    struct State {
        std::int64_t claimed = 0;
        bool untold = false;  // the last one was paid for, and no claim has answered what it was
    };

    // The reference points into the catalogue, so it is good for as long as the store is.
    const Catalogue::Product& Named(Call& call) const {
        const Catalogue::Product* product = _catalogue.Find(call.Body().String("productId"));
        if (!product) throw Refusal(NoSuchProduct, "no such product");
        return *product;
    }

    static std::string TransactionIn(const std::string& receipt, const std::string& product) {
        // The receipt is JSON inside a string. Broken JSON, a missing field, another product or an
        // empty transaction all end in the same refusal, so the client gets BadReceipt and not a
        // general error.
        try {
            const JsonValue data = JsonValue::Parse(receipt);
            if (data.String("productId") == product && !data.String("transaction").empty()) return data.String("transaction");
        } catch (const std::exception&) {}
        throw Refusal(BadReceipt, "the receipt isn't one for this product");
    }

    // Only for products that have a price in coins, 0 included; the optional is read without a
    // check.
    static std::vector<Change> PriceOf(const Catalogue::Product& product) {
        if (*product.coins == 0) return {};
        return {{Resource::Coins, *product.coins}};
    }

    static bool TakenToday(Call& call, const Catalogue::Product& product) {
        // An empty optional isn't equal to 0 either, so products without a price in coins leave
        // here along with those that cost some. Only gifts reach the database.
        if (product.coins != 0) return false;
        const auto row = call.database.Row("SELECT day FROM trades WHERE user = ? AND product = ?", call.user, product.id);
        // Days are compared, not hours: a gift taken shortly before midnight can be taken again
        // right after it.
        return row && row->Integer(0) == call.now / Day;
    }

    // As much as the player can own: a receipt that is refused would come back for ever.
    static void Credit(Call& call, std::vector<Change> things) {
        Ledger balances = call.Balances();
        // With room for 20 more, a gift of 50 is booked as 20 and the rest is lost. The list is a
        // copy, so the catalogue keeps its full amounts.
        for (Change& one : things) one.amount = std::min(one.amount, balances.Room(one.resource));
        balances.Apply(things);
    }
    static void Credit(Call& call, const Catalogue::Stop& stop) {
        Credit(call, stop.gives);
        if (!stop.wheel.empty()) Collection(call).Give(stop.wheel);
    }

    static State StateOf(Call& call, std::int64_t week) {
        const auto row = call.database.Row("SELECT claimed, untold FROM offers WHERE user = ? AND week = ?", call.user, week);
        // No row means that nothing has been taken, so each new week starts at the first stop
        // without any clearing up.
        return row ? State{row->Integer(0), row->Integer(1) != 0} : State{};
    }
    // Replaces the whole row, so callers must pass both the count and the mark.
    static void Keep(Call& call, std::int64_t week, State state) {
        call.database.Run("INSERT OR REPLACE INTO offers (user, week, claimed, untold) VALUES (?, ?, ?, ?)", call.user, week, state.claimed,
                          state.untold);
    }

    // Only this week's offer, and only from the stop that was paid for.
    void MoveOn(Call& call, const Catalogue::Offer& offer, const Catalogue::Stop& stop) const {
        // The index comes from the stop's place in memory, so the stop must be an element of this
        // very offer's list, as those from StopFor are.
        const std::int64_t week = call.now / Week, number = &stop - offer.stops.data();
        // With claimed at 2, paying for stop 2 stores 3 and the mark. Paying for it again, or for
        // another week's offer, leaves the row alone; the things have been credited by then.
        if (&_catalogue.OfferOf(week) == &offer && StateOf(call, week).claimed == number) Keep(call, week, {number + 1, true});
    }

    static JsonValue ThingsOf(const Catalogue::Stop& stop, const char* name) {
        JsonValue things = JsonValue::Array();
        // A wheel isn't a resource, so it is listed here as a single piece, ahead of the rest.
        if (!stop.wheel.empty()) things.Append(JsonValue::Object({{name, stop.wheel}, {"amount", 1}}));
        for (const JsonValue& one : Items(stop.gives, name, "amount").Items()) things.Append(one);
        return things;
    }
    static Reply Told(const Catalogue::Stop& stop) {
        return Reply::Json(JsonValue::Object({{"rewards", ThingsOf(stop, "item")}, {"containerType", ""}}));
    }

    Catalogue _catalogue;
};

}  // namespace

void StoreFeature(Registration& server) {
    server.Tables(Tables);
    // The handlers share one store and keep it alive after this function returns.
    const auto store = std::make_shared<Store>(server);
    server.Get("/platform/games/:game/products", Access::Player, [store](Call& call) { return store->Products(call); });
    server.Post("/platform/games/:game/users/:user/purchases/android", Access::Owner, [store](Call& call) { return store->Purchase(call); });
    server.Post("/platform/games/:game/users/:user/trades", Access::Owner, [store](Call& call) { return store->Trade(call); });
    server.Get("/backend/users/:user/purchases", Access::Owner, Store::History);
    // One path for both: GET shows the offer and changes nothing, POST takes the next stop.
    const char* progress = "/platform/games/:game/users/:user/progressive-iap/v1/progress";
    server.Get(progress, Access::Owner, [store](Call& call) { return store->Progress(call); });
    server.Post(progress, Access::Owner, [store](Call& call) { return store->Claim(call); });
}

}  // namespace Vandrel::Server
