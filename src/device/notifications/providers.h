#pragma once

#include "economy/lives.h"
#include "leagues/season.h"
#include "modes/temple_trial.h"
#include "notifications/reminders.h"

namespace Vandrel {
class ITimeProvider;
}

namespace Vandrel::Device {

std::vector<NotificationProvider> NotificationProviders();  // the most useful first

std::vector<ScheduledNotification> FullLivesNotification(Economy::UserLive& lives, DateTime now);
std::vector<ScheduledNotification> FirstLifeNotification(Economy::UserLive& lives, DateTime now);
// The store gets the next three trials when it has nothing more to tell. All times follow the player's calendar; the night
// is left alone. Who hasn't played for three days hears nothing.
std::vector<ScheduledNotification> TempleTrialNotifications(Modes::TempleTrial::ITempleTrialNotificationService& store, DateTime lastPlayed,
                                                            int resetHour, ITimeProvider& clock);
// When to tell of the season after this one: so much later than this one's end. It's kept until this one's prize is collected,
// so that each new plan has the same moment. While a season runs, what is kept may be an earlier one's: its prize was paid, but
// the game killed before it heard so.
TimeSpan UntilRewardReminder(Leagues::ISeasonUnclaimedRewardNotificationRepository& kept, const Maybe<TimeSpan>& rest, TimeSpan later, DateTime now);

}  // namespace Vandrel::Device
