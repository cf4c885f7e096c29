#pragma once

#include "analytics/event_catalogue.h"
#include "device/deep_links.h"
#include "device/notification_type.h"
#include "foundation/event.h"

namespace Vandrel::Device {

// A place that messages from outside lead to, and that analytics hears of.
class DeeplinkBaseHandler : public IDeeplinkHandler {
public:
    using Action = std::function<void(const DeeplinkInfo& link, bool force)>;
    DeeplinkBaseHandler(std::string uri, DeepLinkNotifactionType type, std::shared_ptr<INotifyEvent> notifyEvent, Action onOpened)
        : _uri(std::move(uri)), _type(type), _notifyEvent(std::move(notifyEvent)), _onOpened(std::move(onOpened)) {}
    DeeplinkActionBinding DeeplinkMatcher() override {
        return {_uri, [this](const DeeplinkInfo& link, bool force) {
                    if (!_onOpened) throw std::logic_error("No notification opened callback registered for this DeepLinkHandler");
                    _notifyEvent->Execute(Analytics::AnalyticsEventsProvider::NotificationOpenedEvent(_type));
                    _onOpened(link, force);
                }};
    }

private:
    std::string _uri;
    DeepLinkNotifactionType _type;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    Action _onOpened;
};

}  // namespace Vandrel::Device
