#pragma once

#include "streams/lifetime.h"
#include "streams/subject.h"

namespace Vandrel::Board {

// Counts a turn down in whole seconds, and tells when little is left.
class TurnTimer {
public:
    static constexpr float LOW_TIME_THRESHOLD_IN_SECONDS = 6;
    TurnTimer(float turnTime, std::function<void()> onTimeout, std::function<void(float remaining)> onTimePassed)
        : _turnTime(turnTime), _onTimeout(std::move(onTimeout)), _onTimePassed(std::move(onTimePassed)) {}

    void InitTimer();  // shows the whole time; nothing runs yet
    void StartTimer();
    void ResumeTimer();
    void PauseTimer();  // the second that has begun counts anew
    void StopTimer();
    void ResetTimer();  // stops and starts
    void ClearTimer();
    float GetRemaining() const { return _turnTime - (_elapsed + _currentRun); }
    Observable<Unit> OnStartLowTime() const { return _startLowTime; }
    Observable<Unit> OnStopLowTime() const { return _stopLowTime; }

private:
    void UpdateTime(int seconds);
    void Tell(float remaining);

    float _turnTime;
    std::function<void()> _onTimeout;
    std::function<void(float)> _onTimePassed;
    float _elapsed = 0;  // of earlier runs
    float _currentRun = 0;
    bool _isLowTime = false;
    Subject<Unit> _startLowTime, _stopLowTime;
    Disposer _ticks;
};

}  // namespace Vandrel::Board
