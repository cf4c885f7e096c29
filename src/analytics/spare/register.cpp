/*
 * Binds the currency tally to its accessor, with a factory that looks up the event notifier and
 * the economy events provider when it runs.
 */
#include "spare/register.h"

#include "analytics/economy_events.h"
#include "foundation/event.h"
#include "foundation/wiring.h"
#include "spare/currency_tally.h"

namespace Vandrel::Analytics {

void RegisterSpare() {
    Singleton<HostCartTrackingService>(ServiceProvider::GetTrackingService, [] {
        return std::make_shared<HostCartTrackingService>(EventsProvider::NotifyEvent(), EventProvider::EconomyEventsProvider());
    });
}

}  // namespace Vandrel::Analytics
