#include "spare/local_date_timer.h"

#include "streams/scheduler.h"

namespace Vandrel::Board {

Observable<Unit> LocalDateTimer::Start(TimeSpan duration) {
    return Observable<Unit>::Create([this, duration](Emitter<Unit> out) {
               const TimeSpan start = Clock::Now();
               _elapsed = {};
               _duration = duration;
               const auto tell = [this, out, start] {
                   _elapsed = Clock::Now() - start;
                   if (!_paused) out.OnNext({});
                   if (Expired()) out.OnCompleted();
               };
               tell();
               if (!out.Ended()) EveryUpdate().Subscribe(out, tell);
           })
        .BoundTo(_life);
}

}  // namespace Vandrel::Board
