/*
 * Runs the store's features inside one in-process server and checks purchases, trades, timed
 * offers and the balance of prices. Each fixture test gets a fresh server over its own folder,
 * asks it for a token, then sends every action as a request and reads balances back the same way.
 * Time is a plain field that tests push forward, so days pass without waiting. The price tests at
 * the end start no server: they read the asset files and compare the numbers in them.
 */
#include "core/answering.h"
#include "core/secrets.h"
#include "features/store/catalogue.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace Vandrel::Server {

// Declared by hand and outside the unnamed namespace, since inside it these names would mean
// other, local functions and linking would fail.
void CollectiblesFeature(Registration&);
void EconomyFeature(Registration&);
void LevelsFeature(Registration&);
void RewardsFeature(Registration&);
void RoulettesFeature(Registration&);
void StoreFeature(Registration&);

namespace {

// Reads the real assets, not the folder of a fixture, so a Shop made with its own offers does not
// change what this returns.
JsonValue Asset(const std::string& path) {
    std::ifstream file(HOUSE_ASSETS "/" + path);
    return JsonValue::ParseWithComments(std::string{std::istreambuf_iterator<char>(file), {}});
}

constexpr std::int64_t Hour = 3600 * TicksPerSecond, Day = 24 * Hour;

// Ana at the server's shop, with a calendar that the test turns.
class Shop : public testing::Test {
protected:
    // Without offers the server reads the real assets, otherwise a folder built by AssetsWith.
    // What an earlier run left behind is cleared first.
    explicit Shop(const std::string& offers = "") {
        std::filesystem::remove_all(_folder);
        std::filesystem::create_directories(_folder);
        const std::vector<Feature> features = {
            CollectiblesFeature, EconomyFeature, LevelsFeature, RewardsFeature, RoulettesFeature, StoreFeature, [](Registration& server) {
                // This extra feature exists for the tests alone. Its route is open because the
                // constructor calls it before there is a token to send.
                server.Post("/token", Access::Open, [](Call& call) {
                    Ledger(call.database, call.economy, "ana", call.now).Open();
                    return Reply::Text(Tokens::Issue(call.database, "ana", TokenKind::Access));
                });
            }};
        // The clock returns the field itself whenever it is asked, so adding to now in a test
        // moves the server's time too.
        _server = std::make_unique<Answering>(
            Answering::Folders{_folder, offers.empty() ? HOUSE_ASSETS : AssetsWith(offers), ""}, [this] { return now; }, 7, features);
        _token = Send("POST", "/token").body;
    }
    // Links inside the folder are removed without being followed, so the real assets they point to
    // stay.
    ~Shop() override { std::filesystem::remove_all(_folder); }

    Reply Send(const std::string& method, const std::string& path, const std::string& body = "", const std::string& id = "") {
        return _server->Answer({method, path, {}, body, _token, id, ""});
    }
    // By default the transaction is also the request id, so the same call made twice looks like
    // one request sent again. Pass another id to present an old receipt in a new request, or
    // receiptFor to make the receipt name a different product.
    int Buy(const std::string& product, const std::string& transaction, const std::string& receiptFor = "", const std::string& id = "") {
        const JsonValue receipt = JsonValue::Object({{"transaction", transaction}, {"productId", receiptFor.empty() ? product : receiptFor}});
        // The receipt goes in as text, JSON within a string, and not as a nested object.
        const JsonValue body = JsonValue::Object({{"productId", product}, {"receipt", receipt.ToText()}});
        return Send("POST", me + "/purchases/android", body.ToText(), id.empty() ? transaction : id).status;
    }
    int Trade(const std::string& product, const char* method = "coins") {
        return Send("POST", me + "/trades", JsonValue::Object({{"productId", product}, {"paymentMethodId", method}}).ToText()).status;
    }
    std::int64_t Has(const std::string& resource) {
        return JsonValue::Parse(Send("GET", "/backend/users/ana/economy").body).At("capitals").Integer(resource);
    }
    // A negative amount is spent: -5 becomes a request to /spend/5. A failed ASSERT leaves only
    // this helper, and the calling test goes on.
    void Earn(const std::string& resource, std::int64_t amount) {
        const char* how = amount < 0 ? "/spend/" : "/earn/";
        const std::string path = "/backend/users/ana/economy/currency/" + resource + how + std::to_string(std::abs(amount));
        ASSERT_EQ(Send("POST", path).status, 200) << path;
    }
    JsonValue Offer() { return JsonValue::Parse(Send("GET", offer).body); }

