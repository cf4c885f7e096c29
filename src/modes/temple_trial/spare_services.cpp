#include "temple_trial/spare_services.h"

#include "backend/player_prefs.h"
#include "backend/server_time.h"

namespace Vandrel::Modes::TempleTrial {
namespace {

int WholeSeconds(TimeSpan time) { return int(std::max(0.0, std::nearbyint(time.TotalSeconds()))); }

}  // namespace

Maybe<DateTime> TempleTrialService::GetPlayTime() const {
    std::string text = _parts.Prefs->GetString(Key(), "");
    std::replace(text.begin(), text.end(), ' ', 'T');
    return DateTime::Parse(text);
}

void TempleTrialService::Restart(DateTime now, int seconds) {
    std::string text = now.AddSeconds(seconds).ToIso().substr(0, 19);
    std::replace(text.begin(), text.end(), 'T', ' ');
    _parts.Prefs->Set(Key(), text);
}

Observable<int> TempleTrialService::GetRemainingSeconds() {
    return Observable<int>::Defer([this] {
               return _parts.Time->GetUtcNow().Select([this](DateTime now) {
                   if (const Maybe<DateTime> play = GetPlayTime()) return WholeSeconds(*play - now);
                   Restart(now, GetInitialCountdown());
                   return GetInitialCountdown();
               });
           })
        .BoundTo(_life);
}

Observable<bool> TempleTrialService::IsAllowedToPlay() {
    return GetRemainingSeconds()
        .SelectMany([this](int remaining) {
            return _parts.Time->GetUtcNow().Select([this, remaining](DateTime now) {
                Restart(now, _parts.CountdownInSeconds);
                return remaining < 1;
            });
        })
        .BoundTo(_life);
}

int TempleTrialService::GetSecondsSinceReady() const {
    const Maybe<DateTime> play = GetPlayTime();
    return play ? WholeSeconds(_parts.Time->GetLocalUtcNow() - *play) : 0;
}

int TempleTrialService::GetLocalRemainingSeconds() {
    const DateTime now = _parts.Time->GetLocalUtcNow();
    if (!GetPlayTime()) Restart(now, GetInitialCountdown());
    return WholeSeconds(GetPlayTime().ValueOr(now) - now);
}

std::string FtueService::Today() const { return _time->Today().ToIso().substr(0, 10); }

void FtueService::SetAsSeen() {
    if (!_prefs->HasKey(_key)) _prefs->Set(_key, Today());
}

bool FtueService::IsActive() const { return _prefs->GetString(_key, Today()) == Today(); }

}  // namespace Vandrel::Modes::TempleTrial
