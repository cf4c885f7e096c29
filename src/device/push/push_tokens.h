#pragma once

#include "device/notifications.h"

namespace Vandrel {
class ILocalPlayerPrefs;
class PlatformServices;
}  // namespace Vandrel

namespace Vandrel::Device {

class PushNotificationTokenNullException : public std::runtime_error {
public:
    PushNotificationTokenNullException()
        : std::runtime_error(
              "Push Notification token is empty. Verify registration service is working correctly or if you are passing a null value") {}
};

// Where push messages for a player go: the platform knows this device by a token. No service gives out tokens on this
// system yet; one that does calls Register after each login.
class PushNotificationsService final : public IPushNotificationService {
public:
    PushNotificationsService(std::shared_ptr<PlatformServices> platform, std::shared_ptr<ILocalPlayerPrefs> device)
        : _platform(std::move(platform)), _device(std::move(device)) {}
    Observable<Unit> Register(const std::string& userId, const std::string& token) override;
    Observable<Unit> UnregisterNotificationToken(const std::string& userId) override;

private:
    std::shared_ptr<PlatformServices> _platform;
    std::shared_ptr<ILocalPlayerPrefs> _device;
};

}  // namespace Vandrel::Device
