#pragma once

#include "modes/temple_trial.h"

namespace Vandrel {
class IPlayerIdentity;
class ITimeProvider;
class IUserPlayerPrefs;
}  // namespace Vandrel

namespace Vandrel::Modes::TempleTrial {

class LocalDailyChallenge;
class LocalLevelService;

// Kept for each player. What comes before the kept ones are loaded is replaced by them.
class TempleTrialNotificationService final : public ITempleTrialNotificationService {
public:
    TempleTrialNotificationService(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IPlayerIdentity> player,
                                   std::shared_ptr<ITimeProvider> time)
        : _prefs(std::move(prefs)), _player(std::move(player)), _time(std::move(time)) {}

    std::vector<TempleTrialNotification> GetTempleTrialNotifications() override { return _notifications; }
    void AddTempleTrialNotification(const std::string& tid, DateTime time) override { AddTempleTrialNotification({{tid, time}}); }
    void AddTempleTrialNotification(const std::vector<TempleTrialNotification>& notifications) override;
    Observable<Unit> LoadNotifications() override;
    void ClearExpiredNotifications() override;
    void ClearNotification(const std::string& notificationId) override;

private:
    std::string Key() const;
    void Save() const;

    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<IPlayerIdentity> _player;
    std::shared_ptr<ITimeProvider> _time;
    std::vector<TempleTrialNotification> _notifications;
    std::string _key;  // under which these lie; empty: not loaded yet
    Lifetime _life;
};

// Whoever is away is told of the next trial, and of a lost door that opens before.
class PushNotificationScheduler {
public:
    PushNotificationScheduler(std::shared_ptr<ITempleTrialNotificationService> notifications, std::shared_ptr<LocalLevelService> levels,
                              std::shared_ptr<LocalDailyChallenge> days)
        : _notifications(std::move(notifications)), _levels(std::move(levels)), _days(std::move(days)) {}
    void Schedule();  // as things are now, in place of what was said before

private:
    std::shared_ptr<ITempleTrialNotificationService> _notifications;
    std::shared_ptr<LocalLevelService> _levels;
    std::shared_ptr<LocalDailyChallenge> _days;
};

}  // namespace Vandrel::Modes::TempleTrial
