#pragma once

#include "streams/observable.h"
#include "streams/scheduler.h"

namespace Vandrel::Trivia {

// What is left of a time: at once, then each frame; completes when nothing is.
inline Observable<TimeSpan> Countdown(TimeSpan time) {
    return Observable<TimeSpan>::Defer([time] {
        const TimeSpan end = Clock::Now() + time;
        return EveryUpdate().Select([end] { return end - Clock::Now(); }).StartWith(time).TakeWhile([](TimeSpan left) {
            return left > TimeSpan::Zero();
        });
    });
}

}  // namespace Vandrel::Trivia
