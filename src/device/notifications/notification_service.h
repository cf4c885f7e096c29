#pragma once

#include "device/notifications.h"
#include "streams/subject.h"

namespace Vandrel::Device {

// Nothing on this system shows notifications while the game is closed. So they are kept: those that became due while the
// player was away count as shown, for the game to tell on return. What becomes due during play isn't told.
class NotificationService final : public INotificationService {
public:
    using PushRegistration = std::function<Observable<std::string>()>;
    explicit NotificationService(PushRegistration pushRegistration = {});

    Observable<std::string> Register() override;
    Maybe<std::string> PushNotificationToken() override { return *_token; }
    using INotificationService::PushMessageArrived;
    void PushMessageArrived(const PushNotificationMessage& message) override;
    Observable<PushNotificationMessage> OnMessageReceived() override { return _messages.AsObservable(); }
    Maybe<PushNotificationMessage> ConsumeNotification() override { return std::exchange(_pending, {}); }

    Observable<Unit> RequestPermission() override { return Observable<Unit>::Return(Unit()); }
    NotificationsPermissionStatus GetPermissionStatus() override { return NotificationsPermissionStatus::Allowed; }
    void SetAndroidChannelId(const std::string& id) override { _channel = id; }
    void SetAndroidChannelName(const std::string& name) override { _channelName = name; }
    void Schedule(const Notification& notification, DateTime date) override;
    void CancelAll() override;
    void ClearAll() override;
    void ClearBadgeNumbers() override {}  // icons have none here
    Maybe<ArrivedLocalNotification> RetrieveLocalNotification() override { return _opened; }

    struct Planned {
        int Id = 0;
        DateTime Time;
        std::string Channel, ChannelName;
        Notification What;
        void Fields(JsonFields& f) { f("id", Id)("time", Time)("channel", Channel)("channelName", ChannelName)("notification", What); }
    };
    void PlayerIsBack();
    std::vector<Planned> Shown() const;
    void Clear(int id);
    void Open(const Planned& notification) { _opened = ArrivedLocalNotification{std::to_string(notification.Id), notification.What.Payload}; }

private:
    struct Kept {
        int lastId = 0;  // never used again, or the next one would pass for one that was opened before
        std::vector<Planned> all;
        void Fields(JsonFields& f) { f("lastId", lastId)("planned", all); }
    };
    template <class F>
    void Erase(F which);
    void Save() const;

    PushRegistration _pushRegistration;
    std::shared_ptr<Maybe<std::string>> _token = std::make_shared<Maybe<std::string>>();
    Subject<PushNotificationMessage> _messages;
    Maybe<PushNotificationMessage> _pending;
    Maybe<ArrivedLocalNotification> _opened;
    std::string _channel = "default", _channelName = "default";
    Kept _kept;
    DateTime _cameBack;
};

}  // namespace Vandrel::Device
