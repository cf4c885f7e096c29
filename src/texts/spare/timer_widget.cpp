#include "spare/timer_widget.h"

#include "texts/timer.h"

namespace Vandrel::Timing {

void TimerWidget::CountTo(TimeSpan time, bool countdown) {
    Stop();
    const auto show = [this](TimeSpan now) { _timeText->SetValue(FormatTime(now)); };
    show(countdown ? time : TimeSpan::Zero());
    const auto end = [this, show, count = ++_counts] {
        const Ref<TimerWidget> self(this);
        _timeIsUp.OnNext({});
        // Whoever heard it may have begun another count.
        if (self && count == _counts) show(TimeSpan::Zero());
    };
    _running = StartCount(time, countdown)
                   .Subscribe(
                       *this, show, [](std::exception_ptr) {}, end);
}

std::string TimerWidget::FormatTime(TimeSpan time) const {
    return _timeFormat.empty() ? StringTimeFormatter::Format(time, "TID_Timer") : StringTimeFormatter::FormatWith(_timeFormat, time);
}

}  // namespace Vandrel::Timing
