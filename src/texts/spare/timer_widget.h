#pragma once

#include "engine/graphics.h"
#include "streams/subject.h"

namespace Vandrel::Timing {

class ITimerWidget {
public:
    virtual ~ITimerWidget() = default;
    virtual Observable<Unit> TimeIsUp() = 0;
    virtual void CountTo(TimeSpan time, bool countdown = true) = 0;  // instead of what runs
    virtual void Stop() = 0;                                         // TimeIsUp isn't raised, the text stays
};

// Writes a running time into a label.
class TimerWidget final : public Component, public ITimerWidget {
public:
    Observable<Unit> TimeIsUp() override { return _timeIsUp.AsObservable(); }
    void CountTo(TimeSpan time, bool countdown = true) override;
    void Stop() override { _running.Dispose(); }
    void SetTimeFormat(const std::string& pattern) { _timeFormat = pattern; }  // as FormatWith takes it
    std::string FormatTime(TimeSpan time) const;

private:
    Ref<Text> _timeText = Field("timeText", &_timeText);
    std::string _timeFormat;
    Subject<Unit> _timeIsUp;
    Subscription _running;
    int _counts = 0;
};

}  // namespace Vandrel::Timing
