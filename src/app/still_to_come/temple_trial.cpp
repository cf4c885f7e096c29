/*
 * Hands Fallback a reminder service for the daily trial that stores nothing: what is added is
 * dropped, and the list read back is empty.
 */
#include "wiring.h"

#include "foundation/wiring.h"
#include "modes/temple_trial.h"

namespace Vandrel {
namespace {

// The daily trial: nothing to be reminded of.
using Reminder = Modes::TempleTrial::TempleTrialNotification;

struct NoTrialReminders final : Modes::TempleTrial::ITempleTrialNotificationService {
    std::vector<Reminder> GetTempleTrialNotifications() override { return {}; }
    void AddTempleTrialNotification(const std::string&, DateTime) override {}
    void AddTempleTrialNotification(const std::vector<Reminder>&) override {}
    // Answers with a Unit, so that whoever waits for the load goes on to read the empty list.
    Observable<Unit> LoadNotifications() override { return Observable<Unit>::Return({}); }
    void ClearExpiredNotifications() override {}
    void ClearNotification(const std::string&) override {}
};

const Neutral templeTrial([] { Fallback<NoTrialReminders>(ServiceProvider::TempleTrialNotificationService); });

}  // namespace
}  // namespace Vandrel
