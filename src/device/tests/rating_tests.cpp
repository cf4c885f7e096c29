/*
 * Checks when players are asked for a rating and which address the support page is opened with.
 * The Rating fixture feeds conditions as JSON into the settings, wins levels and writes the
 * answers as a string of y and n. Saved counters and the clock are changed between wins to reach
 * later conditions. The last two tests need no fixture: they run a program and read from its log
 * what was shown or opened.
 */
#include <gtest/gtest.h>

#include "app_rater/app_rater_service.h"
#include "backend/overrideable_game_settings.h"
#include "backend/player_prefs.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "engine/program.h"
#include "streams/scheduler.h"
#include "spare/app_rater.h"
#include "support/open_support.h"
#include "users/delete_account.h"

namespace Vandrel::Device {
namespace {

struct Prefs final : IUserPlayerPrefs {
    std::string KeyFor(const std::string& key) const override { return "ann" + key; }
};

struct Rating : testing::Test {
    MainLoop loop;
    Lifetime life;
    std::shared_ptr<OverrideableGameSettings> settings = std::make_shared<OverrideableGameSettings>(nullptr);
    std::shared_ptr<Prefs> player = std::make_shared<Prefs>();
    std::shared_ptr<LocalPlayerPrefsRepository> device = std::make_shared<LocalPlayerPrefsRepository>();
    // Read once when the fixture is made, so it stays day 0 while the tests move the clock on.
    DateTime installed = Clock::UtcNow();
    std::shared_ptr<AppRaterService> rater;

    Rating() { Preferences::Open(""); }
    // Makes a new rater from the given conditions, while the saved values of player and device
    // stay. The settings have to be overridden before the rater is made.
    void Start(const std::string& conditions) {
        settings->OverrideFeature("rater_conditions", conditions);
        rater = std::make_shared<AppRaterService>(
            AppRaterService::Parts{settings, player, device, [this] { return installed; }, [] { return Observable<Unit>::Return({}); }});
    }
    // One win and one question to the rater. The answer has to come within Subscribe; if it
    // doesn't, the dash stays in the result and the comparison fails.
    char WinLevel() {
        char answer = '-';  // the board would wait for ever
        rater->RegisterWinLevelEvent();
        rater->ShowPreRater().Subscribe(life, [&](bool shown) { answer = shown ? 'y' : 'n'; });
        return answer;
    }
    std::string WinLevels(int count) {
        std::string answers;
        while (count--) answers += WinLevel();
        return answers;
    }
};

TEST_F(Rating, EachDayOfTheListAsksOnceAndLeaguePrizesAskAnew) {
    Start(
        R"({"conditions":[{"since_day":2,"with_ranking_rewards_collected":1},{"since_day":0,"from_turn":3},{"since_day":1},{"since_day":4,"from_turn":1}]})");
    // On day 0 the entry with from_turn 3 applies: two wins pass, the third asks, and the fourth
    // and fifth don't ask again.
    EXPECT_EQ(WinLevels(5), "nnynn");
    player->Set("ranking_rewards_collected_count", 1);
    // The steps add up to 1.9, 2.1 and 4.1 days. At 1.9 the prize is there but its entry needs day
    // 2, and the entry for day 1, which names neither turns nor prizes, asks nothing.
    MainLoop::SetUtc(Clock::UtcNow() + TimeSpan::FromDays(1.9));
    EXPECT_EQ(WinLevels(2), "nn");
    MainLoop::SetUtc(Clock::UtcNow() + TimeSpan::FromDays(0.2));
    EXPECT_EQ(WinLevels(2), "yn");
    // Setting the count to 1 once more brings another question on the same day, so the one before
    // must have used the count up.
    player->Set("ranking_rewards_collected_count", 1);
    EXPECT_EQ(WinLevels(2), "yn");
    MainLoop::SetUtc(Clock::UtcNow() + TimeSpan::FromDays(2));
    // Day 4 is reached, and its entry with from_turn 1 asks at the first win.
    EXPECT_EQ(WinLevels(2), "yn");
    player->Set("ranking_rewards_collected_count", 1);
    device->Set("like", "n");
    EXPECT_EQ(WinLevels(2), "nn") << "whoever has said it isn't asked again";
}

TEST_F(Rating, ABrokenListAsksNobodyAndWhatAnEarlierVersionCountedCountsOnce) {
    // The closing brace is absent, so the text can't be read. The rater still starts and answers
    // no, so the board isn't kept waiting.
    Start("{\"conditions\":3");
    EXPECT_EQ(WinLevels(2), "nn");
    player->Set("CustomRateConditionalService", R"({"criteriaKey":5,"occasion_1":true,"occasion_0":false})");
    Start(R"({"conditions":[{"since_day":0,"from_turn":9},{"since_day":1,"from_turn":1}]})");
    MainLoop::SetUtc(Clock::UtcNow() + TimeSpan::FromDays(3));
    EXPECT_EQ(WinLevels(3), "nyn");
}

TEST(AppRaterTests, TheStoresQuestionComesAfterEnoughAttemptsAndNeedsItsTexts) {
    Program program(Program::Options{});
    Lifetime life;
    int shown = 0;
    LogLines().Subscribe(life, [&](const LogLine& line) { shown += line.Text.starts_with("Showing App rater"); });
    const AppRater rater = AppRater::CreateForEditorWith(3, AppRaterData::With("Ferry", "Rate it?", "Now", "Later", "No"));
    // Three attempts lead to one question and the count begins again: seven calls ask at the third
    // and the sixth.
    for (int i = 0; i < 7; ++i) rater.Show();
    program.Advance(TimeSpan::FromSeconds(0.1));
    EXPECT_EQ(shown, 2);
    // An empty text is refused when the data is made; absent data shows up in the expression
    // below, where one attempt is enough for the question to be due.
    EXPECT_THROW(AppRaterData::With("Ferry", "Rate it?", "Now", "Later", ""), std::invalid_argument);
    EXPECT_THROW(AppRater::CreateForEditorWith(1).Show(), InvalidAppRaterData);
}

TEST(Support, ThePageHearsWhoAsksWhateverTheAddressHolds) {
    struct Info final : Users::SupportInfoProvider {
        std::vector<std::pair<std::string, std::string>> Get() override { return {{"email", "ann+b&c@example.org"}, {"device", "Ann's PC"}}; }
    };
    Program program(Program::Options{});
    Lifetime life;
    std::string opened;
    LogLines().Subscribe(life, [&](const LogLine& line) { opened += line.Text; });
    const auto settings = std::make_shared<OverrideableGameSettings>(nullptr);
    // With a page set, the address has to contain it; with an empty one, a built-in address with
    // /help is used.
    for (const char* page : {"https://example.org/support", ""}) {
        opened.clear();
        settings->OverrideFeature("app_rater_support_url", page);
        OpenSupport(settings, std::make_shared<Info>()).Execute();
        program.Advance(TimeSpan::FromSeconds(0.1));
        EXPECT_NE(opened.find(*page ? page : "/help"), std::string::npos) << opened;
        // Plus, ampersand, at sign, apostrophe and space are all escaped. A bare & in the mail
        // address would end the value there and begin a new parameter.
        EXPECT_NE(opened.find("?email=ann%2Bb%26c%40example.org&device=Ann%27s%20PC"), std::string::npos) << opened;
    }
}

}  // namespace
}  // namespace Vandrel::Device
