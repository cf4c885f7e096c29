#pragma once

#include "engine/graphics.h"
#include "streams/subject.h"

namespace Vandrel::Timing {

// Whole seconds from `time` down to 1, or from 0 up to it, the first at once; then it completes. What passed while the
// program stood still counts.
Observable<TimeSpan> StartCount(TimeSpan time, bool countdown);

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
    // d, h, m and s are the parts, as many digits as letters at least; \ before any other letter: "m\m ss\s".
    void SetTimeFormat(const std::string& pattern) { _timeFormat = pattern; }
    std::string FormatTime(TimeSpan time) const;

private:
    Ref<Text> _timeText = Field("timeText", &_timeText);
    std::string _timeFormat;
    Subject<Unit> _timeIsUp;
    Subscription _running;
    int _counts = 0;
};

// "01:02:03", or from one day on "3 days" with the unit in the player's language.
class StringTimeFormatter {
public:
    static std::string Format(TimeSpan time, const std::string& daysTranslationKey);
    static std::string Format(float seconds, const std::string& daysTranslationKey) {
        return Format(TimeSpan::FromSeconds(seconds), daysTranslationKey);
    }
    static std::string Format(DateTime time, const std::string& daysTranslationKey);  // its time of day
    static std::string FormatToHoursMinutesAndSeconds(TimeSpan time, bool hideHoursIfZero = false);
    static std::string GetTranslationForDays(int days, const std::string& translationKey);
};

}  // namespace Vandrel::Timing
