#pragma once

#include "device/local_notifications.h"
#include "foundation/json_record.h"

namespace Vandrel {
class IPlayerIdentity;
}

namespace Vandrel::Device {

// What is told to somebody who was away, and when it becomes worth telling.
struct ScheduledNotification {
    std::string Title, Message;  // keys: the language may change until it is shown
    std::string LargeImageName;  // a sprite, on a disc of the colour
    std::string Colour;
    std::string Deeplink;  // where it leads; empty: nowhere
    TimeSpan ScheduledInterval;
    DateTime Time;       // set by the schedule, like the next
    std::string Source;  // its provider's name
    void Fields(JsonFields& f);
};

// What one feature has to tell.
struct NotificationProvider {
    std::string Name;
    std::function<std::vector<ScheduledNotification>()> GetNotifications;  // as things are now
    std::function<bool()> IsStillTrue;                                     // asked just before one is shown
};

// Nothing shows reminders while the game is closed. So the schedule is kept, and what became due while the player was away
// is told on return: one thing a return, the first provider's first. What becomes due during play isn't told.
class LocalNotificationService final : public ILocalNotificationService {
public:
    LocalNotificationService(std::shared_ptr<IPlayerIdentity> player, std::vector<NotificationProvider> providers);
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override { ResetAllNotifications(); }
    void PlayerIsReady();  // from now on the providers know what is theirs to tell

    Maybe<ScheduledNotification> Waiting();  // forgets those that have stopped being true
    void ClearShown();                       // all that were due with it, too

private:
    struct Schedule {
        std::string player;
        std::vector<ScheduledNotification> all;
        void Fields(JsonFields& f);
    };
    void ResetAllNotifications();
    void Save() const;

    std::shared_ptr<IPlayerIdentity> _player;
    std::vector<NotificationProvider> _providers;
    Schedule _schedule;
    std::string _ready;  // the player whose things are loaded
    DateTime _cameBack;
};

}  // namespace Vandrel::Device
