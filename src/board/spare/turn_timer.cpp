#include "spare/turn_timer.h"

namespace Vandrel::Board {

void TurnTimer::Tell(float remaining) {
    if (remaining < LOW_TIME_THRESHOLD_IN_SECONDS && !std::exchange(_isLowTime, true)) _startLowTime.OnNext();
    _onTimePassed(remaining);
}

void TurnTimer::InitTimer() {
    _elapsed = _currentRun = 0;
    Tell(_turnTime);
}

void TurnTimer::StartTimer() {
    if (std::exchange(_isLowTime, false)) _stopLowTime.OnNext();
    _currentRun = 0;
    ResumeTimer();
}

void TurnTimer::ResumeTimer() {
    _ticks.Clear();
    Interval(TimeSpan::FromSeconds(1))
        .Select([](std::int64_t ticksBefore) { return static_cast<int>(ticksBefore) + 1; })
        .StartWith(0)
        .TakeWhile([this](int seconds) { return _turnTime >= _elapsed + static_cast<float>(seconds); })
        .Subscribe(
            _ticks, [this](int seconds) { UpdateTime(seconds); }, Erased::NoHandler(), [this] { _onTimeout(); });
}

void TurnTimer::UpdateTime(int seconds) {
    _currentRun = static_cast<float>(seconds);
    Tell(GetRemaining());
}

void TurnTimer::PauseTimer() {
    _elapsed += std::exchange(_currentRun, 0.0f);
    _ticks.Clear();
}

void TurnTimer::StopTimer() {
    ClearTimer();
    _elapsed = 0;
    Tell(_turnTime);
}

void TurnTimer::ResetTimer() {
    StopTimer();
    StartTimer();
}

void TurnTimer::ClearTimer() {
    _currentRun = 0;
    _ticks.Clear();
}

}  // namespace Vandrel::Board
