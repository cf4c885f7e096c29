#include <gtest/gtest.h>

#include "engine/preferences.h"
#include "foundation/analytic_event.h"
#include "foundation/application_settings.h"
#include "foundation/cache.h"
#include "foundation/collections.h"
#include "foundation/json_object.h"
#include "foundation/json_record.h"
#include "foundation/logger.h"
#include "foundation/map.h"
#include "foundation/properties.h"
#include "foundation/provider.h"
#include "foundation/text.h"
#include "foundation/tuple.h"
#include "streams/scheduler.h"

namespace Vandrel {
namespace {

struct LevelWon : Event {
    explicit LevelWon(int level) : level(level) {}
    int level;
};
struct LastLevelWon : LevelWon {
    using LevelWon::LevelWon;
};

TEST(Events, ReachListenersByClassAndSurviveANewPublisher) {
    Lifetime life;
    std::vector<std::string> heard;
    EventsProvider::On<LevelWon>().Subscribe(life, [&](const std::shared_ptr<const LevelWon>& won) {
        heard.push_back("won " + std::to_string(won->level));
        if (won->level == 1) EventsProvider::NotifyEvent()->Execute(std::make_shared<LastLevelWon>(2));
        throw std::runtime_error("a listener's fault is its own");
    });
    EventsProvider::On<LastLevelWon>().Subscribe(life, [&] { heard.push_back("last"); });

    EventsProvider::NotifyEvent()->Execute(std::make_shared<LevelWon>(1));
    EXPECT_EQ(heard, (std::vector<std::string>{"won 1", "won 2", "last"}));

    Provider::Set<NotifyEvent>(nullptr);
    EventsProvider::NotifyEvent()->Execute(std::make_shared<LastLevelWon>(3));
    EXPECT_EQ(heard.size(), 5u);
}

TEST(Events, AnalyticKeysAreRememberedAndDamageIsForgotten) {
    Preferences::Open("");
    const auto event = AnalyticEvent::With(AnalyticType::Economy, "lives_spent", true);
    EXPECT_EQ(event->EventKey(), "ecn_lives_spent");
    EXPECT_EQ(AnalyticPrefix::For(AnalyticType::UA), "ua");
    EXPECT_THROW(AnalyticPrefix::For(static_cast<AnalyticType>(13)), AnalyticTypeNotFoundException);

    AnalyticKeysRepository().Put(event->EventKey());
    EXPECT_TRUE(AnalyticKeysRepository().ContainsEventKey("ecn_lives_spent"));
    Preferences::SetString("eventKeyRepository", "[\"ecn_liv");
    EXPECT_FALSE(AnalyticKeysRepository().ContainsEventKey("ecn_lives_spent"));
}

TEST(Store, KeepsByTypeAskedForOrById) {
    struct IThing {
        virtual ~IThing() = default;
    };
    struct Thing : IThing {};
    ProviderInstance store;
    int made = 0;
    const auto make = [&] {
        ++made;
        return std::make_shared<Thing>();
    };
    const auto first = store.GetOrInstanciate<IThing>(make);
    EXPECT_EQ(first, store.GetOrInstanciate<IThing>(make));
    store.GetOrInstanciate<Thing>(make);
    store.GetOrInstanciate<Thing>(make, "");
    EXPECT_EQ(made, 3) << "interface, class and empty id are three keys";
    store.Set<IThing>(nullptr);
    EXPECT_NE(first, store.GetOrInstanciate<IThing>(make));
    EXPECT_THROW(store.Get<int>(""), TypeMismatchError);
}

struct Star {
    int amount = 0;
    void Fields(JsonFields& f) { f("amount", amount); }
};
struct Level {
    std::string id;
    std::vector<Star> stars;
    Maybe<double> factor = 2.0;
    DateTime since;
    void Fields(JsonFields& f) { f("id", id)("stars", stars)("factor", factor)("since", since); }
};

TEST(Json, RecordsAreReadAndWrittenByTheirFields) {
    const auto level = FromJson<Level>(std::string(
        R"({"ID": 7, "stars": [{"amount": 3, "new": true}, {}], "factor": null, "since": "2024-02-29T10:00:00Z", "more": 1})"));
    EXPECT_EQ(level.id, "7");
    ASSERT_EQ(level.stars.size(), 2u);
    EXPECT_EQ(level.stars[0].amount, 3);
    EXPECT_EQ(level.factor, 2.0);
    EXPECT_EQ(ToJson(level).ToText(), R"({"id":"7","stars":[{"amount":3},{"amount":0}],"factor":2.0,"since":"2024-02-29T10:00:00Z"})");
    try {
        FromJson<Level>(std::string(R"({"stars": [{"amount": "many"}]})"));
        FAIL();
    } catch (const JsonError& error) {
        EXPECT_TRUE(std::string(error.what()).starts_with("stars: amount: ")) << error.what();
    }
}

TEST(Json, ObjectsCheckTheirKeys) {
    const JsonObject object = JsonObject::Create();
    object.Add("a", 1).Add("b", "x");
    EXPECT_THROW(object.Add("a", 2), DuplicatedKeyInJsonObjectException);
    EXPECT_EQ(object.ToString(), R"({"a":1,"b":"x"})");
    EXPECT_THROW(object.GetString("c"), ObjectNotFoundException);
    const JsonObject read = JsonObject::FromJson(R"({"big": 4294967297, "none": null, "text": "12", "date": "2024-01-01"})");
    EXPECT_THROW(read.GetInt("big"), InvalidObjectTypeException) << "not the number's lower half";
    EXPECT_THROW(read.GetInt("none"), InvalidObjectTypeException);
    EXPECT_EQ(read.GetInt("text"), 12);
    EXPECT_EQ(read.GetString("date"), "2024-01-01");
    EXPECT_THROW(JsonObject::FromJson("[1]"), JsonError);
}

struct CacheTests : testing::Test {
    Lifetime life;
    int fetches = 0;
    Subject<int> source;
    ConsistentCache<int> cache{[this] {
        ++fetches;
        return source.AsObservable();
    }};
    std::vector<std::string> heard;
    void Read() {
        cache.Read().Subscribe(
            life, [this](int value) { heard.push_back(std::to_string(value)); }, [this] { heard.push_back("failed"); });
    }
};

TEST_F(CacheTests, ReadersShareAFetchAndAFailedOneIsTriedAgain) {
    Read();
    Read();
    source.OnError(std::runtime_error("no connection"));
    EXPECT_EQ(heard, (std::vector<std::string>{"failed", "failed"}));
    source = {};
    Read();
    source.OnNext(5);
    Read();
    EXPECT_EQ(heard, (std::vector<std::string>{"failed", "failed", "5", "5"}));
    EXPECT_EQ(fetches, 2);
}

TEST_F(CacheTests, ACommandHoldsReadersBackWhateverBecomesOfIt) {
    Read();
    source.OnNext(5);
    const Subject<Unit> done;
    (void)cache.InvalidateWith(done.AsObservable());  // never subscribed: must not lock
    EXPECT_EQ(cache.State(), CacheStates::Valid);
    const Subscription command = cache.InvalidateWith(done.AsObservable()).Subscribe(life);
    Read();
    std::string refusal;
    cache.InvalidateWith(done.AsObservable()).Subscribe(life, [] {}, [&](const std::exception& error) { refusal = error.what(); });
    EXPECT_EQ(refusal, ConcurrentOperationException::DefaultMsg);
    EXPECT_EQ(fetches, 1);
    command.Dispose();  // dropped before it ended
    EXPECT_EQ(fetches, 2);
    source.OnNext(6);
    EXPECT_EQ(heard, (std::vector<std::string>{"5", "6"}));
}

TEST(Helpers, MapsAnswerWithOptionalValuesInTheOrderOfTheirKeys) {
    auto prices = Map<std::string, int>::Of({{"hat", 1}, {"coat", 2}, {"scarf", 3}, {"hat", 4}});
    EXPECT_EQ(prices.Remove("coat"), 2);
    EXPECT_EQ(prices.Remove("coat"), Nothing);
    prices.Put("scarf", 5);
    prices.Put("belt", 6);
    EXPECT_EQ(prices.Keys(), (std::vector<std::string>{"hat", "scarf", "belt"}));
    EXPECT_EQ(prices.Values(), (std::vector<int>{4, 5, 6}));
    EXPECT_THROW(prices["coat"], std::out_of_range);
    EXPECT_EQ((Map<int, std::shared_ptr<int>>::Of({{1, nullptr}}).Get(1)), Nothing);
}

TEST(Helpers, TextsAreComparedAsPlayersReadThem) {
    const std::vector<std::array<std::string, 2>> same = {{"Canción", "cancion"}, {"É", "e"}, {"Cancio\u0301n", "canción"}, {"ÑANDÚ", "nandu"}, {"Ёлка", "елка"}};
    for (const auto& [a, b] : same) EXPECT_TRUE(EqualsIgnoringDiacritics(a, b)) << a;
    EXPECT_FALSE(EqualsIgnoringDiacritics("cana", "cane"));
    EXPECT_FALSE(StartsWithIgnoringDiacritics("ca", "canción")) << "shorter than its start";
    EXPECT_TRUE(StartsWithIgnoringDiacritics("CANCIÓN", "canci"));
    EXPECT_TRUE(ContainsIgnoringDiacriticsAndCase("Canción", "CION"));
    EXPECT_EQ(GetStringWithoutSymbols("a-b_c 1!¿é?"), "abc1é");
    EXPECT_EQ(ReplaceSymbols("a - b__c", "*"), "a*b**c");
    EXPECT_EQ(ReverseString("añb"), "bña");
    EXPECT_EQ(RemoveDuplicates("banana"), "ban");
    EXPECT_EQ(ReplaceAll("a.b", ".", "-"), "---");
    EXPECT_EQ(FromLetters(ToLetters("a\xFFz\xC3")), "a\uFFFDz\uFFFD");
}

TEST(Helpers, PropertiesAreReadAsPeopleWriteThem) {
    Properties properties;
    properties.Load("key1  =  value1 # a comment\n# name = no\nno separator\n\nname = 'quoted value'\na=b=c\n=x\nquote='\n");
    EXPECT_EQ(properties.ToDictionary(), (std::map<std::string, std::string>{
                                             {"", "x"}, {"a", "b=c"}, {"key1", "value1"}, {"name", "quoted value"}, {"quote", "'"}}));
    EXPECT_EQ(Properties(std::map<std::string, std::string>{{{"k", "v"}}}).Save({"first", "second"}), "# first\n# second\nk=v\n");
}

TEST(Helpers, SettingsKeepTheirKindsAndFollowTheEnvironment) {
    const auto settings = ScriptableUnitySettings::FromText(
        R"({"n": 1, "n": 2, "where": {"production": "p", "qa": "q", "development": "d"}})");
    EXPECT_THROW(settings.Get<float>("n"), std::runtime_error);
    EXPECT_THROW(settings.Get<int>("N"), std::runtime_error);
    EXPECT_EQ(settings.Get<std::string>("where"), "p");
    for (const auto& [environment, value] : {std::pair(Environment::QA, "q"), std::pair(Environment::STAGING, "d")}) {
        CurrentEnvironment::SetValue(environment);
        EXPECT_EQ(settings.Get<std::string>("where"), value);
    }
    CurrentEnvironment::SetValue(Environment::PRODUCTION);
}

TEST(Helpers, TuplesHashAsPairsOfPairs) {
    EXPECT_EQ(VandTuple(1, 2).GetHashCode(), 35);
    EXPECT_EQ(VandTuple(1, 2, 3).GetHashCode(), 1152);
    EXPECT_EQ(VandTuple(1, 2, 3, 4).GetHashCode(), 1252);
    EXPECT_EQ(VandTuple(1, 2, 3, 4, 5).GetHashCode(), 41313);
    EXPECT_EQ(VandTuple(1, std::string("a")).ToString(), "(1, a)");
    EXPECT_LT(VandTuple(1, 5), VandTuple(2, 0));
}

TEST(Helpers, ListsAreCutAndShuffledWhole) {
    EXPECT_EQ(ChunkBy(std::vector{1, 2, 3, 4, 5, 6, 7}, 3), (std::vector<std::vector<int>>{{1, 2, 3}, {4, 5, 6}, {7}}));
    std::vector<int> numbers(50);
    for (int i = 0; i < 50; ++i) numbers[static_cast<std::size_t>(i)] = i;
    std::vector<int> shuffled = Shuffled(numbers);
    EXPECT_NE(shuffled, numbers);
    std::sort(shuffled.begin(), shuffled.end());
    EXPECT_EQ(shuffled, numbers);
}

TEST(Helpers, LogTagsAdmitWhatLiesBelowThem) {
    Logging::SeveritySettings settings{"Info", false, {{"vandrel::shop", true}, {"Vandrel::Users", false}}};
    EXPECT_TRUE(settings.HasTag("Vandrel::Shop::Cart.12"));
    EXPECT_FALSE(settings.HasTag("Vandrel::Users::Login.1"));
    EXPECT_EQ(Logging::GetHexaFrom(Logging::TagColor::Brown), "#a52a2aff");
}

}  // namespace
}  // namespace Vandrel
