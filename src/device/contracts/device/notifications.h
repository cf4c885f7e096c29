#pragma once

#include "foundation/accessor.h"
#include "foundation/json_record.h"
#include "streams/observable.h"

// What the device tells the player while the game isn't in sight: notifications that the game has planned, and messages
// that come from outside.
namespace Vandrel::Device {

struct Notification {
    std::string Title, Message;  // texts or their keys: the language may change until they are shown
    int BadgeNumber = 1;
    std::string Ticker, SmallImageName = "default_icon", LargeImageName, SoundName;
    std::map<std::string, std::string> Payload;  // for the game, once the player opens it
    void Fields(JsonFields& f) {
        f("title", Title)("message", Message)("badge", BadgeNumber)("ticker", Ticker)("smallImage", SmallImageName)("image", LargeImageName)(
            "sound", SoundName)("payload", Payload);
    }
};

class InvalidNotificationData : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class NotificationBuilder {
public:
    static NotificationBuilder New() { return {}; }
    NotificationBuilder& WithTitle(const std::string& title) { return With(_built.Title, title); }
    NotificationBuilder& WithMessage(const std::string& message) { return With(_built.Message, message); }
    NotificationBuilder& WithBadgeNumber(int number) { return With(_built.BadgeNumber, number); }
    NotificationBuilder& WithTicker(const std::string& ticker) { return With(_built.Ticker, ticker); }
    NotificationBuilder& WithSmallImage(const std::string& name) { return With(_built.SmallImageName, name); }
    NotificationBuilder& WithLargeImage(const std::string& name) { return With(_built.LargeImageName, name); }
    NotificationBuilder& WithSound(const std::string& name) { return With(_built.SoundName, name); }
    NotificationBuilder& WithPayload(const std::map<std::string, std::string>& payload) { return With(_built.Payload, payload); }
    Notification Build() const;  // InvalidNotificationData without a title or a message

private:
    template <class T>
    NotificationBuilder& With(T& field, const T& value) {
        field = value;
        return *this;
    }
    Notification _built;
};

// A planned one that the player opened.
struct ArrivedLocalNotification {
    std::string Id;
    std::map<std::string, std::string> Payload;
};

struct PushNotificationMessage {
    std::map<std::string, Maybe<std::string>> Data;
    bool NotificationWasOpened = false;
    std::string Id;
    Maybe<std::string> Error;             // why the service that brings messages has none to tell
    Maybe<std::string> Deeplink() const;  // the place that it leads to
};

class PushNotificationRegistrationException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum class NotificationsPermissionStatus { NotRequested, Allowed, Denied };

class INotificationService {
public:
    virtual ~INotificationService() = default;

    // Messages from outside. The token says where the platform sends them.
    virtual Observable<std::string> Register() = 0;  // PushNotificationRegistrationException where no service brings any
    virtual Maybe<std::string> PushNotificationToken() = 0;
    virtual void PushMessageArrived(const PushNotificationMessage& message) = 0;
    void PushMessageArrived(const std::string& content, bool opened);  // JSON with texts; one that can't be read throws and changes nothing
    virtual Observable<PushNotificationMessage> OnMessageReceived() = 0;
    virtual Maybe<PushNotificationMessage> ConsumeNotification() = 0;  // the last one, once

    // Planned ones. They outlive the program.
    virtual Observable<Unit> RequestPermission() = 0;
    virtual NotificationsPermissionStatus GetPermissionStatus() = 0;
    virtual void SetAndroidChannelId(const std::string& id) = 0;      // of those that are planned from now on; "default"
    virtual void SetAndroidChannelName(const std::string& name) = 0;  // as the player reads it; likewise
    virtual void Schedule(const Notification& notification, DateTime date) = 0;
    virtual void CancelAll() = 0;                                             // that haven't been shown
    virtual void ClearAll() = 0;                                              // that have
    virtual void ClearBadgeNumbers() = 0;                                     // on the game's icon
    virtual Maybe<ArrivedLocalNotification> RetrieveLocalNotification() = 0;  // the last one that was opened
};

// Tells the platform where this device's messages go.
class IPushNotificationService {
public:
    virtual ~IPushNotificationService() = default;
    virtual Observable<Unit> Register(const std::string& userId, const std::string& token) = 0;
    virtual Observable<Unit> UnregisterNotificationToken(const std::string& userId) = 0;  // at once if there is none
};

}  // namespace Vandrel::Device

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Device::INotificationService> NotificationService{"ServiceProvider.NotificationService"};
inline constexpr Accessor<Device::IPushNotificationService> PushNotificationService{"ServiceProvider.PushNotificationService"};
}  // namespace Vandrel::ServiceProvider
