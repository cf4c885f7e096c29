#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "backend/player_prefs.h"
#include "conversion_value/plugin.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "engine/program.h"
#include "foundation/event_parameters.h"
#include "hub/unhandled_errors.h"
#include "player/listeners.h"
#include "player/user_properties.h"
#include "services/taggers.h"
#include "stand_ins/headless.h"
#include "streams/scheduler.h"

namespace Vandrel::Analytics {
namespace {

struct AnalyticsTests : testing::Test {
    Program program{Headless()};
    const std::string file = testing::TempDir() + "analytics.jsonl";

    // Cleans up before the test as well as after it: the recorder appends, so lines left by a run
    // that broke off would end up in the comparison.
    AnalyticsTests() { Forget(); }
    ~AnalyticsTests() override { Forget(); }
    void Forget() const {
        for (const std::string& one : {file, file + ".1"}) std::filesystem::remove(one);
    }
    // What the services were told, without the time.
    std::string Recorded() const {
        std::string all;
        std::ifstream in(file);
        for (std::string line; std::getline(in, line);) {
            const JsonValue told = JsonValue::Parse(line);
            // One line a call, as service, call and content. The time is left out because it
            // differs from run to run.
            all += told.String("service") + " " + told.String("call") + " " + told.At("with").ToText() + "\n";
        }
        return all;
    }
};

// Notes each event with its properties, in the order of arrival. A broken one throws before it
// notes anything.
struct Service : ITagEvent {
    std::string id, heard;
    bool broken = false;
    explicit Service(std::string id) : id(std::move(id)) {}
    std::string Id() override { return id; }
    void TagEvent(const std::string& eventKey, const Properties& properties) override {
        if (broken) throw std::runtime_error("out of order");
        heard += eventKey + "(" + properties.GetLog() + ") ";
    }
};
// Notes the player's id along with the event, to show whom the hub names to its plugins. Purchases
// are ignored.
struct Plugin : ITagEventPlugin {
    std::string heard;
    void OnTagEvent(const std::string& userId, const std::string& eventKey, const Properties&,
                    const std::vector<std::shared_ptr<ITagEvent>>&) override {
        heard += userId + ":" + eventKey + " ";
    }
    void OnTagRevenue(const std::string&, const RevenueProperties&, const std::vector<std::shared_ptr<ITagEvent>>&) override {}
};

TEST_F(AnalyticsTests, AServiceThatFailsDisturbsNeitherTheOthersNorTheGame) {
    const auto hub = std::make_shared<EventTagger>();
    // The broken service stands between the other two, so the last one hears something only if the
    // hub goes on after an exception.
    const auto first = std::make_shared<Service>("first"), broken = std::make_shared<Service>("broken"), last = std::make_shared<Service>("last");
    const auto plugin = std::make_shared<Plugin>();
    broken->broken = true;
    for (const auto& one : {first, broken, last}) hub->RegisterTagger(one);
    hub->AddTagEventPlugin(plugin);
    // The listener for player changes throws as well; SetUserId below has to survive it.
    hub->OnUserInfoUpdate([](const UserInfo&) { throw std::runtime_error("out of order"); });
    // The rule names one service, so the others must still hear nav_secret.
    hub->Rules().AddRule("first", TagRules::RejectOnly({"nav_secret"}));

    AnalyticsEventListener listener(EventsProvider::EventObservable(), hub, std::make_shared<AnalyticKeysRepository>());
    listener.Initialize();
    hub->SetUserId("7");
    const auto publish = [](const char* id, bool once) {
        EventsProvider::NotifyEvent()->Execute(AnalyticEvent::With(AnalyticType::Navigation, id, once, {{"n", 1}}));
    };
    publish("secret", false);
    // Published twice with the once flag set, yet expected a single time in each text below.
    for (int i = 0; i < 2; ++i) publish("first_time", true);
    publish("home", false);
    EXPECT_EQ(first->heard, "nav_first_time(Key: n - Value: 1\n) nav_home(Key: n - Value: 1\n) ");
    EXPECT_EQ(last->heard, "nav_secret(Key: n - Value: 1\n) nav_first_time(Key: n - Value: 1\n) nav_home(Key: n - Value: 1\n) ");
    // The plugin hears nav_secret too, although the rule keeps it from the first service.
    EXPECT_EQ(plugin->heard, "7:nav_secret 7:nav_first_time 7:nav_home ");
}

TEST_F(AnalyticsTests, AnErrorIsToldOnceAlsoWhenTellingItFails) {
    const auto hub = std::make_shared<EventTagger>();
    const auto broken = std::make_shared<Service>("broken"), other = std::make_shared<Service>("other");
    // The broken service is registered first, so telling the error fails before the other one has
    // heard of it.
    broken->broken = true;
    for (const auto& one : {broken, other}) hub->RegisterTagger(one);
    const Subscription tagging = TagUnhandledErrors(hub);
    // A warning isn't reported; the error after it is.
    Log(Severity::Warning, "not yet");
    Log(Severity::Error, "no such level\nat the board");
    // A second of program time passes before the check, so a report repeated within it would show
    // up in the text.
    program.Advance(TimeSpan::FromSeconds(1));
    tagging.Dispose();
    // The message is split at its line break: the first line is the error type, the rest the stack
    // trace.
    EXPECT_EQ(other->heard, "tec_unhandled_error(Key: error_type - Value: no such level\nKey: stacktrace - Value: at the board\n) ");
}

TEST_F(AnalyticsTests, EachServiceGetsItsOwnFormAndNobodyAnAddress) {
    EventTagger hub;
    const auto recorder = std::make_shared<AnalyticsRecorder>(file);
    Join(hub, std::make_shared<FirebaseTagger>(recorder));
    Join(hub, std::make_shared<BrazeTagger>(recorder));
    bool learns = false;
    // The lambda holds a reference to learns, so setting the variable later gives permission
    // without joining again.
    Join(hub, std::make_shared<AppsFlyerTagger>(recorder, [&] { return learns; }));
    hub.SetUserId("6");
    hub.TagEvent("lvl", {});
    hub.TagRevenueEvent({"life", 1, 0.99});
    // Kept so that the comparison below covers just what is written from here on.
    const std::string before = Recorded();
    EXPECT_EQ(before.find("appsflyer"), std::string::npos) << "advertisers learn nothing until the player says so";
    learns = true;
    hub.SetUserId("7");
    // E-mail address and user name reach the taggers, but the recorder drops their keys; with
    // nothing left in the content, no line is written. Of the three facts only coins_balance shows
    // up.
    hub.SetUserProperties({{"email", "nora@example.org"}, {"coins_balance", std::int64_t(300)}, {"username", "Nora"}});
    hub.SetUserProperty("coins_balance", std::int64_t(300));  // nothing new
    // One event with a flag, a number, a list and a text, since the services differ in how they
    // take each of them. The error text holds an address and a bearer token, and both must come
    // out as three dots.
    hub.TagEvent("lvl start-1", {{"won", true},
                                 {"left", std::int64_t(5)},
                                 {"steps", std::vector<double>{1, 2.5}},
                                 {"name", "Wheel"},
                                 {"error", "no account nora@example.org, Bearer abc.def"}});
    hub.TagRevenueEvent({"life", 1, 0.99});
    hub.SetUserId("8");  // another player: what is known is told again
    // Each service finishes its update before the next one begins, so the id and facts of Firebase
    // stand before those of Braze. Firebase has no line for the purchase, because Join doesn't
    // register it for revenue.
    EXPECT_EQ(Recorded().substr(before.size()),
              R"(firebase setUserId "7"
braze changeUser "7"
appsflyer setCustomerUserId "7"
firebase setUserProperty {"coins_balance":"300"}
braze setCustomUserAttribute {"coins_balance":300.0}
firebase logEvent {"event":"lvlstart1","properties":{"won":"True","left":5,"steps":"[1,2.5]","name":"Wheel","error":"no account ..., Bearer ..."}}
braze logCustomEvent {"event":"lvl start-1","properties":{"won":true,"left":5,"steps":[1.0,2.5],"name":"Wheel","error":"no account ..., Bearer ..."}}
appsflyer sendEvent {"event":"lvl start-1","properties":{"won":"True","left":"5","steps":"[1,2.5]","name":"Wheel","error":"no account ..., Bearer ..."}}
braze logPurchase {"productId":"life","currency":"USD","price":0.99,"quantity":1}
appsflyer sendEvent {"event":"af_purchase","properties":{"af_content_id":"life","af_revenue":"0.99","af_quantity":"1"}}
firebase setUserId "8"
firebase setUserProperty {"coins_balance":"300"}
braze changeUser "8"
braze setCustomUserAttribute {"coins_balance":300.0}
appsflyer setCustomerUserId "8"
)");
}

TEST_F(AnalyticsTests, TheFileRollsOver) {
    // The size is tested before each write, so a file may end above 500 bytes by one line, which
    // 700 leaves room for. Forty lines come to far more than 500 bytes, so the file has to roll
    // over.
    AnalyticsRecorder recorder(file, 500);
    for (int i = 0; i < 40; ++i) recorder.Write("a", "b", i);
    EXPECT_LT(std::filesystem::file_size(file), 700u);
    // Also proves that the older file exists: this form of file_size throws when there is none.
    EXPECT_LT(std::filesystem::file_size(file + ".1"), 700u);
    // The last line written must be in the current file, not in the one moved aside.
    EXPECT_NE(Recorded().find("39"), std::string::npos);
}

TEST_F(AnalyticsTests, FactsBelongToTheirPlayerAndTheInstallationToTheDevice) {
    // Puts the player's id behind each key, so changing the player switches to other stored facts.
    struct Prefs : IUserPlayerPrefs {
        std::string player = "7";
        std::string KeyFor(const std::string& key) const override { return key + "-" + player; }
    };
    const auto prefs = std::make_shared<Prefs>();
    SharedPreferencesUserPropertiesRepository facts(prefs, std::make_shared<LocalPlayerPrefsRepository>());
    const auto hub = std::make_shared<EventTagger>();
    // Run for the installation date, which the last check looks for.
    TagDaysSinceInstall(hub, std::make_shared<SharedPreferencesUserPropertiesRepository>(facts)).Execute();
    facts.Put("bi_tags", "a,b");
    prefs->player = "8";
    EXPECT_FALSE(facts.Get("bi_tags"));
    // Forgetting player 8 must leave the facts of player 7 alone.
    facts.Forget("8");
    prefs->player = "7";
    EXPECT_EQ(facts.Get("bi_tags"), JsonValue("a,b"));
    // Breaks the stored text of player 7 directly. Reading then gives nothing instead of failing,
    // and the Put that follows must still work.
    Preferences::SetString("bundleKey-7", "{damaged");
    EXPECT_FALSE(facts.Get("bi_tags"));
    facts.Put("bi_tags", "c");
    prefs->player = "8";
    // Player 8 is the current one here, so Forget has to go by the id it is given.
    facts.Forget("7");
    prefs->player = "7";
    EXPECT_FALSE(facts.Get("bi_tags")) << "whoever logs out leaves nothing";
    EXPECT_TRUE(facts.GetDate("days_since_install")) << "nobody's logout forgets when the game was installed";
}

// --- What a new player is worth ---

struct ConversionTests : AnalyticsTests {
    EventTagger hub;
    std::shared_ptr<Service> service = std::make_shared<Service>("service");
    bool allowed = true;

