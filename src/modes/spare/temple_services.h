#pragma once

#include "modes/temple_trial.h"
#include "streams/observable.h"
#include "temple_trial/trial.h"

namespace Vandrel {
class IApiTimeService;
class IGameSettingsService;
class ILocalPlayerPrefs;
class IPlayerIdentity;
class ITimeProvider;
class IUserPlayerPrefs;
}  // namespace Vandrel

// For a trial that has to be waited for, for whoever would tell newcomers more, and for trials that are kept nowhere: nobody
// asks for these yet.
namespace Vandrel::Modes::TempleTrial {

class LocalDailyChallenge;

struct PlayTimeParts {
    std::shared_ptr<IUserPlayerPrefs> Prefs;
    std::shared_ptr<IApiTimeService> Time;
    std::shared_ptr<IPlayerIdentity> Player;  // a new one may play at once
    std::shared_ptr<IGameSettingsService> Settings;
};

class TempleTrialService final : public ITempleTrialService {
public:
    explicit TempleTrialService(PlayTimeParts parts) : _parts(std::move(parts)) {}
    Observable<int> GetRemainingSeconds() override;
    Observable<bool> IsAllowedToPlay() override;
    int GetSecondsSinceReady() override;
    int GetLocalRemainingSeconds() override;

private:
    int GetCountdown() const;
    int GetInitialCountdown() const;
    std::string Key() const;
    Maybe<DateTime> GetPlayTime() const;
    void Restart(DateTime now, int seconds);
    PlayTimeParts _parts;
    Lifetime _life;
};

// A trial that was begun and not finished, for whoever counts those.
class DailyChallengeProgressRepository {
public:
    DailyChallengeProgressRepository(std::shared_ptr<ILocalPlayerPrefs> prefs, std::shared_ptr<LocalDailyChallenge> days, std::string userId)
        : _prefs(std::move(prefs)), _days(std::move(days)), _userId(std::move(userId)) {}
    void MarkAsStarted();
    void MarkAsCompleted();
    bool HasAnyProgress() const;

private:
    std::string Key() const;
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
    std::shared_ptr<LocalDailyChallenge> _days;
    std::string _userId;
};

// Doors that are forgotten with the game.
class MemoryLevelRepository {
public:
    explicit MemoryLevelRepository(std::vector<Level> levels) : _levels(std::move(levels)) {}
    const std::vector<Level>& GetAll() const { return _levels; }
    const Level& Get(int levelId) const;  // throws if there is none
    void Set(std::vector<Level> levels) { _levels = std::move(levels); }
    void Set(const Level& level);  // in place of the one with its id, in the order of ids
    bool IsEmpty() const { return _levels.empty(); }

private:
    std::vector<Level> _levels;
};

// For whoever would rather throw than ask first.
class CantAffordException final : public std::runtime_error {
public:
    CantAffordException() : std::runtime_error("there isn't enough to pay with") {}
};

// Amounts that are forgotten with the game.
class InMemoryLocalInventoryRepository {
public:
    int GetCurrentAmount(const std::string& resource) const;
    void UpdateResource(const std::string& resource, int currentAmount) { _amounts[resource] = currentAmount; }
    void UpdateAllResources(std::map<std::string, int> resources) { _amounts = std::move(resources); }

private:
    std::map<std::string, int> _amounts;
};

// A question as tables have it: around its text and in it, quotes may stand twice.
struct Answer {
    std::string Text;
    bool IsCorrect = false;
};
struct Question {
    Question(int id, std::string text, QuestionCategory category);
    int Id;
    std::string Text;
    QuestionCategory Category;
    std::vector<Answer> Answers;
};

// For each gem that lies in a wrong place: a place in the code for one of its colour. -1: there is none, or it is right.
std::vector<int> ActionGetOtherPositionLetters(const Row& answer, const Row& correctCode, const std::vector<int>& correctPositions);

}  // namespace Vandrel::Modes::TempleTrial
