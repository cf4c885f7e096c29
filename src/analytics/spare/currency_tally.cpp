/*
 * Adds amounts up by key and turns each sum into one event when told to send, so 5 and then 3
 * coins for the same source go out as a single 8.
 */
#include "spare/currency_tally.h"

#include "analytics/economy_events.h"

namespace Vandrel::Analytics {

// The linear search keeps the keys in the order of their first amount; an unknown key goes to the
// end.
void HostCartTrackingService::Add(Sums& sums, const std::string& key, int amount) {
    for (auto& [known, sum] : sums) {
        if (known != key) continue;
        sum += amount;
        return;
    }
    sums.emplace_back(key, amount);
}

void HostCartTrackingService::SendTrackingEvents() {
    for (const auto& [resource, sum] : _earned) _notifyEvent->Execute(_economyEvents->EarnCurrency(resource, sum, "gameplay", _referral));
    for (const auto& [source, sum] : _coinsSpent) _notifyEvent->Execute(_economyEvents->SpendCurrency("coins", sum, source, _referral));
    for (const auto& [powerUp, sum] : _powerUpsUsed) _notifyEvent->Execute(_economyEvents->SpendCurrency(powerUp, sum, "gameplay", _referral));
    // Emptied after sending, so that the next batch doesn't count these amounts again.
    _coinsSpent.clear();
    _earned.clear();
    _powerUpsUsed.clear();
}

}  // namespace Vandrel::Analytics
