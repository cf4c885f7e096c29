#pragma once

#include "streams/lifetime.h"
#include "streams/observable.h"

namespace Vandrel::Board {

// A countdown, told frame by frame; read what is left from the timer itself. It counts steady time, which nobody can set
// back. One run at a time.
class LocalDateTimer {
public:
    Observable<Unit> Start(TimeSpan duration);  // one item a frame, one more when the time is up, then done
    bool Expired() const { return _elapsed >= _duration; }
    TimeSpan Remaining() const { return _duration - _elapsed; }
    TimeSpan Elapsed() const { return _elapsed; }
    // Holds back what it tells; the time goes on, and so does its end.
    void Pause() { _paused = true; }
    void Resume() { _paused = false; }

private:
    bool _paused = false;
    TimeSpan _elapsed, _duration;
    Lifetime _life;
};

}  // namespace Vandrel::Board
