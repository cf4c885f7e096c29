#include "economy/metrics.h"

#include "analytics/economy_events.h"

namespace Vandrel::Economy {

void MetricsModule::TrackCurrencyOperation(const std::map<std::string, std::int64_t>& mappedItem, const std::string& source,
                                           const std::string& referral, CurrencyOperation operation) const {
    Analytics::EconomyEventsProvider events;
    for (const auto& [resource, amount] : mappedItem)
        _notifyEvent->Execute(operation == CurrencyOperation::Spend ? events.SpendCurrency(resource, amount, source, referral)
                                                                    : events.EarnCurrency(resource, amount, source, referral));
}

}  // namespace Vandrel::Economy
