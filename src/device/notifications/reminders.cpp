#include "notifications/reminders.h"

#include "backend/player_identity.h"
#include "engine/log.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

std::string In(const NotificationService::Planned& notification, const char* key) {
    const auto found = notification.What.Payload.find(key);
    return found == notification.What.Payload.end() ? "" : found->second;
}

}  // namespace

LocalNotificationService::LocalNotificationService(std::shared_ptr<NotificationService> device, std::shared_ptr<IPlayerIdentity> player,
                                                   std::string linkScheme, std::vector<NotificationProvider> providers)
    : _device(std::move(device)), _player(std::move(player)), _linkScheme(std::move(linkScheme)), _providers(std::move(providers)) {
    for (const NotificationService::Planned& one : _device->Shown())
        if (std::any_of(_providers.begin(), _providers.end(),
                        [&](const auto& provider) { return provider.ForOpenGame && provider.Name == In(one, "source"); }))
            _device->Clear(one.Id);
}

void LocalNotificationService::OnApplicationPause(bool paused) {
    if (!paused) _device->PlayerIsBack();
    ResetAllNotifications();
}

void LocalNotificationService::PlayerIsReady() {
    _ready = _player->UserId();
    ResetAllNotifications();
}

// Before the player's things are there, and after a logout, what was planned stays as it is.
void LocalNotificationService::ResetAllNotifications() {
    const std::string player = _player->UserId();
    if (player.empty() || player != _ready) return;
    for (const NotificationService::Planned& one : _device->Shown())
        if (In(one, "player") != player) _device->Clear(one.Id);
    _device->CancelAll();
    for (const NotificationProvider& provider : _providers) try {
            Plan(provider, player);
        } catch (const std::exception& error) {
            Log(Severity::Warning, "reminders of " + provider.Name + ": " + error.what());
        }
}

void LocalNotificationService::Plan(const NotificationProvider& provider, const std::string& player) {
    const DateTime now = Clock::UtcNow();
    for (const ScheduledNotification& one : provider.GetNotifications()) {
        if (one.ScheduledInterval <= TimeSpan::Zero()) continue;
        std::map<std::string, std::string> payload{{"type", "local"}, {"source", provider.Name}, {"player", player}, {"colour", one.Colour}};
        if (!one.Deeplink.empty()) payload["deeplink"] = _linkScheme + one.Deeplink;
        _device->Schedule(
            NotificationBuilder::New().WithTitle(one.Title).WithMessage(one.Message).WithLargeImage(one.LargeImageName).WithPayload(payload).Build(),
            now + one.ScheduledInterval);
    }
}

Maybe<NotificationService::Planned> LocalNotificationService::Waiting() {
    const std::string player = _player->UserId();
    const std::vector<NotificationService::Planned> shown = _device->Shown();
    for (const NotificationProvider& provider : _providers)
        for (const NotificationService::Planned& one : shown) {
            if (In(one, "source") != provider.Name || In(one, "player") != player) continue;
            if (provider.IsStillTrue()) return one;
            _device->Clear(one.Id);
        }
    return {};
}

}  // namespace Vandrel::Device
