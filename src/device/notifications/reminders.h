#pragma once

#include "device/local_notifications.h"
#include "notifications/notification_service.h"

namespace Vandrel {
class IPlayerIdentity;
}

namespace Vandrel::Device {

// What is told to somebody who was away, and when it becomes worth telling.
struct ScheduledNotification {
    std::string Title, Message;  // keys
    std::string LargeImageName;  // a sprite, on a disc of the colour
    std::string Colour;
    std::string Deeplink;  // where it leads, without the scheme; empty: nowhere
    TimeSpan ScheduledInterval;
};

// What one feature has to tell.
struct NotificationProvider {
    std::string Name;
    std::function<std::vector<ScheduledNotification>()> GetNotifications;  // as things are now
    std::function<bool()> IsStillTrue;                                     // asked just before one is shown
    bool ForOpenGame = false;                                              // pointless for whoever starts it again
};

// Plans the game's notifications anew whenever the player leaves, comes back or logs in. What became due meanwhile is told
// on return: one thing a return, the first provider's first.
class LocalNotificationService final : public ILocalNotificationService {
public:
    LocalNotificationService(std::shared_ptr<NotificationService> device, std::shared_ptr<IPlayerIdentity> player, std::string linkScheme,
                             std::vector<NotificationProvider> providers);
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override { ResetAllNotifications(); }
    void PlayerIsReady();  // from now on the providers know what is theirs to tell

    Maybe<NotificationService::Planned> Waiting();  // forgets those that have stopped being true
    void ClearShown() { _device->ClearAll(); }      // all that were due with it, too

private:
    void ResetAllNotifications();
    void Plan(const NotificationProvider& provider, const std::string& player);

    std::shared_ptr<NotificationService> _device;
    std::shared_ptr<IPlayerIdentity> _player;
    std::string _linkScheme;
    std::vector<NotificationProvider> _providers;
    std::string _ready;  // the player whose things are loaded
};

}  // namespace Vandrel::Device