    // A Wednesday in an odd week
    std::int64_t now = 105'677 * 7 * Day + 2 * Day + 10 * Hour;
    const std::string me = "/platform/games/any/users/ana", offer = me + "/progressive-iap/v1/progress";

private:
    std::string AssetsWith(const std::string& offers) const {
        namespace fs = std::filesystem;
        const fs::path assets = fs::path(_folder) / "assets";
        fs::create_directories(assets);
        // Links need absolute targets, because a relative one would be looked up from the folder
        // that holds the link. Server is left out because a file in it is about to be replaced.
        for (const auto& entry : fs::directory_iterator(HOUSE_ASSETS))
            if (entry.path().filename() != "Server") fs::create_symlink(fs::canonical(entry.path()), assets / entry.path().filename());
        // A real copy, since writing offers.json through a link would overwrite the real asset.
        fs::copy(HOUSE_ASSETS "/Server", assets / "Server", fs::copy_options::recursive);
        // The temporary stream closes at the end of this statement, so the file is complete before
        // the server reads it.
        std::ofstream(assets / "Server/offers.json") << offers;
        return assets.string();
    }

    // The process id keeps test programs that run at once apart. Tests within one process share
    // the name and take turns.
    const std::string _folder = testing::TempDir() + "shop-" + std::to_string(getpid());
    std::unique_ptr<Answering> _server;
    std::string _token;
};

TEST_F(Shop, AReceiptCountsOnceAndARefusalChangesNothing) {
    EXPECT_EQ(Buy("coins_2", "a"), 200);
    EXPECT_EQ(Buy("coins_2", "a"), 200) << "sent again, since the answer was lost";
    // 300 to start with and 500 from one purchase; counting it twice would give 1300.
    EXPECT_EQ(Has("coins"), 800);
    // The same transaction under a new request id is refused, where the repeated request above got
    // its 200.
    EXPECT_EQ(Buy("coins_2", "a", "", "another request"), 604);
    // 603 is for a receipt that names another product or has no transaction, 602 for an unknown
    // product, and 601 for one that exists but is not sold for this kind of payment.
    EXPECT_EQ(Buy("coins_2", "b", "coins_1"), 603);
    EXPECT_EQ(Buy("coins_2", ""), 603);
    EXPECT_EQ(Buy("no such thing", "c"), 602);
    EXPECT_EQ(Buy("bombs_1", "d"), 601);
    EXPECT_EQ(Trade("coins_1"), 601);
    EXPECT_EQ(Trade("bombs_1", "money"), 601);
    EXPECT_EQ(Has("coins"), 800);

    // Nobody who has paid is sent away, however much there is already.
    Earn("coins", 2'000'000'000 - 800 - 100);
    // The balance stands 100 below 2'000'000'000 here. Both packs are accepted, the coins stop at
    // that limit, and the lives still arrive.
    EXPECT_EQ(Buy("StarterPackID", "e"), 200);
    EXPECT_EQ(Buy("StarterPackID", "f"), 200);
    EXPECT_EQ(Has("coins"), 2'000'000'000);
    EXPECT_EQ(Has("lives"), 15);
}

TEST_F(Shop, CoinsBuyWhatTheyCanAndAGiftComesOnceADay) {
    EXPECT_EQ(Trade("lives_5"), 200);
    EXPECT_EQ(Has("coins"), 0);
    EXPECT_EQ(Has("lives"), 10);
    // 605 covers both refusals here: too few coins, and a daily gift already taken.
    EXPECT_EQ(Trade("bombs_1"), 605);
    EXPECT_EQ(Trade("lives_1"), 200);
    EXPECT_EQ(Trade("lives_1"), 605);
    // The closing quote keeps longer ids that begin with lives_1 from matching.
    EXPECT_EQ(Send("GET", "/platform/games/any/products").body.find("lives_1\""), std::string::npos);
    // The clock starts at 10:00, so 14 hours reach the next calendar day; the gift does not need
    // 24 hours to come back.
    now += 14 * Hour;  // midnight
    EXPECT_NE(Send("GET", "/platform/games/any/products").body.find("lives_1\""), std::string::npos);
    EXPECT_EQ(Trade("lives_1"), 200);
    EXPECT_EQ(Has("lives"), 12);
}

TEST_F(Shop, StopsAreTakenInTheirOrderAndThePaidOneIsThereWithItsReceipt) {
    for (int stop = 0; stop < 3; ++stop) EXPECT_EQ(Send("POST", offer).status, 200);
    EXPECT_EQ(Send("POST", offer).status, 409) << "this one costs money";
    EXPECT_EQ(Offer().Integer("next"), 3);
    const std::int64_t coins = Has("coins"), magic = Has("rightAnswerPowerUp");
    // The receipt alone pays out and moves the offer on. The claim that follows reports the same
    // 3000 without adding them again, and a further claim is refused.
    EXPECT_EQ(Buy("night_4", "a"), 200);
    EXPECT_EQ(Has("coins"), coins + 3000);
    EXPECT_EQ(Offer().Integer("next"), 4) << "also if the claim never comes";
    EXPECT_EQ(JsonValue::Parse(Send("POST", offer).body).At("rewards").At(0).Integer("amount"), 3000);
    EXPECT_EQ(Send("POST", offer).status, 409);
    EXPECT_EQ(Has("coins"), coins + 3000);
    EXPECT_EQ(Has("rightAnswerPowerUp"), magic);

    now += 5 * Day;  // the next one; what was paid for in the last minute comes all the same, and takes no stop of this one
    EXPECT_EQ(Offer().String("skin"), "market");
    // The 3000 coins are added a second time, but next stays 0 because the product belongs to the
    // earlier offer.
    EXPECT_EQ(Buy("night_4", "b"), 200);
    EXPECT_EQ(Has("coins"), coins + 6000);
    EXPECT_EQ(Offer().Integer("next"), 0);
}

struct ShopWithAWheel : Shop {
    ShopWithAWheel() : Shop(R"([{"skin": "night", "titleKey": "", "stops": [{"gives": {"coins": 5}, "wheel": "Candy"}]}])") {}
};

TEST_F(ShopWithAWheel, TheLastStopGivesItToKeep) {
    // The wheel comes first in the list, ahead of the coins of the same stop.
    EXPECT_EQ(Offer().At("stages").At(0).At("items").At(0).String("imageId"), "roulette-Candy");
    EXPECT_EQ(JsonValue::Parse(Send("POST", offer).body).At("rewards").At(0).String("item"), "roulette-Candy");
    EXPECT_EQ(Has("coins"), 305);
    EXPECT_EQ(Send("GET", "/backend/games/any/users/ana/getRoulettes").body, "Candy");
}

// An hour a day, without buying anything for money, and without what missions, league and temple pay: nobody ever waits for
// a life, not even who loses every other level, and whoever wins can afford what the shop has for coins.
TEST_F(Shop, NobodyIsStuckWithoutBuying) {
    const int lifePrice = int(Asset("Server/configuration/economy.json").Integer("extra_life_price"));
    const auto last = [] {
        std::int64_t levels = 0;
        for (const JsonValue& map : Asset("Levels/levels.json").At("maps").Items()) levels += std::int64_t(map.At("levels").Size());
        return levels - 1;
    }();
    struct Person {
        // The first losesFirst games of each day are lost for certain; winsOf100 is the chance in
        // the games after them.
        int winsOf100, losesFirst;
    };
    for (const Person person : {Person{88, 1}, Person{75, 2}, Person{50, 4}}) {
        SCOPED_TRACE(person.winsOf100);
        // All three players are the same user in turn. Coins go back to 300, while lives and the
        // date carry over.
        Earn("coins", 300 - Has("coins"));
        // A fixed seed gives the same wins and losses on every run.
        std::mt19937 chance(unsigned(person.winsOf100));
        std::int64_t level = 1, earned = 0;
        int waits = 0;
        // Twelve games of five minutes make one hour, and 23 more complete the day, so play starts
        // at the same time daily. The clock also advances when a game is skipped by continue.
        for (int day = 0; day < 14; ++day, now += 23 * Hour) {
            for (int game = 0; game < 12; ++game, now += Hour / 12) {
                // The free life is tried first, then five for coins, and last a single one at the
                // price from economy.json, which is booked as spending and earning because it is
                // no trade of the shop.
                if (Has("lives") == 0) Trade("lives_1");
                if (Has("lives") == 0 && Trade("lives_5") != 200 && Has("coins") >= lifePrice) {
                    Earn("coins", -lifePrice);
                    Earn("lives", 1);
                }
                if (Has("lives") == 0) {
                    ++waits;
                    continue;
                }
                Earn("lives", -1);
                const bool wins = game >= person.losesFirst && int(chance() % 100) < person.winsOf100;
                if (!wins) continue;
                EXPECT_EQ(Send("POST", "/backend/users/ana/winLevel/v4", R"({"currentLevel": )" + std::to_string(level) + "}").status, 200);
                // Read after the win is reported, so earned holds just what the reward event pays,
                // untouched by spending.
                const std::int64_t before = Has("coins");
                Send("POST", me + "/event-rewards/publish", R"({"event": "QUESTION_REWARD"})");
                earned += Has("coins") - before;
                if (++level > last) level = 1;
            }
        }
        EXPECT_EQ(waits, 0);
        EXPECT_GT(earned / 14, Asset("Server/store.json").At("bombs_1").Integer("coins")) << "an evening should buy more than a bomb";
    }
}

// A day in the temple is the best there is beside the board, but not worth more than all the rest; helps cost the same there.
TEST(Prices, TheTempleGoesWithTheRest) {
    const JsonValue temple = Asset("Server/configuration/temple_trial.json"), levels = Asset("Server/configuration/economy.json");
    // Five doors, each paying one more share than the last, make 15 times the first. To stay under
    // 470 the first door can pay at most 31, as 31 * 15 is 465.
    const std::int64_t day = temple.Integer("temple_trial_coins_of_first_door") * (1 + 2 + 3 + 4 + 5);
    EXPECT_GT(day, Asset("Server/prizes.json").Integer("pays") + 2 * Asset("Server/lucky_spin.json").Integer("pays"));
    EXPECT_LT(day, 470) << "what an evening brings without it, see src/server/README.md";
    EXPECT_LT(temple.Integer("temple_trial_second_chance_price"), day) << "nobody would buy it";
    EXPECT_EQ(temple.Integer("temple_trial_bomb_price"), levels.Integer("cart_powerup_bomb"));
    EXPECT_EQ(temple.Integer("temple_trial_magic_answer_price"), levels.Integer("cart_powerup_magicanswer"));
}

// What the shop says about its prices must be true.
TEST(Prices, AreNoDearerThanElsewhereAndLargerAmountsAreCheaper) {
    const JsonValue store = Asset("Server/store.json"), prices = Asset("Server/configuration/economy.json");
    const std::map<std::string, std::int64_t> elsewhere = {{"lives", prices.Integer("extra_life_price")},
                                                           {"bombPowerUp", prices.Integer("cart_powerup_bomb")},
                                                           {"rightAnswerPowerUp", prices.Integer("cart_powerup_magicanswer")}};
    std::map<std::string, std::pair<std::int64_t, std::int64_t>> smaller;  // price and amount, by currency and thing
    std::vector<std::pair<std::int64_t, std::int64_t>> coins;              // amount and cents
    for (const JsonMember& product : store.Members()) {
        const JsonValue& gives = product.value.At("gives");
        // A bundle of several things has no price apiece to compare.
        if (gives.Size() != 1) continue;
        const std::string& thing = gives.Members()[0].key;
        const std::int64_t amount = gives.Members()[0].value.AsInteger();
        for (const char* currency : {"cents", "coins"}) {
            const std::int64_t price = product.value.Integer(currency, 0);
            if (price == 0) continue;
            if (elsewhere.contains(thing) && currency == std::string("coins")) {
                EXPECT_LE(price, elsewhere.at(thing) * amount) << product.key;
            }
            // Holds the previous product with this currency and thing, so the store must list
            // smaller amounts before larger ones. The first one finds zeros and is not compared.
            auto& [otherPrice, otherAmount] = smaller[currency + thing];
            if (otherAmount > 0) {
                // Multiplying crosswise avoids division: 5 for 300 after 1 for 80 passes, since
                // 300 * 1 is less than 80 * 5.
                EXPECT_LT(price * otherAmount, otherPrice * amount) << product.key << " costs more apiece than less of it";
            }
            otherPrice = price, otherAmount = amount;
            if (thing == "coins") coins.emplace_back(amount, price);
        }
    }
    // The cheapest way to these things, bought singly
    const auto singly = [&](const JsonValue& gives) {
        std::int64_t needed = 0;
        // Everything is turned into coins first. A thing without a coin price elsewhere makes at()
        // throw and fails the test.
        for (const JsonMember& one : gives.Members()) needed += one.value.AsInteger() * (one.key == "coins" ? 1 : elsewhere.at(one.key));
        std::vector<std::int64_t> cents(std::size_t(needed) + 1, 1'000'000);
        cents[0] = 0;
        // Finds the fewest cents for at least this many coins, building on smaller amounts; a pack
        // may overshoot, which counts as needing 0 more. With 100 for 99 cents and 500 for 399,
        // 150 coins cost 99 + 99 = 198.
        for (std::int64_t have = 1; have <= needed; ++have)
            for (const auto& [amount, price] : coins)
                cents[std::size_t(have)] = std::min(cents[std::size_t(have)], price + cents[std::size_t(std::max<std::int64_t>(0, have - amount))]);
        return cents.back();
    };
    // Undoes a discount: 399 cents at 50 percent off were 798 before.
    const auto before = [](std::int64_t cents, std::int64_t percentOff) { return double(cents) * 100 / double(100 - percentOff); };
    const JsonValue pack = store.At("StarterPackID");
    // The undiscounted price is rounded to whole hundreds of cents, 798 to 800, and may not exceed
    // the cost of buying the contents singly.
    EXPECT_LE(
        std::nearbyint(before(pack.Integer("cents"), Asset("Server/configuration/store.json").Integer("special_offer_discount_amount")) / 100) * 100,
        singly(pack.At("gives")));
    for (const JsonValue& offer : Asset("Server/offers.json").Items()) {
        for (const JsonValue& stop : offer.At("stops").Items()) {
            if (!stop.Has("product")) continue;
            const std::int64_t cents = store.At(stop.String("product")).Integer("cents");
            // Here the price before the discount is rounded up to end in 99, so 798 becomes 799.
            EXPECT_LE(std::ceil(before(cents, stop.Integer("discount")) / 100) * 100 - 1, singly(stop.At("gives"))) << stop.String("product");
        }
    }
}

}  // namespace
}  // namespace Vandrel::Server