    ConversionTests() {
        hub.RegisterTagger(service);
        hub.SetUserId("7");
        // Steps lie at 1, 5 and 10, each reached one being told as the event "worth".
        Preferences::SetString(
            "Vandrel.Analytics.ConversionEventConfiguration",
            R"({"outputEvent":"worth","countryCode":"AR","weightedEvents":[{"eventName":"ad","weight":1}],"bucketLowBounds":[1,5,10]})");
    }
    // The values and totals that were told, in order.
    std::string Told(const std::string& property) {
        std::string told;
        // Takes the text and leaves it empty, so each call covers what was heard since the last
        // one. Asking for one property also discards the others.
        const std::string all = std::exchange(service->heard, "");
        const std::string before = "Key: " + property + " - Value: ";
        for (std::size_t at = 0; (at = all.find(before, at)) != std::string::npos;) {
            at += before.size();
            told += all.substr(at, all.find('\n', at) - at) + " ";
        }
        return told;
    }
};

TEST_F(ConversionTests, StepsUpOnceForEachBoundInTheFirstDayOnly) {
    ConversionValueEventTagger::AddPlugin(hub, "AR", true, "ecpm", 30, [this] { return allowed; });
    allowed = false;
    hub.TagRevenueEvent({"pack", 1, 10});
    EXPECT_EQ(Told("current_conversion_value"), "") << "the player hasn't said that this may be counted";
    allowed = true;
    hub.TagRevenueEvent({"pack", 1, 10});
    // Of a price of 10, 7 is counted. That reaches the bounds 1 and 5 at once but not 10, so the
    // values 1 and 2 are told, one after the other.
    EXPECT_EQ(Told("current_conversion_value"), "1 2 ");
    // An ecpm is a price for a thousand views, so 2.5 adds 0.0025. The text "dear" and the missing
    // value add nothing, and no further bound is reached.
    hub.TagEvent("ad", {{"ecpm", 2.5}});
    hub.TagEvent("ad", {{"ecpm", "dear"}});
    hub.TagEvent("ad", {});
    EXPECT_EQ(Told("current_revenue"), "");
    hub.TagRevenueEvent({"pack", 1, 10});
    // 7 + 0.0025 + 7 = 14.0025, which passes the bound of 10 and is told once.
    EXPECT_EQ(Told("current_revenue"), "14.0025 ");

    hub.SetUserId("8");
    hub.TagRevenueEvent({"pack", 1, 2});
    // 2 counts as 1.4, enough for the first bound. The sum of player 7 isn't carried over.
    EXPECT_EQ(Told("iap_revenue"), "1.4 ") << "another player begins at nothing";

    // Moves the installation far into the past, so that the first day is over.
    Preferences::SetString("Conversion.InstallationDateTime", "\"2001-01-01T00:00:00Z\"");
    EventTagger later;
    later.RegisterTagger(service);
    // A player without any sum yet: the same purchase would reach two bounds if it were still
    // counted, so the silence comes from the date.
    later.SetUserId("9");
    ConversionValueEventTagger::AddPlugin(later, "AR", false, "ecpm", 30, [this] { return allowed; });
    later.TagRevenueEvent({"pack", 1, 10});
    EXPECT_EQ(Told("iap_revenue"), "");
}

TEST_F(ConversionTests, ADeviceStaysWithWhatItBeganWith) {
    ConversionValueEventTagger::AddPlugin(hub, "AR", false, "ecpm", 30, [this] { return allowed; });
    hub.TagRevenueEvent({"pack", 1, 10});
    EXPECT_EQ(Told("current_conversion_value"), "") << "not from the first launch on: never";
    // Writes the preferences of a device that already counts, at version 1 and with a weight of 4
    // for player 7.
    Preferences::SetString("vandrel.analytics.trackingConversionValue", "true");
    Preferences::SetInt("vandrel.analytics.trackingConversionValueVersion", 1);
    Preferences::SetString("Vandrel.Analytics.ConversionValue", R"({"7":{"value":1,"eventOccurrences":{},"weightedValue":4}})");
    // The host now gives another country than the AR of the configuration, and this isn't a first
    // launch; the device goes on all the same.
    ConversionValueEventTagger::AddPlugin(hub, "BR", false, "ecpm", 30, [this] { return allowed; });
    // The ad has weight 1, so the stored 4 becomes 5 and reaches the second bound.
    hub.TagEvent("ad", {});
    EXPECT_EQ(Told("current_weight"), "5 ") << "with what was stored before weights were told apart";
    // Text that isn't JSON must not keep the plugin from being added.
    Preferences::SetString("Vandrel.Analytics.ConversionValue", "damaged");
    EXPECT_NO_THROW(ConversionValueEventTagger::AddPlugin(hub, "BR", false, "ecpm", 30, [this] { return allowed; }));
}

TEST_F(ConversionTests, ANewDeviceBeginsWithTheLatestVersionThatItsHostKnows) {
    const auto may = [this] { return allowed; };
    // Three ways to add the plugin, from the shortest list of arguments to the longest; the place
    // in the array plus one is the version expected.
    const std::function<void()> hosts[] = {[&] { ConversionValueEventTagger::AddPlugin(hub, "AR", true, may); },
                                           [&] { ConversionValueEventTagger::AddPlugin(hub, "AR", true, "ecpm", may); },
                                           [&] { ConversionValueEventTagger::AddPlugin(hub, "AR", true, "ecpm", 30, may); }};
    const char* const version = "vandrel.analytics.trackingConversionValueVersion";
    for (int latest = 1; latest <= 3; ++latest) {
        // Without this entry the device counts as new. The version isn't deleted: the second round
        // starts with 1 stored and must end with 2.
        Preferences::Delete("vandrel.analytics.trackingConversionValue");
        hosts[latest - 1]();
        EXPECT_EQ(Preferences::GetInt(version), latest);
        // The host with the fewest arguments comes afterwards and must not set a version of 2 or 3
        // back to 1.
        hosts[0]();
        EXPECT_EQ(Preferences::GetInt(version), latest) << "and stays with it";
    }
}

}  // namespace
}  // namespace Vandrel::Analytics
