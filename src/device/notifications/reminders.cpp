#include "notifications/reminders.h"

#include "backend/player_identity.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "foundation/json_object.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

constexpr const char* key = "ScheduledNotifications";

}  // namespace

void ScheduledNotification::Fields(JsonFields& f) {
    f("title", Title)("message", Message)("image", LargeImageName)("colour", Colour)("deeplink", Deeplink)("time", Time)("source", Source);
}
void LocalNotificationService::Schedule::Fields(JsonFields& f) { f("player", player)("all", all); }

LocalNotificationService::LocalNotificationService(std::shared_ptr<IPlayerIdentity> player, std::vector<NotificationProvider> providers)
    : _player(std::move(player)), _providers(std::move(providers)), _cameBack(Clock::UtcNow()) {
    const std::string kept = Preferences::GetString(key);
    if (kept.empty()) return;
    try {
        _schedule = FromJson<Schedule>(kept);
    } catch (const std::exception& error) {
        Log(Severity::Warning, std::string("the reminders that were kept: ") + error.what());
    }
}

void LocalNotificationService::OnApplicationPause(bool paused) {
    if (!paused) _cameBack = Clock::UtcNow();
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
    if (player != _schedule.player) _schedule = {player, {}};
    std::erase_if(_schedule.all, [this](const ScheduledNotification& one) { return one.Time > _cameBack; });
    const DateTime now = Clock::UtcNow();
    for (const NotificationProvider& provider : _providers) try {
            for (ScheduledNotification& one : provider.GetNotifications()) {
                if (one.ScheduledInterval <= TimeSpan::Zero()) continue;
                one.Time = now + one.ScheduledInterval;
                one.Source = provider.Name;
                _schedule.all.push_back(std::move(one));
            }
        } catch (const std::exception& error) {
            Log(Severity::Warning, "reminders of " + provider.Name + ": " + error.what());
        }
    Save();
}

Maybe<ScheduledNotification> LocalNotificationService::Waiting() {
    if (_schedule.player != _player->UserId()) return {};
    for (const NotificationProvider& provider : _providers) {
        const auto isDue = [&](const ScheduledNotification& one) { return one.Source == provider.Name && one.Time <= _cameBack; };
        const auto found = std::find_if(_schedule.all.begin(), _schedule.all.end(), isDue);
        if (found == _schedule.all.end()) continue;
        if (provider.IsStillTrue()) return *found;
        std::erase_if(_schedule.all, isDue);
        Save();
    }
    return {};
}

void LocalNotificationService::ClearShown() {
    std::erase_if(_schedule.all, [this](const ScheduledNotification& one) { return one.Time <= _cameBack; });
    Save();
}

void LocalNotificationService::Save() const { Preferences::SetString(key, ToJson(_schedule).ToText()); }

}  // namespace Vandrel::Device
