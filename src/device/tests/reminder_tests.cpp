/*
 * Checks which reminders are planned, when they fall due and which one a returning player sees.
 * The first test drives LocalNotificationService through pauses, quits and restarts, with
 * providers whose truth can change meanwhile. The others call the functions that work out the
 * times for lives, temple and seasons, with fixed clocks and small stores in memory. Times are
 * given as distances from now, in minutes, hours or days depending on the test.
 */
#include <gtest/gtest.h>

#include "backend/player_identity.h"
#include "backend/server_time.h"
#include "engine/preferences.h"
#include "notifications/providers.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

// The id can be changed in the middle of a test, which is how another player takes over the
// device.
struct Player final : IPlayerIdentity {
    std::string id = "ann";
    std::string UserId() const override { return id; }
    std::string AccessToken() const override { return {}; }
    bool AccountIsNew() const override { return false; }
};

TEST(Reminders, TellOneThingOnReturnTheMostUsefulOneThatIsStillTrue) {
    MainLoop loop;
    Preferences::Open("");
    const auto player = std::make_shared<Player>();
    bool hasSpin = true;
    const auto in = [](const char* title, double minutes) {
        return [=] {
            ScheduledNotification one;
            one.Title = one.Message = title;
            one.ScheduledInterval = TimeSpan::FromMinutes(minutes);
            return std::vector{one};
        };
    };
    // The order is the rank: where several are due, the earlier entry wins. The first one throws
    // while planning and must not keep the others from being planned. The one at -1 minutes lies
    // in the past and is never told.
    const std::vector<NotificationProvider> providers{
        {"broken", []() -> std::vector<ScheduledNotification> { throw std::runtime_error("no season"); }, [] { return true; }},
        {"spin", in("spin", 60), [&] { return hasSpin; }},
        {"lives", in("lives", 30), [] { return true; }},
        {"past", in("past", -1), [] { return true; }},
        {"forgotten", in("forgotten", 25), [] { return true; }, true}};
    // Called again, this plays a restart: a new service with the same player and providers, which
    // knows earlier plans only from what was saved.
    const auto make = [&] {
        return std::make_shared<LocalNotificationService>(std::make_shared<NotificationService>(), player, "game://", providers);
    };
    auto service = make();
    // Refers to the variable and not to the service in it, so after a restart it asks the new one.
    const auto waiting = [&] {
        const auto one = service->Waiting();
        return one ? one->What.Title : std::string();
    };
    const auto away = [&](double minutes) {
        service->OnApplicationPause(true);
        loop.Advance(TimeSpan::FromMinutes(minutes));
        service->OnApplicationPause(false);
    };
    away(100);
    EXPECT_EQ(waiting(), "") << "nothing is planned from what isn't loaded yet";
    service->PlayerIsReady();
    // Twenty minutes are fewer than the shortest distance, 25, so nothing is due.
    away(20);
    EXPECT_EQ(waiting(), "");
    loop.Advance(TimeSpan::FromMinutes(100));
    EXPECT_EQ(waiting(), "") << "who plays sees it without being told";
    // Lives at 30 and the one at 25 are due, spin at 60 isn't; lives stands earlier in the list.
    away(40);
    EXPECT_EQ(waiting(), "lives");
    away(70);
    EXPECT_EQ(waiting(), "spin");
    // The check for truth runs at each question and not only at planning: spin falls away and
    // lives, due on the same return, takes its place.
    hasSpin = false;
    EXPECT_EQ(waiting(), "lives");
    service->ClearShown();
    EXPECT_EQ(waiting(), "") << "one a return";

    service->OnApplicationQuit();
    loop.Advance(TimeSpan::FromMinutes(40));
    service = make();
    EXPECT_EQ(waiting(), "lives") << "at the next start";
    service->ClearShown();
    service->PlayerIsReady();
    // Only the one at 25 is due after 27 minutes. Its provider carries the extra true, and it is
    // told after a pause but not after the restart below.
    away(27);
    EXPECT_EQ(waiting(), "forgotten") << "the game stood open";
    service->ClearShown();
    service->OnApplicationQuit();
    loop.Advance(TimeSpan::FromMinutes(27));
    service = make();
    EXPECT_EQ(waiting(), "") << "whoever starts it again has come back already";
    service->PlayerIsReady();
    // Lives would be due after 40 minutes, but the plan was made for ann and isn't told to ben.
    away(40);
    player->id = "ben";
    EXPECT_EQ(waiting(), "") << "another player's";
}

