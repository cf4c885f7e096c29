#include "notifications/notification_service.h"

#include "engine/log.h"
#include "engine/preferences.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

constexpr const char* Key = "ScheduledNotifications";

}  // namespace

Notification NotificationBuilder::Build() const {
    if (_built.Title.empty()) throw InvalidNotificationData("Title cannot be null. Please provide a Title");
    if (_built.Message.empty()) throw InvalidNotificationData("Message cannot be null. Please provide a Message");
    return _built;
}

Maybe<std::string> PushNotificationMessage::Deeplink() const {
    for (const char* key : {"deeplink", "Deeplink", "deepLink", "DeepLink"})
        if (const auto found = Data.find(key); found != Data.end()) return found->second;
    return {};
}

void INotificationService::PushMessageArrived(const std::string& content, bool opened) {
    PushNotificationMessage message{.NotificationWasOpened = opened};
    for (const JsonMember& member : JsonValue::Parse(content).Members())
        message.Data[member.key] = member.value.IsNull() ? Nothing : Maybe<std::string>(FromJson<std::string>(member.value));
    PushMessageArrived(message);
}

NotificationService::NotificationService(PushRegistration pushRegistration)
    : _pushRegistration(std::move(pushRegistration)), _cameBack(Clock::UtcNow()) {
    const std::string kept = Preferences::GetString(Key);
    if (kept.empty()) return;
    try {
        _kept = FromJson<Kept>(kept);
    } catch (const std::exception& error) {
        Log(Severity::Warning, std::string("the notifications that were kept: ") + error.what());
    }
}

Observable<std::string> NotificationService::Register() {
    if (!_pushRegistration)
        return Observable<std::string>::Throw(PushNotificationRegistrationException(
            "Push Notification Registration | MessageReceiver was not setup. Initialize NotificationService with a Push Notification Registration"));
    return _pushRegistration().Do([token = _token](const std::string& given) { *token = given; });
}

// One that came during play leads nowhere: nobody has asked for it.
void NotificationService::PushMessageArrived(const PushNotificationMessage& message) {
    if (message.NotificationWasOpened) _pending = message;
    _messages.OnNext(message);
}

void NotificationService::Schedule(const Notification& notification, DateTime date) {
    _kept.all.push_back({++_kept.lastId, date, _channel, _channelName, notification});
    Save();
}

void NotificationService::PlayerIsBack() { _cameBack = Clock::UtcNow(); }

std::vector<NotificationService::Planned> NotificationService::Shown() const {
    std::vector<Planned> shown;
    for (const Planned& one : _kept.all)
        if (one.Time <= _cameBack) shown.push_back(one);
    return shown;
}

template <class F>
void NotificationService::Erase(F which) {
    if (std::erase_if(_kept.all, which) > 0) Save();
}
void NotificationService::CancelAll() {
    Erase([this](const Planned& one) { return one.Time > _cameBack; });
}
void NotificationService::ClearAll() {
    Erase([this](const Planned& one) { return one.Time <= _cameBack; });
}
void NotificationService::Clear(int id) {
    Erase([id](const Planned& one) { return one.Id == id; });
}

void NotificationService::Save() const { Preferences::SetString(Key, ToJson(_kept).ToText()); }

}  // namespace Vandrel::Device
