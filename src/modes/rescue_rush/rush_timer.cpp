#include "rescue_rush/rush_timer.h"

#include "streams/scheduler.h"

namespace Vandrel::Modes::RescueRush {

TimeSpan RushTimer::Elapsed() const { return _paused ? _elapsed : _elapsed + (Clock::Now() - _runningSince); }

Observable<TimeSpan> RushTimer::Start(TimeSpan duration) {
    return Observable<TimeSpan>::Defer([this, duration] {
               _duration = duration;
               _elapsed = TimeSpan::Zero();
               _runningSince = Clock::Now();
               return EveryUpdate().Where([this] { return !_paused; }).Select([this] { return Remaining(); }).TakeWhile([](TimeSpan left) {
                   return left > TimeSpan::Zero();
               });
           })
        .BoundTo(_life);
}

void RushTimer::Pause() {
    _elapsed = Elapsed();
    _paused = true;
}

void RushTimer::Resume() {
    if (!_paused) return;
    _runningSince = Clock::Now();
    _paused = false;
}

}  // namespace Vandrel::Modes::RescueRush
