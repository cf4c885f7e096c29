#pragma once

#include "analytics/event_tagger.h"
#include "foundation/accessor.h"

namespace Vandrel {
class INotifyEvent;
}

namespace Vandrel::Economy {

enum class CurrencyOperation { Earn = 0, Spend = 1 };

// Reports to analytics what players earn and spend, and where it came from.
class MetricsModule {
public:
    using Tag = std::function<void(const std::string& eventName, const Analytics::Properties& properties)>;
    MetricsModule(std::shared_ptr<INotifyEvent> notifyEvent, Tag tagEvent) : _notifyEvent(std::move(notifyEvent)), _tagEvent(std::move(tagEvent)) {}

    // One event for each resource.
    void TrackCurrencyOperation(const std::map<std::string, std::int64_t>& mappedItem, const std::string& source, const std::string& referral,
                                CurrencyOperation operation) const;
    void TrackEventWith(const std::string& eventName, const Analytics::Properties& properties = {}) const { _tagEvent(eventName, properties); }

private:
    std::shared_ptr<INotifyEvent> _notifyEvent;
    Tag _tagEvent;
};

}  // namespace Vandrel::Economy

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Economy::MetricsModule> MetricsModule{"ServiceProvider.MetricsModule"};
}
