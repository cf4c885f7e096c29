#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Device {

// Reminders for a player who is away. They are made anew whenever the game goes to the background, comes back or ends.
class ILocalNotificationService {
public:
    virtual ~ILocalNotificationService() = default;
    virtual void OnApplicationPause(bool paused) = 0;
    virtual void OnApplicationQuit() = 0;
};

}  // namespace Vandrel::Device

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Device::ILocalNotificationService> LocalNotification{"ServiceProvider.LocalNotification"};
}
