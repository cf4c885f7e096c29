#pragma once

#include "device/local_notifications.h"
#include "streams/lifetime.h"

namespace Vandrel::Shell {

// Tells the reminders when the game goes to the background, comes back or ends; nobody before Initialize.
class NotificationsContext {
public:
    void Initialize(std::shared_ptr<Device::ILocalNotificationService> localNotificationService);

private:
    Disposer _signals;
};

}  // namespace Vandrel::Shell
