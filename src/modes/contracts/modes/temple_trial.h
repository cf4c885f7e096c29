#pragma once

#include "foundation/accessor.h"
#include "foundation/event.h"
#include "trivia/question.h"

namespace Vandrel::Modes::TempleTrial {

// What the mode tells the game around it. Go by the class: two of them have the same id.
class TempleTrialEvent : public Event {
public:
    using Event::Event;
};
class TempleTrialExitEvent final : public TempleTrialEvent {
public:
    TempleTrialExitEvent() : TempleTrialEvent("finish_game") {}
};
class TempleTrialFinishedGameEvent final : public TempleTrialEvent {  // a level is over, won or lost
public:
    explicit TempleTrialFinishedGameEvent(EventParameters parameters);
};
class TempleTrialErrorEvent final : public TempleTrialEvent {
public:
    explicit TempleTrialErrorEvent(EventParameters parameters);
};
class NotEnoughCurrencyForPowerUpEvent final : public TempleTrialEvent {
public:
    NotEnoughCurrencyForPowerUpEvent() : TempleTrialEvent("no_coins") {}
};
class ShowMiniShopEvent final : public TempleTrialEvent {
public:
    explicit ShowMiniShopEvent(std::string referral) : TempleTrialEvent(std::move(referral)) {}
    const std::string& Referral() const { return EventId; }
};

class TempleTrialLobbyOpenedEvent final : public Event {};
class TempleTrialQuestionAnsweredEvent final : public Event {
public:
    TempleTrialQuestionAnsweredEvent(bool isCorrect, bool rightAnswerUsed, bool bombUsed, Trivia::QuestionCategory category)
        : IsCorrect(isCorrect), RightAnswerUsed(rightAnswerUsed), BombUsed(bombUsed), Category(category) {}
    const bool IsCorrect, RightAnswerUsed, BombUsed;
    const Trivia::QuestionCategory Category;
};
class TempleTrialQuestionRateViewOpenedEvent final : public Event {};
class TempleTrialQuestionRateViewClosedEvent final : public Event {};

// A moment at which the player wants to hear of the mode.
struct TempleTrialNotification {
    std::string Tid;  // "challenge_reset": a new day's trial; "tamber_unblock_streak": a lost door opens again
    DateTime Time;
};

// The reminders that are due one day, no two at the same moment; the device's notifications are made from them.
class ITempleTrialNotificationService {
public:
    virtual ~ITempleTrialNotificationService() = default;
    virtual std::vector<TempleTrialNotification> GetTempleTrialNotifications() = 0;
    virtual void AddTempleTrialNotification(const std::string& tid, DateTime time) = 0;
    virtual void AddTempleTrialNotification(const std::vector<TempleTrialNotification>& notifications) = 0;
    virtual Observable<Unit> LoadNotifications() = 0;  // what an earlier run has kept
    virtual void ClearExpiredNotifications() = 0;
    virtual void ClearNotification(const std::string& notificationId) = 0;
};

// How long until the mode may be played again, for hosts that have their players wait. This game's don't.
class ITempleTrialService {
public:
    virtual ~ITempleTrialService() = default;
    virtual Observable<int> GetRemainingSeconds() = 0;
    virtual Observable<bool> IsAllowedToPlay() = 0;  // asking begins the waiting time anew
    virtual int GetSecondsSinceReady() = 0;
    virtual int GetLocalRemainingSeconds() = 0;
};

}  // namespace Vandrel::Modes::TempleTrial

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Modes::TempleTrial::ITempleTrialService> TempleTrialService{"ServiceProvider.TempleTrialService"};
inline constexpr Accessor<Modes::TempleTrial::ITempleTrialNotificationService> TempleTrialNotificationService{
    "ServiceProvider.TempleTrialNotificationService"};
}
