#pragma once

#include "rescue_rush/rush.h"
#include "streams/lifetime.h"

namespace Vandrel::Modes::RescueRush {

class RushTimer final : public IRushTimer {
public:
    TimeSpan Remaining() const override { return _duration - Elapsed(); }
    TimeSpan Elapsed() const override;
    bool Expired() const override { return Elapsed() >= _duration; }
    Observable<TimeSpan> Start(TimeSpan duration) override;
    void Pause() override;
    void Resume() override;
    void DecreaseTimer(TimeSpan duration) override { _duration -= duration; }
    void IncreaseTimer(TimeSpan duration) override { _duration += duration; }

private:
    TimeSpan _duration, _elapsed;  // of what ran before the last pause
    TimeSpan _runningSince;        // while it isn't paused
    bool _paused = true;
    Lifetime _life;
};

}  // namespace Vandrel::Modes::RescueRush
