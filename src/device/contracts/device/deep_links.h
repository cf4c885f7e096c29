#pragma once

#include "shell/accessor.h"

namespace Vandrel::Device {

// Notifications that the player opened, and where they lead.
class IDeepLinkNotificationsService {
public:
    virtual ~IDeepLinkNotificationsService() = default;
    virtual void TryToMatchNotification(std::function<void()> fallback) = 0;  // runs the fallback when none is waiting
    virtual std::string GetLaunchPayload() = 0;                               // what the program was started or resumed with; empty: nothing
};

}  // namespace Vandrel::Device

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Device::IDeepLinkNotificationsService> DeepLinkNotificationsService{"ServiceProvider.DeepLinkNotificationsService"};
}
