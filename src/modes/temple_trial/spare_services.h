#pragma once

#include "streams/observable.h"
#include "temple_trial/trial.h"

namespace Vandrel {
class IApiTimeService;
class ILocalPlayerPrefs;
class ITimeProvider;
class IUserPlayerPrefs;
}  // namespace Vandrel

// For a trial that has to be waited for, and for whoever would tell newcomers more: nobody asks for either yet.
namespace Vandrel::Modes::TempleTrial {

struct PlayTimeParts {
    std::shared_ptr<IUserPlayerPrefs> Prefs;
    std::shared_ptr<IApiTimeService> Time;
    std::string UserId;
    bool IsNewUser = false;  // may play at once
    int CountdownInSeconds = 86400;
};

// How long until the mode may be played again.
class TempleTrialService {
public:
    explicit TempleTrialService(PlayTimeParts parts) : _parts(std::move(parts)) {}
    Observable<int> GetRemainingSeconds();
    Observable<bool> IsAllowedToPlay();  // asking begins the waiting time anew
    int GetSecondsSinceReady() const;
    int GetLocalRemainingSeconds();

private:
    int GetInitialCountdown() const { return _parts.IsNewUser ? 0 : _parts.CountdownInSeconds; }
    std::string Key() const { return _parts.UserId + "_TempleTrialTimeKey"; }
    Maybe<DateTime> GetPlayTime() const;
    void Restart(DateTime now, int seconds);
    PlayTimeParts _parts;
    Lifetime _life;
};

// The player's first day with the mode.
class FtueService {
public:
    FtueService(std::shared_ptr<ILocalPlayerPrefs> prefs, std::shared_ptr<ITimeProvider> time, std::string userId)
        : _prefs(std::move(prefs)), _time(std::move(time)), _key("TAMBER.FTUE" + userId) {}
    void SetAsSeen();  // the first time counts
    bool IsActive() const;

private:
    std::string Today() const;
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
    std::shared_ptr<ITimeProvider> _time;
    std::string _key;
};

}  // namespace Vandrel::Modes::TempleTrial
