#include "notifications/providers.h"

#include "backend/accessors.h"
#include "backend/feature.h"
#include "backend/server_time.h"
#include "leagues/season.h"
#include "lucky_spin/remaining_time.h"
#include "streams/scheduler.h"
#include "users/profiles.h"

namespace Vandrel::Device {
namespace {

using Notifications = std::vector<ScheduledNotification>;

ScheduledNotification Season(const std::string& what, TimeSpan in) {
    return {"noti_season_" + what + "_title", "noti_season_" + what + "_txt", "art/tab-leagues", "gold", "", in};
}

// When the prize becomes worth a reminder is settled once a season, until it is collected.
TimeSpan UntilRewardReminder(const Maybe<TimeSpan>& rest) {
    const auto kept = RepositoryProvider::SeasonUnclaimedRewardRepository();
    const DateTime now = Clock::UtcNow();
    if (const Maybe<DateTime> at = kept->Get()) return *at - now;
    if (!rest) return TimeSpan::Zero();
    const TimeSpan in = *rest + TimeSpan::FromMinutes(ServiceProvider::Feature()->SeasonRewardNotificationInterval());
    kept->Put(now + in);
    return in;
}

Notifications SeasonEnds() {
    if (!ServiceProvider::Feature()->IsRankingLeagueEnabled()) return {};
    const Maybe<TimeSpan> rest = ActionsProvider::GetSeasonRemainingTime()->Execute();
    Notifications all{Season("started", UntilRewardReminder(rest))};
    if (rest) all.insert(all.begin(), Season("ended", *rest));
    return all;
}

Notifications SeasonIsNearlyOver() {
    const auto feature = ServiceProvider::Feature();
    if (!feature->IsRankingLeagueEnabled()) return {};
    const Maybe<TimeSpan> rest = ActionsProvider::GetSeasonRemainingTime()->Execute();
    if (!rest) return {};
    return {Season("nearly_over", *rest - TimeSpan::FromMinutes(feature->SeasonEndingNotificationInterval()))};
}

Notifications FreeSpin() {
    if (!ServiceProvider::Feature()->IsLuckySpinEnabled()) return {};
    const int seconds = ServiceProvider::SpinRemainingTimeService()->GetRemainingSeconds();
    return {{"noti_free_spin_title", "noti_free_spin_text", "art/view-spin", "video", "", TimeSpan::FromSeconds(seconds)}};
}

Notifications Temple() {
    const auto feature = ServiceProvider::Feature();
    if (!feature->IsTempleTrialEnabled()) return {};
    return TempleTrialNotifications(*ServiceProvider::TempleTrialNotificationService(), ActionsProvider::GetInitDailyChallengeDate()->Execute(),
                                    feature->TempleTrialResetTimeInHours(), ServiceProvider::LocalTimeProvider()->Now());
}

// Lives, as long as they can run out.
NotificationProvider Lives(const std::string& name, Notifications (*tell)(Economy::UserLive&, DateTime),
                           std::function<bool(Economy::UserLive&)> has) {
    return {name,
            [tell] {
                if (ActionsProvider::HasInfiniteLives()->Execute()) return Notifications();
                return tell(*ServiceProvider::UserLiveService()->Get(), Clock::UtcNow());
            },
            [has] { return !ActionsProvider::HasInfiniteLives()->Execute() && has(*ServiceProvider::UserLiveService()->Get()); }};
}

TimeSpan AfterTheNight(DateTime now, TimeSpan in) {
    const DateTime at = now + in;
    return at.Hour() < 8 ? at.Date().AddHours(8) - now : in;
}

}  // namespace

Notifications FullLivesNotification(Economy::UserLive& lives, DateTime now) {
    const int missing = lives.MaxQuantity() - lives.Quantity();
    if (missing <= 0 || !lives.IsCharging()) return {};
    const TimeSpan others = TimeSpan::FromSeconds(double(lives.ChargeTimeInSeconds()) * (missing - 1));
    return {{"TID_noti_ticket_full_title", "TID_noti_ticket_full", "art/heart", "danger", "", lives.ChargeTime() - now + others}};
}

Notifications FirstLifeNotification(Economy::UserLive& lives, DateTime now) {
    if (lives.HasLives() || !lives.IsCharging()) return {};
    return {{"noti_life_ready_title", "noti_life_ready_txt", "art/heart", "danger", "", lives.ChargeTime() - now}};
}

Notifications TempleTrialNotifications(Modes::TempleTrial::ITempleTrialNotificationService& store, DateTime lastPlayed, int resetHour, DateTime now) {
    if ((now - lastPlayed).Days() > 2) return {};
    store.ClearExpiredNotifications();
    if (store.GetTempleTrialNotifications().empty()) {
        DateTime reset = now.Date().AddHours(resetHour);
        if (now < lastPlayed || now > reset) reset = reset.AddDays(1);
        store.AddTempleTrialNotification({{"challenge_reset", reset}, {"challenge_reset", reset.AddDays(1)}, {"challenge_reset", reset.AddDays(2)}});
    }
    Notifications all;
    for (const auto& [tid, time] : store.GetTempleTrialNotifications())
        all.push_back(
            {"TID_noti_" + tid + "_title", "TID_noti_" + tid + "_txt", "emoji/code", "science", "templetrial/play", AfterTheNight(now, time - now)});
    return all;
}

std::vector<NotificationProvider> NotificationProviders() {
    const auto leagues = [] { return ServiceProvider::Feature()->IsRankingLeagueEnabled(); };
    const auto hasSpin = [] {
        return ServiceProvider::Feature()->IsLuckySpinEnabled() && ServiceProvider::SpinRemainingTimeService()->GetRemainingSeconds() <= 0;
    };
    return {{"season", SeasonEnds, leagues},
            {"temple", Temple, [] { return ServiceProvider::Feature()->IsTempleTrialEnabled(); }},
            {"spin", FreeSpin, hasSpin},
            Lives("full lives", FullLivesNotification, [](Economy::UserLive& lives) { return lives.Quantity() >= lives.MaxQuantity(); }),
            Lives("first life", FirstLifeNotification, [](Economy::UserLive& lives) { return lives.HasLives(); }),
            {"season's end", SeasonIsNearlyOver, leagues}};
}

}  // namespace Vandrel::Device