TEST(Reminders, LivesAreToldWhenTheyComeBack) {
    struct At final : Economy::IClock {
        DateTime Now() override { return DateTime(2026, 5, 1, 12); }
    };
    const DateTime now = At().Now();
    // A life takes 1800 seconds, or 30 minutes. With 2 of 5 the next comes in 10 and two more
    // follow, 10 + 2 * 30 = 70; with none it is 10 + 4 * 30 = 130. The first life is told only to
    // those who have none, and nothing is told at or above the maximum.
    const struct {
        int has, max;
        double next, full, first;  // minutes; 0: nothing to tell
    } cases[] = {{2, 5, 10, 70, 0}, {0, 5, 10, 130, 10}, {4, 5, 10, 10, 0}, {5, 5, 0, 0, 0}, {8, 5, 10, 0, 0}};
    for (const auto& [has, max, next, full, first] : cases) {
        Economy::UserLive lives(std::make_shared<At>(), has, max, 1800, next > 0 ? now.AddMinutes(next) : DateTime());
        const auto minutes = [](const std::vector<ScheduledNotification>& all) { return all.empty() ? 0 : all[0].ScheduledInterval.TotalMinutes(); };
        EXPECT_EQ(minutes(FullLivesNotification(lives, now)), full) << has;
        EXPECT_EQ(minutes(FirstLifeNotification(lives, now)), first) << has;
    }
}

TEST(Reminders, TheTempleCallsForThreeDaysAndNotAtNight) {
    // Keeps whatever is added and ignores clearing, so entries from a first call are still there
    // at the second.
    struct Store final : Modes::TempleTrial::ITempleTrialNotificationService {
        std::vector<Modes::TempleTrial::TempleTrialNotification> all;
        std::vector<Modes::TempleTrial::TempleTrialNotification> GetTempleTrialNotifications() override { return all; }
        void AddTempleTrialNotification(const std::string& tid, DateTime time) override { all.push_back({tid, time}); }
        void AddTempleTrialNotification(const std::vector<Modes::TempleTrial::TempleTrialNotification>& more) override {
            all.insert(all.end(), more.begin(), more.end());
        }
        Observable<Unit> LoadNotifications() override { return Observable<Unit>::Empty(); }
        void ClearExpiredNotifications() override {}
        void ClearNotification(const std::string&) override {}
    };
    MainLoop loop;
    // British time: summer time begins on the last Sunday of March at one o'clock. The C library
    // takes over a changed TZ with tzset, and both are undone at the end so that later tests don't
    // inherit the zone.
    setenv("TZ", "GMT0BST,M3.5.0/1,M10.5.0", 1);
    tzset();
    const struct {
        DateTime now;
        int resetHour;
        double playedDaysAgo;
        std::vector<double> hours;
    } cases[] = {{{2026, 2, 1, 21}, 22, 0, {1, 25, 49}},   {{2026, 2, 1, 23}, 22, 0, {23, 47, 71}},
                 {{2026, 2, 1, 21}, 3, 1, {11, 35, 59}},   {{2026, 2, 1, 21}, 22, 3, {}},
                 {{2026, 2, 1, 21}, 22, -1, {25, 49, 73}}, {{2026, 3, 28, 21}, 22, 0, {1, 24, 48}}};  // the last in the night that summer time begins
    for (const auto& [now, resetHour, ago, hours] : cases) {
        Store store;
        LocalTimeProvider clock;
        loop.SetUtc(now);
        // The second round meets the store as the first left it and has to give the same hours,
        // neither doubled nor shifted.
        for (int again = 0; again < 2; ++again) {
            std::vector<double> told;
            // A negative number of days puts the last play into the future, as after a clock was
            // set back; the reminders then begin a day later.
            for (const auto& one : TempleTrialNotifications(store, now.AddDays(-ago), resetHour, clock))
                told.push_back(one.ScheduledInterval.TotalHours());
            EXPECT_EQ(told, hours) << now.ToIso() << " " << resetHour;
        }
    }
    unsetenv("TZ");
    tzset();
}

TEST(Reminders, EachSeasonHasItsOwnWhateverBecameOfTheLastOnes) {
    struct Kept final : Leagues::ISeasonUnclaimedRewardNotificationRepository {
        Maybe<DateTime> at;
        Maybe<DateTime> Get() override { return at; }
        void Put(DateTime timestamp) override { at = timestamp; }
        void Clear() override { at = Nothing; }
    } kept;
    const TimeSpan day = TimeSpan::FromDays(1);
    // Days are counted from the first of May. The rest is what is left of the season: negative
    // once it is over, Nothing if it can't be known.
    const auto daysUntil = [&](double today, Maybe<double> rest) {
        const Maybe<TimeSpan> left = rest ? Maybe<TimeSpan>(TimeSpan::FromDays(*rest)) : Nothing;
        return UntilRewardReminder(kept, left, day, DateTime(2026, 5, 1).AddDays(today)).TotalDays();
    };
    // Three days are left and the reminder comes one day after the end, so in 4. That moment, day
    // 4, is kept, and the next two calls on day 3.5 read it back as half a day.
    EXPECT_EQ(daysUntil(0, 3), 4);
    EXPECT_EQ(daysUntil(3.5, -0.5), 0.5) << "the prize waits";
    EXPECT_EQ(daysUntil(3.5, Nothing), 0.5) << "there is no connection";
    // The kept day 4 has come while a season with 6 days left is running, so a new moment is
    // worked out: 6 + 1 = 7.
    EXPECT_EQ(daysUntil(4, 6), 7) << "the next season: the game was killed while the prize was paid";
    kept.Put(DateTime(2031, 1, 1));
    EXPECT_EQ(daysUntil(5, 5), 6) << "the clock had been years ahead";
}

}  // namespace
}  // namespace Vandrel::Device
