#include "notifications/providers.h"

#include "backend/server_time.h"

namespace Vandrel::Device {
namespace {

using Notifications = std::vector<ScheduledNotification>;

DateTime AfterTheNight(DateTime at) { return at.Hour() < 8 ? at.Date().AddHours(8) : at; }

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

Notifications TempleTrialNotifications(Modes::TempleTrial::ITempleTrialNotificationService& store, DateTime lastPlayed, int resetHour,
                                       ITimeProvider& clock) {
    const DateTime now = clock.Now();
    if ((now - lastPlayed).Days() > 2) return {};
    store.ClearExpiredNotifications();
    if (store.GetTempleTrialNotifications().empty()) {
        DateTime reset = now.Date().AddHours(resetHour);
        if (now < lastPlayed || now > reset) reset = reset.AddDays(1);
        store.AddTempleTrialNotification({{"challenge_reset", reset}, {"challenge_reset", reset.AddDays(1)}, {"challenge_reset", reset.AddDays(2)}});
    }
    Notifications all;
    for (const auto& [tid, time] : store.GetTempleTrialNotifications())
        all.push_back({"TID_noti_" + tid + "_title", "TID_noti_" + tid + "_txt", "emoji/code", "science", "templetrial/play",
                       clock.Until(AfterTheNight(time))});
    return all;
}

TimeSpan UntilRewardReminder(Leagues::ISeasonUnclaimedRewardNotificationRepository& kept, const Maybe<TimeSpan>& rest, TimeSpan later, DateTime now) {
    const bool runs = rest && *rest > TimeSpan::Zero();
    if (const Maybe<DateTime> at = kept.Get(); at && !runs) return *at - now;
    if (!rest) return TimeSpan::Zero();
    const TimeSpan in = *rest + later;
    kept.Put(now + in);
    return in;
}

}  // namespace Vandrel::Device
