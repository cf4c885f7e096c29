#pragma once

#include "engine/graphics.h"
#include "streams/subject.h"

namespace Vandrel::Timing {

// Writes a running time into a label.
class TimerWidget final : public Component {
public:
    Observable<Unit> TimeIsUp() { return _timeIsUp.AsObservable(); }
    void CountTo(TimeSpan time, bool countdown = true);                        // instead of what runs
    void Stop() { _running.Dispose(); }                                        // TimeIsUp isn't raised, the text stays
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
